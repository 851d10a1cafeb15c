import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleReading, ScaleStoredRecord } from '../business/records'
import { bitOf, unitCodeOf } from '../protocol/deviceInfo'
import { makeTypedCommand, reaches } from '../protocol/frames'
import { bytesToIntLE, decodeScaledWeight, decodeTenths, intToBytesLE, resistanceDecoder, word16 } from '../vocabulary/bytes'
import { delayMs } from '../vocabulary/platformCall'
import { fullUuid } from '../vocabulary/uuids'
import { HeightWeightTransfers } from './HeightWeightTransfers'
import { cp30bHeightWeightScaleRule } from './rule'

/** In ms. A final weight that comes sooner after the height was taken without an impedance. */
const IMPEDANCE_TIME = 4000
const UNCHANGED = 0xFF

/** From here on the packets bring pieces of texts, not measurements. */
const FIRST_TRANSFER = 0x60

/** How a simple scale's weighing stands, each with the last byte that is read then. */
const Simple = { WEIGHING: 0, FINAL: 1, MEASURING_HEIGHT: 3, HEIGHT_FINISHED: 4 }
const LAST_BYTES: Record<number, number> = { [Simple.WEIGHING]: 5, [Simple.FINAL]: 12, [Simple.MEASURING_HEIGHT]: 12, [Simple.HEIGHT_FINISHED]: 15 }

const Full = { WEIGHING: 0, MEASURING_HEIGHT: 1, FINISHED: 4, FAILED: 5 }

/**
 * The scale with a height rod. There are two kinds: the simple one has a command set around 0x10, and the full one, which
 * keeps records and has more to set, another around 0x11. The scale speaks first, and is answered.
 */
export class CP30BHeightWeightScale extends HeightWeightTransfers {
  static bleProfile = cp30bHeightWeightScaleRule

  logContextId = 'CP30BHeightWeightScale'
  UUID_IBT_SERVICE = fullUuid('ABF0')
  UUID_IBT_READ = fullUuid('ABF1')
  UUID_IBT_WRITE = fullUuid('ABF2')

  workMode = -1
  scaleType = 0
  /** When a simple scale last told a height, in ms. */
  lastWeightTime = 0
  /** An impedance follows the height. */
  needResistance = false
  /** Whether the bytes of the impedances are scrambled: those of a simple scale, and those of a full one. */
  resistanceEncrypt = false
  _resistanceEncrypt = false
  /** Divides the raw weights of a full scale. */
  weightScale = 100
  /** The records that a full scale has announced, the first packet of the one that is arriving, and those that are there. */
  _cntCount = 0
  _tempData: number[] = []
  _historyData: ScaleStoredRecord[] = []

  async prepare() {
    this.instanceScaleBiz()
    await this.findServices()
    await delayMs(100)
    await this.findCharacteristics(this.serviceId)
    await this.enableNotify(this.characteristicReadId)
  }

  async decode({ data }: CharacteristicValue): Promise<unknown> {
    const [code, , value] = data
    if (!reaches(data, 2))
      return
    if (code >= FIRST_TRANSFER)
      return this.handleTransferAnswer(code, value)
    this.scaleType = value
    if (await this.handleCommonCommand(data))
      return
    switch (code) {
      case 0x10:
        return reaches(data, LAST_BYTES[data[5]]) && this.handleSimpleMeasurement(data)
      case 0x12:
        return this.handleInfo(data)
      case 0x14:
        return this.handleTimeRequest()
      case 0x24:
        return reaches(data, 5) && this.handleScanCode(data)
    }
  }

  /** Of a simple scale. */
  async dispatchSteadyData(weight: number, height: number, packet: number[]) {
    this.unawaited(this.writeTyped(0x1F, 0x10))
    const hasResistance = Date.now() - this.lastWeightTime > IMPEDANCE_TIME ? 1 : 0
    return this.passOn({ weight, height, ...this.readImpedances(packet, 6, this.resistanceEncrypt), hasResistance }, this.needResistance)
  }

