/**
 * The app's colours: UnoCSS classes (`text-ink`, `bg-accent-soft`), the UI kit and the charts all read them here.
 * A colour itself is for lines, bars and marks. Text takes its `deep` tone, which has a contrast of 4.5:1
 * on white, on `ground` and on the `soft` tone, and also carries white text.
 */
export const colors = {
  accent: { DEFAULT: '#25C8D0', deep: '#07747F', soft: '#E3F8F9' },
  /** The ends of the gradient behind white text. */
  brand: { light: '#087F8C', dark: '#06647A' },
  ink: { DEFAULT: '#1C2B33', soft: '#55666E', faint: '#647379' },
  ground: '#F3F7F8',
  line: '#E4EBED',
  good: { DEFAULT: '#16C495', deep: '#097759', soft: '#E4F8F2' },
  caution: { DEFAULT: '#F8B648', deep: '#9A5900', soft: '#FEF4E1' },
  /** Between `caution` and `danger`, on scales that have such a step. */
  high: { DEFAULT: '#FA8C16', deep: '#C2410C' },
  danger: { DEFAULT: '#FC7867', deep: '#C0351F', soft: '#FFEEEB' },
  low: { DEFAULT: '#36ABEA', deep: '#146CA1', soft: '#E6F4FD' },
  badge: '#D92D20',
  /** The rings of progress and scores: a gradient on a track. */
  ring: { start: '#81E8D7', end: '#25C8D0', track: '#F1F3F4' },
  chart: { main: '#3AD9BD', compare: '#FCB96D', unknown: '#7C7C7C', label: '#55666E', tooltip: '#EBFEFB' },
  /** What the bed monitor senses. */
  movement: { nobody: '#36ABEA', slight: '#F8C548', frequent: '#F783AC', still: '#16C495', other: '#C9D1D4' },
  /** The stages of sleep, in every chart and list. */
  sleepStage: { awake: '#F8B648', rem: '#3AD4DF', light: '#36ABEA', deep: '#7476F1' },
  /** The same stages in the period that another one is compared with. */
  comparedSleepStage: { light: '#B4DFF7', deep: '#C7C8F9' },
}

/** Sizes in rpx shrink with the screen. From the largest size down: the px under which text of that size never falls. */
const TEXT_FLOORS = [{ rpx: 36, px: 16 }, { rpx: 32, px: 15 }, { rpx: 26, px: 14 }, { rpx: 0, px: 12 }]

/** In px; none for text that is large on any screen. */
export function textFloor(rpx: number) {
  return rpx < 38 ? TEXT_FLOORS.find(step => rpx >= step.rpx)?.px : undefined
}

/** In px, for a box that is meant for a finger but would be too small for one on a narrow screen. */
export function touchFloor(rpx: number) {
  return rpx >= 88 && rpx < 104 ? 44 : undefined
}

/** For a `font-size` in a `style`. Classes get their floor from the build. */
export function textSize(rpx: number) {
  const floor = textFloor(rpx)
  return floor ? `max(${floor}px, ${rpx}rpx)` : `${rpx}rpx`
}
