/** The app's colours: UnoCSS classes (`text-ink`, `bg-accent-soft`), the UI kit and the charts all read them here. */
export const colors = {
  /** `deep` is the accent for text: the accent itself is too pale to read on white. */
  accent: { DEFAULT: '#25C8D0', deep: '#087F8C', soft: '#E3F8F9' },
  ink: { DEFAULT: '#1C2B33', soft: '#55666E', faint: '#7F8F96' },
  ground: '#F3F7F8',
  line: '#E4EBED',
  good: { DEFAULT: '#16C495', deep: '#0A7F5F', soft: '#E4F8F2' },
  caution: { DEFAULT: '#F8B648', deep: '#A96200', soft: '#FEF4E1' },
  /** Between `caution` and `danger`, on scales that have such a step. */
  high: { DEFAULT: '#FA8C16', deep: '#C2410C' },
  danger: { DEFAULT: '#FC7867', deep: '#D23F2C', soft: '#FFEEEB' },
  low: { DEFAULT: '#36ABEA', deep: '#1673AB', soft: '#E6F4FD' },
  badge: '#FA5151',
  /** The rings of progress and scores: a gradient on a track. */
  ring: { start: '#81E8D7', end: '#25C8D0', track: '#F1F3F4' },
  chart: { main: '#3AD9BD', compare: '#FCB96D', label: '#7C7C7C', tooltip: '#EBFEFB' },
}