  doSetScaleUseMode(mode: number) {
    return this.writeTyped(0x17, UNCHANGED, UNCHANGED, UNCHANGED, mode)
  }

  /** Tells a full scale that its measurement has arrived, or that it is known to have failed. */
  sendMeasureAck(packet: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(0x1F, packet[2], packet[14] === Full.FINISHED ? 1 : 2) })
  }

  /** What only a full scale sends. Tells whether the packet was one of those. */
  protected async handleCommonCommand(packet: number[]) {
    switch (packet[0]) {
      case 0x11:
        await (reaches(packet, packet[14] === Full.FINISHED ? 16 : 14) && this.handleFullMeasurement(packet))
        return true
      case 0x12:
        if (!bitOf(packet[10], 7))
          return false
        await this.writeTyped(0x15, 0x01, (packet[3] & packet[8]) << 1 & 0xFF | 1)
        return true
      case 0x16:
        await (reaches(packet, 10) && this.handleFullInfo(packet))
        return true
      case 0x18: {
        const [, , , weightUnit, heightUnit, language, userMode] = packet
        if (reaches(packet, 6))
          this.emitEvent('onGetDeviceWorkSetStatus', { weightUnit, heightUnit, language, userMode })
        await this.sendTime()
        return true
      }
      case 0x21:
        await this.handleTimeResult(packet[3] === 1)
        return true
      case 0x26:
        this.handleStoredPacket(packet)
        return true
      default:
        return false
    }
  }

  private async handleSimpleMeasurement(packet: number[]) {
    const weight = decodeScaledWeight(packet[3], packet[4])
    const height = decodeTenths(packet[11], packet[12])
    switch (packet[5]) {
      case Simple.WEIGHING:
        return this.emitEvent('onGetUnsteadyWeight', { weight })
      case Simple.FINAL:
        return this.dispatchSteadyData(weight, height, packet)
      case Simple.MEASURING_HEIGHT:
        this.lastWeightTime = height ? Date.now() : 0
        return this.emitEvent('onGetUnsteadyHeight', { height })
      case Simple.HEIGHT_FINISHED:
        this.emitEvent('onMeasureHeightEnd', { weight, height })
        this.needResistance = packet[15] !== 0
        return !this.needResistance && this.dispatchSteadyData(weight, height, packet)
    }
  }

  private async handleFullMeasurement(packet: number[]) {
    const weight = decodeScaledWeight(packet[3], packet[4], this.weightScale)
    const height = decodeTenths(packet[5], packet[6])
    switch (packet[14]) {
      case Full.WEIGHING:
        return this.emitEvent('onGetUnsteadyWeight', { weight })
      case Full.MEASURING_HEIGHT:
        return this.emitEvent('onGetUnsteadyHeight', { height })
      case Full.FINISHED:
        this.emitEvent('onGetUnsteadyHeight', { height })
        await delayMs(300)
        await this.dispatchFinalMeasure({ weight, height }, packet)
        return this.sendMeasureAck(packet)
      case Full.FAILED:
        this.emitEvent('onMeasureFail')
        return this.sendMeasureAck(packet)
    }
  }

  private dispatchFinalMeasure(measured: Pick<ScaleReading, 'weight' | 'height'>, packet: number[]) {
    const needResistance = packet[16] === 2
    return this.passOn({ ...measured, ...this.readBmi(packet, 12), ...needResistance && this.readImpedances(packet, 7, this._resistanceEncrypt) }, needResistance)
  }

  private passOn(reading: ScaleReading, needResistance: boolean) {
    this.emitEvent('onGetRawScaleData', { ...reading, user: this.operation.user, time: new Date(), device: this.bleDevice, needResistance, sdk: this.scaleBizImp.sdkObj })
    return this.scaleBizImp.fetchScaleData(reading)
  }

  private async handleInfo(packet: number[]) {
    this.lastWeightTime = 0
    this.resistanceEncrypt = bitOf(packet[16], 2)
    this.deviceType = packet[2]
    this.tellModes(packet[14], packet[15])
    await this.writeTyped(0x13, 0x01, 0, 0, 0, 0)
  }

  private async handleFullInfo(packet: number[]) {
    const [heightUnits, languages, features] = packet.slice(6)
    this.weightScale = bitOf(features, 0) ? 100 : 10
    this._resistanceEncrypt = bitOf(features, 5)
    this._cntCount = word16(packet[9], packet[10])
    this.tellModes(packet[11], packet[12], { isSupportSwitchMode: Number(bitOf(features, 2)) })
    const weightUnit = unitCodeOf(this.operation.unit, { isSupportJin: false, isSupportSt: false })
    const [centimetres, chinese] = [heightUnits & 1, languages & 1]
    await this.writeTyped(0x17, weightUnit, centimetres, chinese, UNCHANGED)
  }

  private tellModes(userMode = -1, workMode = -1, features = {}) {
    Object.assign(this, { userMode, workMode })
    this.emitEvent('onGetDeviceInfo', { info: { userMode, workMode, ...features }, deviceId: this.bleDevice.deviceId })
  }

  /** A simple scale asks for the time when it is ready. */
  private async handleTimeRequest() {
    switch (this.operation.action) {
      case 'set_wifi':
        return this.doPrepareSetWifi()
      case 'set_scan_code':
        return
      default:
        return this.sendTime()
    }
  }

  private async handleTimeResult(isSet: boolean) {
    this.emitEvent('onSyncTimeResult', isSet)
    if (this.operation.action === 'set_wifi')
      await this.doPrepareSetWifi()
    if (isSet && this._cntCount)
      await this.writeTyped(0x22)
  }

  private handleStoredPacket(packet: number[]) {
    if (!this._cntCount || !reaches(packet, 5))
      return
    const numberOf = (packet: number[]) => word16(packet[3], packet[4])
    if (packet[5] === 1) {
      this._tempData = packet
      return
    }
    const first = this._tempData
    this._tempData = []
    if (reaches(first, 17) && reaches(packet, 9) && numberOf(first) === numberOf(packet))
      this._historyData.push(this.parseStoredRecord([...first, ...packet]))
    if (numberOf(packet) !== this._cntCount)
      return
    const records = this._historyData
    this._cntCount = 0
    this._historyData = []
    this.emitEvent('onGetStoredDatas', records)
  }

  private parseStoredRecord(bytes: number[]): ScaleStoredRecord {
    const { operation: { user }, bleDevice: device, scaleBizImp: { sdkObj } } = this
    const end = bytes.length
    const measured = { weight: decodeScaledWeight(bytes[10], bytes[11]), height: decodeTenths(bytes[12], bytes[13]) }
    return {
      measure: { time: new Date(bytesToIntLE(bytes.slice(6, 10)) * 1000), user, device, ...measured, ...this.readBmi(bytes, end - 4) },
      scaleData: bytes[end - 2] === 2 ? this.readImpedances(bytes, 14, this._resistanceEncrypt) : {},
      sdkObj,
    }
  }

  /** At 50 and at 500 kHz. */
  private readImpedances(bytes: number[], at: number, isScrambled: boolean) {
    const decode = resistanceDecoder(isScrambled)
    return { resistance50: decode(bytes[at], bytes[at + 1]), resistance500: decode(bytes[at + 2], bytes[at + 3]) }
  }

  /** Nothing when the scale has none. */
  private readBmi(bytes: number[], at: number) {
    const bmi = decodeTenths(bytes[at], bytes[at + 1])
    return bmi ? { bmi } : {}
  }

  private sendTime() {
    return this.writeTyped(0x20, ...intToBytesLE(Math.floor(Date.now() / 1000), 4))
  }

  private writeTyped(code: number, ...payload: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(code, this.scaleType, ...payload) })
  }
}
