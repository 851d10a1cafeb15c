import { heartbeatAt } from '~demo/devices/heartbeat'
import { drift } from '~demo/server/data/random'
import { box, line, svg, WHITE } from '../svg'

const SECONDS = 15
const HEIGHT = 200
/** ECG paper: a small square is 1 mm, and it runs at 25 mm a second. */
const MILLIMETRE = 5
const PIXELS_A_SECOND = 25 * MILLIMETRE
const WIDTH = SECONDS * PIXELS_A_SECOND

const marks = (length: number, step: number) => Array.from({ length: Math.floor(length / step) + 1 }, (_, index) => index * step)

function ruling(step: number, colour: string, width: number) {
  return line([...marks(WIDTH, step).map(x => `M${x} 0V${HEIGHT}`), ...marks(HEIGHT, step).map(y => `M0 ${y}H${WIDTH}`)].join(''), colour, width)
}

/** A regular heart on ECG paper. Breathing sways the baseline, the height of the beats and their pace a little. */
export function ecgStrip(heartRate: number) {
  const [sway, tremor] = [drift(1.3, heartRate, 'sway'), drift(0.03, heartRate, 'tremor')]
  const points = marks(WIDTH, 0.5).map((x) => {
    const second = x / PIXELS_A_SECOND
    const breath = Math.sin(second * Math.PI / 2)
    const wave = heartbeatAt(second + 0.03 * breath, heartRate) * (1 + 0.05 * breath)
    const noise = 0.06 * sway(second) + 0.012 * tremor(second)
    return `${x} ${(125 - 75 * (wave + noise)).toFixed(1)}`
  })
  return svg(WIDTH, HEIGHT, box(0, 0, WIDTH, HEIGHT, 0, WHITE), ruling(MILLIMETRE, '#FBE6E4', 0.6), ruling(5 * MILLIMETRE, '#F3BDB8', 0.9), line(`M${points.join('L')}`, '#B72525', 2))
}
