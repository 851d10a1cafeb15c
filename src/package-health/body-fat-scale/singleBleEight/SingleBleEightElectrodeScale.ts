import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleStoredRecord } from '../business/records'
import { bitOf, readFeatures, unitCodeOf } from '../protocol/deviceInfo'
import { makeTypedCommand, reaches } from '../protocol/frames'
import { ScaleProtocol } from '../protocol/ScaleProtocol'
import { readSegments } from '../protocol/segments'
import { bytesToIntLE, bytesToSpacedHex, decodeScaledWeight, decodeTenths, intToBytesLE } from '../vocabulary/bytes'
import { ageOf, scaleSexOf } from '../vocabulary/person'
import { delayMs } from '../vocabulary/platformCall'
import { fullUuid } from '../vocabulary/uuids'
import { singleBleEightScaleRule } from './rule'

/** The cloud's algorithm for eight electrodes. */
const METHOD = 7
const BEFORE_SYNC = 200
/** In s. The scale's clock starts so much after that of Unix. */
const CLOCK_START = 2

const WEIGHING = 0x10
const STORED = 0x23

/** A byte holds how many there are and which of them this is, from 1. */
const numbering = (byte: number) => ({ count: byte >> 4, number: byte & 0xF, isLast: byte >> 4 === (byte & 0xF) })

const tenthsIn = (bytes: number[]) => Array.from({ length: bytes.length / 2 }, (_, index) => decodeTenths(bytes[2 * index], bytes[2 * index + 1]))

/** The scale that also measures arms, legs and trunk, but knows no users. It leaves the indices to the cloud. */
export class SingleBleEightElectrodeScale extends ScaleProtocol {
  static bleProfile = singleBleEightScaleRule

  logContextId = 'SingleBleEightElectrodeScale'
  UUID_IBT_SERVICE = fullUuid('FFF0')
  UUID_IBT_READ = fullUuid('FFF1')
  UUID_IBT_WRITE = fullUuid('FFF2')
  scaleType = 0x50
  weightScale = 100
  isSupportHeartRate = false
  /** Of the last packet that was taken, to know a repetition. */
  packCount = 0
  packNo = 0
  private packCode = 0
  /** The packets of the weighing that is arriving. */
  bodyByteDataArr: number[][] = []
  /** Those of a stored record. Somebody may step on while it arrives. */
  private recordByteDataArr: number[][] = []
  historyData: ScaleStoredRecord[] = []

  async prepare() {
    this.instanceScaleBiz()
    this.scaleBizImp.sdkObj.method = METHOD
    await this.findAllCharacteristics()
    await this.enableNotify(this.characteristicReadId)
  }

  async decode({ data }: CharacteristicValue): Promise<unknown> {
    switch (data[0]) {
      case 0x12:
        return reaches(data, 13) && this.handleInfo(data)
      case WEIGHING:
        return reaches(data, data[5] ? 16 : 6) && this.handleWeighing(data)
      case 0x14:
        this.log('同步设置结果', data[5])
        return this.emitEvent('onSyncSettingsResult', data[5] === 1)
      case 0x21:
        return this.handleTimeResult(data[3] === 1)
      case STORED:
        return reaches(data, 17) && this.handleStored(data)
    }
  }

  /** Passes a weighing on, if both of its packets have arrived. */
  async buildBodyData() {
    const [first, second] = this.bodyByteDataArr
    this.bodyByteDataArr = []
    this.forgetLastPacket()
    if (!first || !second)
      return
    this.log('buildBodyData', bytesToSpacedHex([...first, ...second]))
    const reading = {
      ...this.originOf(new Date()),
      weight: this.weightAt(first, 3),
      ...this.impedancesIn([...first.slice(7, 17), ...second.slice(7, 17)]),
    }
    this.log('测量完成', reading)
    this.emitEvent('onGetRawScaleData', { ...reading, sdk: this.scaleBizImp.sdkObj })
    return this.scaleBizImp.fetchScaleData(reading)
  }

  doSyncTime() {
    return this.writeTyped(0x20, ...intToBytesLE(Math.floor(Date.now() / 1000) - CLOCK_START, 4))
  }

  /** The records arrive as `onGetStoredDatas`. */
  doSyncHistoryData() {
    this.historyData = []
    this.recordByteDataArr = []
    this.forgetLastPacket()
    return this.doSyncTime()
  }

