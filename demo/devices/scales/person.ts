// Who stands on the scale, and what it measures of him.
import { storage } from '@/utils/storage'
import { offerControls, phoneState } from '../../phone/controls'
import { HEIGHTS } from '../../server/data/cast'
import { randomFor } from '../../server/data/random'
import { DAY } from '../../server/data/readings/calendar'
import { USUAL_IMPEDANCE } from '../../server/scale/bodyComposition'
import { senses } from '../sensors'

/** In ohms, at 20 and at 100 kHz. */
type Segment = [at20: number, at100: number]

export interface Weighing {
  /** In kg, to a tenth. */
  weight: number
  /** In cm. Only some scales measure it. */
  height: number
  /** In whole ohms, at 50 and at 500 kHz. */
  resistance50: number
  resistance500: number
  /** To a tenth of an ohm. The 20 kHz values of both legs make up that of the whole body. */
  segments: { leftArm: Segment, rightArm: Segment, leftLeg: Segment, rightLeg: Segment, trunk: Segment }
  heartRate: number
}

const person = phoneState('scale-person', () => ({ weight: undefined as number | undefined, wearsShoes: false }))

/** `demo.stepOnScale({ weight: 71.3, wearsShoes: true })` holds for every weighing from now on. */
export function stepOnScale(changes: Partial<typeof person>) {
  Object.assign(person, changes)
}

offerControls({ stepOnScale })

const USUAL_HEIGHT = 165

const tenths = (value: number) => Math.round(value * 10) / 10

/** The signed-in person steps on, with the weight of this hour of his life. */
export function weighPerson(): Weighing {
  const id = Number(storage.get('user-id'))
  const now = Date.now()
  const sense = senses({ wearerId: id })
  const impedance = person.wearsShoes ? 0 : randomFor('impedance', id, Math.floor(now / DAY)).between(USUAL_IMPEDANCE - 20, USUAL_IMPEDANCE + 20)
  const segment = (share: number): Segment => [tenths(impedance * share), tenths(impedance * share * 0.88)]
  return {
    weight: person.weight ?? sense('weight', now),
    height: HEIGHTS[id] ?? USUAL_HEIGHT,
    resistance50: impedance,
    resistance500: Math.round(impedance * 0.86),
    segments: { leftArm: segment(0.62), rightArm: segment(0.6), leftLeg: segment(0.51), rightLeg: segment(0.49), trunk: segment(0.05) },
    heartRate: Math.round(sense('heartRate', now)),
  }
}
