import type { SimulatedDevice } from './central'
import type { Watch } from './watches'

export interface WatchFamily {
  models: readonly string[]
  simulate: (watch: Watch) => SimulatedDevice
}

/** The watches that the phone's own Bluetooth can reach. */
export const watchFamilies: WatchFamily[] = [
]