  /** Keeps a stored record, if both of its packets have arrived. */
  buildHistoryData() {
    const [first, second] = this.recordByteDataArr
    this.recordByteDataArr = []
    if (!first || !second || first[3] !== second[3])
      return
    const record: ScaleStoredRecord = {
      measure: { ...this.originOf(new Date((bytesToIntLE(first.slice(5, 9)) >>> 0) * 1000)), weight: this.weightAt(first, 9) },
      scaleData: this.impedancesIn([...first.slice(11, 18), ...second.slice(5, 18)]),
      sdkObj: this.scaleBizImp.sdkObj,
    }
    this.log('收到一条存储数据', record)
    this.historyData.push(record)
  }

  private async handleInfo(packet: number[]) {
    const { weightScale, ...features } = readFeatures(packet[10])
    this.weightScale = weightScale
    this.isSupportHeartRate = features.isSupportHeartRate
    this.emitEvent('onGetDeviceInfo', {
      deviceId: this.bleDevice.deviceId,
      info: {
        ...features,
        isSupportLb: true,
        isSupportStLb: false,
        fwVersion: packet[9],
        bleVersion: packet[11],
        historyCount: packet[13],
        status: { isScreenOn: Number(bitOf(packet[12], 0)), chargeStatus: packet[12] >> 6 },
      },
    })
    const user = this.operation.user ?? {}
    const height = Math.floor(this.operation.user?.height ?? 0)
    await this.writeTyped(0x13, unitCodeOf(this.operation.unit, features), 0x05, height, ageOf(user), scaleSexOf(user))
    await delayMs(BEFORE_SYNC)
    this.unawaited(this.doSyncHistoryData())
  }

  private async handleWeighing(packet: number[]) {
    const isSettling = !packet[5]
    const { number, isLast } = numbering(packet[6])
    if (this.isRepetition(packet[0], packet[6]))
      return
    // What is left of an earlier weighing must not mix with this one.
    if (isSettling)
      this.bodyByteDataArr = []
    else
      this.bodyByteDataArr[number - 1] = packet
    const message = this.bodyByteDataArr

    await this.writeTyped(0x1F, WEIGHING, packet[6]).catch((error) => {
      // The scale will repeat what it takes for lost.
      this.forgetLastPacket()
      throw error
    })
    if (isLast)
      this.forgetLastPacket()
    if (!isSettling) {
      this.emitEvent('onStartMeasureFat')
      if (!isLast)
        return
      // Whoever stepped off during the write has already sent a new weight.
      this.bodyByteDataArr = message
      return this.buildBodyData()
    }
    if (isLast) {
      const weight = this.weightAt(packet, 3)
      this.log('收到不稳定体重数据', weight)
      this.emitEvent('onGetUnsteadyWeight', { weight })
    }
  }

  private async handleTimeResult(isSet: boolean) {
    this.log('同步时间结果', isSet)
    this.emitEvent('onSyncTimeResult', isSet)
    if (!isSet)
      return
    this.log('通知设备准备下发存储数据')
    await this.writeTyped(0x22)
  }

  private handleStored(packet: number[]) {
    const [code, , , ofRecord, ofPacket] = packet
    if (this.isRepetition(code, ofPacket))
      return
    const { number, isLast } = numbering(ofPacket)
    this.log('收到存储数据包', numbering(ofRecord), numbering(ofPacket))
    this.recordByteDataArr[number - 1] = packet
    if (!isLast)
      return
    this.buildHistoryData()
    if (!numbering(ofRecord).isLast)
      return
    this.log('历史数据传输完毕')
    this.emitEvent('onGetStoredDatas', this.historyData)
    this.historyData = []
  }

  /** The scale repeats what it thinks lost. Weighings and records are numbered each by themselves. */
  private isRepetition(code: number, ofPacket: number) {
    const { count, number } = numbering(ofPacket)
    const isRepeated = code === this.packCode && count === this.packCount && number === this.packNo
    this.log(`[${code.toString(16)}h] ${isRepeated ? '收到重复数据包' : '收到数据包'}。packNo: ${number}, packCount: ${count}`)
    Object.assign(this, { packCode: code, packCount: count, packNo: number })
    return isRepeated
  }

  private forgetLastPacket() {
    this.packCode = this.packCount = this.packNo = 0
  }

  private weightAt(packet: number[], at: number) {
    return decodeScaledWeight(packet[at], packet[at + 1], this.weightScale)
  }

  private originOf(time: Date) {
    return { user: this.operation.user, device: this.bleDevice, time }
  }

  /** The cloud works with those of the segments only. */
  private impedancesIn(bytes: number[]) {
    return { resistance500: 0, resistance50: 0, ...readSegments(tenthsIn(bytes)), userFlag: false }
  }

  private writeTyped(code: number, ...payload: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(code, this.scaleType, ...payload) })
  }
}
