import type { SimulatedDevice } from './central'
import type { Watch } from './watches'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { huaweiFamily } from './huawei'
import { simulateT1 } from './t1'
import { simulateVeepoo } from './veepoo'
import { SimulatedX3 } from './x3'

export interface WatchFamily {
  models: readonly string[]
  simulate: (watch: Watch) => SimulatedDevice
}

/** The watches that the phone's own Bluetooth can reach. */
export const watchFamilies: WatchFamily[] = [
  { models: WATCH_MODELS.veepoo, simulate: simulateVeepoo },
  { models: WATCH_MODELS.t1, simulate: simulateT1 },
  { models: WATCH_MODELS.x3, simulate: watch => new SimulatedX3(watch) },
  huaweiFamily,
]
