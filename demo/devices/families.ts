import type { SimulatedDevice } from './central'
import type { Watch } from './watches'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { huaweiFamily } from './huawei'
import { describeT1, simulateT1 } from './t1'
import { simulateVeepoo } from './veepoo'
import { SimulatedX3 } from './x3'

export interface WatchFamily {
  models: readonly string[]
  simulate: (watch: Watch) => SimulatedDevice
  /** What it is set to, where its `memory` holds bytes. */
  describe?: (watch: Watch) => object
}

/** The watches that the phone's own Bluetooth can reach. */
export const watchFamilies: WatchFamily[] = [
  { models: WATCH_MODELS.veepoo, simulate: simulateVeepoo },
  { models: WATCH_MODELS.t1, simulate: simulateT1, describe: describeT1 },
  { models: WATCH_MODELS.x3, simulate: watch => new SimulatedX3(watch) },
  huaweiFamily,
]
