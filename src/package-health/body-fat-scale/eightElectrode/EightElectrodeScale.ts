import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleStoredRecord, SegmentImpedances } from '../business/records'
import { bitOf } from '../protocol/deviceInfo'
import { reaches } from '../protocol/frames'
import { wordAt } from '../protocol/RecordingScale'
import { WRITTEN_SEGMENTS } from '../protocol/segments'
import { StandardServiceScale } from '../protocol/StandardServiceScale'
import { intToBytesLE } from '../vocabulary/bytes'
import { roundTo } from '../vocabulary/numbers'
import { delayMs } from '../vocabulary/platformCall'
import { fullUuid, ScaleUuid } from '../vocabulary/uuids'
import { wspEightDualModeScaleRule } from './rule'

const VENDOR = { serviceId: fullUuid('FFE0'), writeId: fullUuid('FFE2'), notifyId: fullUuid('FFE1') }

/** The cloud's algorithm for eight electrodes, and the scale's. */
const METHOD = 7
const PAUSE = 200

/** In the scale's packets they begin here. */
const FIRST_SEGMENT = 39
const WHOLE_BODY = FIRST_SEGMENT + 2 * WRITTEN_SEGMENTS.length

const ANSWER = 0x20
const Written = { WEIGHT: 0x07, IMPEDANCES: 0x17 }

/** Two bytes that count in such units. What is left over is dropped. */
const unitsOf = (value = 0, unit: number) => intToBytesLE(Number((value / unit).toFixed(6)), 2)

/** The dual-mode scale that also measures arms, legs and trunk by themselves. */
export class EightElectrodeScale extends StandardServiceScale {
  static bleProfile = wspEightDualModeScaleRule

  logContextId = 'EightElectrodeScale'
  /** What is left to write of the impedances. */
  writeResistanceCmds: number[][] = []
  protected readonly vendorChannel = VENDOR
  protected readonly wifiChannel = { ...VENDOR, acknowledgesNumber: true, usesVendorConfiguration: false }
  protected readonly bodyPacketCount = 3
  protected readonly stepPause = PAUSE
  protected readonly tellsProgress = false
  protected readonly uploadsRecords = false

  instanceScaleBiz() {
    super.instanceScaleBiz()
    this.scaleBizImp.sdkObj.method = METHOD
  }

  async decode(value: CharacteristicValue) {
    // It begins with the flags of a weight.
    return value.characteristicId === ScaleUuid.BODY_COMPOSITION_FEATURE ? this.handleWeightPacket(value.data) : super.decode(value)
  }

  /** Does not wait for the consent. */
  async prepareUserAndMeasure() {
    await this.doVisitUser()
    await this.doSyncUserInfo()
    await this.doReadScaleSupport()
  }

  getDeviceMethod() {
    return this.operation.syncMethod ?? METHOD
  }

  /** The length byte is that of the usual key, whichever it is. */
  sendEncryptKey() {
    return this.writeWifiData(0x72, 20, this.currentCmdNo, ...this.encryptKeyCmdData)
  }

  /** Tells the scale what the cloud has found, if it shows that to visitors. */
  async dispatchSteadyData({ measure, scaleData, sdkObj }: ScaleStoredRecord) {
    const reading = { ...measure, ...scaleData }
    this.emitEvent('onGetRawScaleData', { ...reading, sdk: sdkObj })
    const result = await this.scaleBizImp.fetchScaleData(reading)
    if (result && this.isVisitor && bitOf(this.bleDevice.funDivision ?? 0, 4))
      await this.writeVendorData(0x16, ...[result.bodyfat, result.bmi, result.muscle].flatMap(index => unitsOf(index, 0.1)))
    return result
  }

  /** Into a user's slot, in two packets. `onWriteResistanceResult` tells how it went. */
  writeResistance(values: Partial<SegmentImpedances> & { user_index: number }) {
    const packetOf = (number: number, segments: readonly (keyof SegmentImpedances)[]) => [number, values.user_index, ...segments.flatMap(name => unitsOf(values[name], 0.1))]
    this.writeResistanceCmds = [packetOf(0x21, WRITTEN_SEGMENTS.slice(0, 5)), packetOf(0x22, WRITTEN_SEGMENTS.slice(5))]
    return this._writeResistanceCmdsToDevice()
  }

  async _writeResistanceCmdsToDevice() {
    await delayMs(PAUSE)
    await this.writeVendorData(Written.IMPEDANCES, ...this.writeResistanceCmds[0])
  }

  /** Into a user's slot. `onWriteWeightResult` tells how it went. */
  async writeWeight({ user_index, weight }: { user_index: number, weight?: number }) {
    if (weight)
      await this.writeVendorData(Written.WEIGHT, user_index, ...unitsOf(weight, 0.05))
  }

  notifyDeviceDelayOffScreen() {
    return this.writeVendorData(0x06, 0x01, 0x00)
  }

  protected async findServices() {
    if (this.bleNative.name === 'FerloNativeJDIot')
      await delayMs(2000)
    return super.findServices()
  }

  protected async step(work: Promise<unknown>) {
    await super.step(work.catch(error => this.log('准备步骤失败，继续', error)))
  }

  protected async handleVendorAnswer(packet: number[]) {
    const [code, request, status] = packet
    if (code !== ANSWER)
      return this.handleWifiCmdData(packet)
    if (request === Written.WEIGHT)
      return this.emitEvent('onWriteWeightResult', status === 0 ? 1 : 0)
    return request === Written.IMPEDANCES ? this.continueImpedances(status) : super.handleVendorAnswer(packet)
  }

  /** Muscle, water and protein arrive as masses. A weight must have come before. */
  protected buildBodyData(bytes: number[]) {
    const weighing = this.takeWeight()
    if (!weighing)
      return this.log('没有体重，忽略体成分数据')
    const { resistance50, resistance500, ...body } = this.readBody(bytes)
    const rateOf = (mass: number) => roundTo(mass / weighing.weight * 100, 1)
    const { bleDevice: device, operation: { user }, userFlag, userIndex } = this
    this.takeRecord({
      measure: { user, device, ...weighing, ...body, muscle: rateOf(body.muscle), water: rateOf(body.water), protein: rateOf(body.protein), bmr: Math.round(body.bmr * 10), bone: roundTo(body.bone / 10, 2) },
      scaleData: { resistance50, resistance500, ...this.readSegments(bytes), userFlag, userIndex },
      sdkObj: this.scaleBizImp.sdkObj,
    })
  }

  /** None of a packet that was cut short: the cloud would take the missing ones for 0. */
  private readSegments(bytes: number[]): Partial<SegmentImpedances> {
    return reaches(bytes, WHOLE_BODY - 1) ? Object.fromEntries(WRITTEN_SEGMENTS.map((name, index) => [name, wordAt(bytes, FIRST_SEGMENT + 2 * index) / 10])) : {}
  }

  private async continueImpedances(status: number) {
    if (status === 0)
      return this.emitEvent('onWriteResistanceResult', 0)
    if (this.writeResistanceCmds[0]?.[0] !== status)
      return
    this.writeResistanceCmds.shift()
    if (this.writeResistanceCmds.length)
      return this._writeResistanceCmdsToDevice()
    this.emitEvent('onWriteResistanceResult', 1)
  }
}
