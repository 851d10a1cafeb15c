// The impedances of the body's parts, which only scales with eight electrodes measure.
import type { SegmentImpedances } from '../business/records'

type Segment = 'left_arm' | 'right_arm' | 'left_leg' | 'right_leg' | 'trunk'

/** Of each part at 20 and then at 100 kHz: in this, all scales agree. */
const impedancesOf = (...segments: Segment[]) => segments.flatMap(segment => [`resistance20_${segment}`, `resistance100_${segment}`] as const)

/** In the order in which a scale without Wi-Fi tells them. */
const TOLD = impedancesOf('left_arm', 'right_arm', 'left_leg', 'right_leg', 'trunk')

/** In the order in which a scale is told them. One with Wi-Fi also tells them so. */
export const WRITTEN_SEGMENTS = impedancesOf('left_leg', 'right_leg', 'left_arm', 'right_arm', 'trunk')

export const readSegments = (ohms: number[]) => Object.fromEntries(TOLD.map((name, index) => [name, ohms[index]])) as SegmentImpedances
