import { deviceMethodOf } from '../business/algorithmParams'
import { StandardServiceScale } from '../protocol/StandardServiceScale'
import { Stage } from '../protocol/WifiStages'
import { fullUuid, ScaleUuid } from '../vocabulary/uuids'
import { wspDualModeScaleRule } from './rule'

/** It may miss the first call to take a network's name. */
const STARTS = 3
const START_INTERVAL = 500
const START_ANSWER = 0x61

/** The dual-mode scale with four electrodes. The app does not list it: whoever wants it names it in the SDK's `protocols`. */
export class WspDualScale extends StandardServiceScale {
  static bleProfile = wspDualModeScaleRule

  logContextId = 'WspDualScale'
  sendWIFISSIDSuccess = false
  sendWIFISSIDInterval?: ReturnType<typeof setInterval>
  protected readonly vendorChannel = { serviceId: ScaleUuid.BODY_COMPOSITION_SERVICE, writeId: fullUuid('FFE2'), notifyId: fullUuid('FFE1') }
  protected readonly wifiChannel = { serviceId: ScaleUuid.CURRENT_TIME_SERVICE, writeId: fullUuid('FFF2'), notifyId: fullUuid('FFF1'), acknowledgesNumber: true, usesVendorConfiguration: true }
  protected readonly bodyPacketCount = 2
  protected readonly discoveryPause = 100

  prepareUserAndMeasure() {
    return this.doVisitUser()
  }

  getDeviceMethod() {
    return deviceMethodOf(this.scaleBizImp.sdkObj.method, this.user.isSport)
  }

  protected async handleVisitUserSuccess() {
    await this.doSyncUserInfo()
    await this.doReadScaleSupport()
  }

  protected buildBodyData(bytes: number[]) {
    const { resistance50, resistance500, ...indices } = this.readBody(bytes)
    this.recordIndices(indices, { resistance50, resistance500 })
  }

  protected async startStage(stage: number) {
    if (stage !== Stage.SSID)
      return super.startStage(stage)
    clearInterval(this.sendWIFISSIDInterval)
    this.sendWIFISSIDSuccess = false
    let starts = 0
    this.sendWIFISSIDInterval = setInterval(() => {
      if (++starts === STARTS)
        clearInterval(this.sendWIFISSIDInterval)
      this.unawaited(super.startStage(stage))
    }, START_INTERVAL)
  }

  protected async handleStageAnswer(code: number, value: number) {
    if (code === START_ANSWER) {
      clearInterval(this.sendWIFISSIDInterval)
      if (this.sendWIFISSIDSuccess)
        return true
      this.sendWIFISSIDSuccess = value === 1
    }
    return super.handleStageAnswer(code, value)
  }
}
