import type { ScaleSdkConfig } from './api/config'
import type { ScaleProtocolClass } from './api/device'
import { FerloApi } from './api/FerloApi'
import { FerloNativeMP } from './api/FerloNativeMP'
import { EightElectrodeScale } from './eightElectrode/EightElectrodeScale'
import { CP30BHeightWeightScale } from './heightWeight/CP30BHeightWeightScale'
import { NonWspDualScale } from './nonWspDual/NonWspDualScale'
import { NormalBleScale } from './normal/NormalBleScale'
import { SingleBleEightElectrodeScale } from './singleBleEight/SingleBleEightElectrodeScale'
import { SingleBleEightElectrodeUserScale } from './userEight/SingleBleEightElectrodeUserScale'
import { SingleBleTNScale } from './wspNormal/SingleBleTNScale'

/** The families that the app knows. Of two that accept a scale, the lower `order` wins, then the earlier line. */
export const scaleFamilies: ScaleProtocolClass[] = [
  NormalBleScale,
  CP30BHeightWeightScale,
  EightElectrodeScale,
  SingleBleEightElectrodeScale,
  NonWspDualScale,
  SingleBleTNScale,
  SingleBleEightElectrodeUserScale,
]

/** The SDK as the app uses it. The options win over what is set here. */
export class FerloScaleApi extends FerloApi {
  constructor(options: Partial<ScaleSdkConfig> & { noRelease?: boolean, debug?: boolean } = {}) {
    super({
      bleNative: new FerloNativeMP(options),
      config: { useSdk: true, useDeviceCommonScanRule: true, protocols: [...scaleFamilies], ...options },
    })
  }
}
