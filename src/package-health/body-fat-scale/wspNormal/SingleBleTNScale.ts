import type { ScaleUser } from '../api/config'
import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleUserSlot } from '../api/listeners'
import type { ScaleStoredRecord } from '../business/records'
import { deviceMethodOf } from '../business/algorithmParams'
import { bitOf } from '../protocol/deviceInfo'
import { makeTypedCommand, reaches } from '../protocol/frames'
import { startOfClock, UserSlotScale } from '../protocol/UserSlotScale'
import { bytesToIntLE, decodeTenths, word16 } from '../vocabulary/bytes'
import { ScaleAction, ScaleControlType, ScaleGender } from '../vocabulary/codes'
import { delayMs } from '../vocabulary/platformCall'
import { fullUuid } from '../vocabulary/uuids'
import { wspNormalScaleRule } from './rule'

const BEFORE_USER_LIST = 200
/** In the place of a slot, for a weighing that the scale could not assign. */
const NOBODY = 0xF0

const State = { SETTLING: 0, MEASURING_FAT: 1, STEADY: 2 }

/** The scale's 1 is a woman. */
const genderOf = (byte: number) => byte === 1 ? ScaleGender.FEMALE : ScaleGender.MALE

const bitsIn = (byte: number) => Array.from({ length: 8 }, (_, bit) => bit).filter(bit => bitOf(byte, bit)).length

/** The scale with four electrodes that knows its users. It works out the indices by itself, and keeps its weighings for them. */
export class SingleBleTNScale extends UserSlotScale {
  static bleProfile = wspNormalScaleRule

  logContextId = 'SingleBleTNScale'
  /** Here the scale lists its users. */
  UUID_USER_READ = fullUuid('FFF3')
  UUID_USER_WRITE = fullUuid('FFF4')
  scaleType = 0x61
  /** Its stored records say who he was. */
  historyDataWithUserinfo = false
  /** Of the stored record that is arriving. */
  cntCount = 0
  cntNo = 0
  historyData: ScaleStoredRecord[] = []
  userInfoList: ScaleUserSlot[] = []
  /** Somebody may step on while a stored record arrives. */
  private recordParts: number[][] = []

  async prepare() {
    await super.prepare()
    if (this.operation.action !== ScaleAction.MEASURE_WEIGHT_AND_GET_USERINFO || !this.bleDevice.supportReadUserList)
      return
    await delayMs(BEFORE_USER_LIST)
    await this.writeData({ cmdData: makeTypedCommand(0xA6, 0xFF), characteristicId: this.UUID_USER_WRITE })
  }

  async prepareNotify() {
    if (this.bleDevice.supportReadUserList)
      await this.enableNotify(this.UUID_USER_READ)
    await super.prepareNotify()
  }

  async decode(value: CharacteristicValue): Promise<unknown> {
    const { data } = value
    switch (data[0]) {
      case 0x10:
        return reaches(data, 6) && this.handleWeight(data)
      case 0x23:
        return this.beginRecord(data)
      case 0x24:
        this.recordParts[1] = data
        return
      case 0x25:
        this.recordParts[2] = data
        return this.endRecord()
      case 0x1A:
        return reaches(data, 3) && this.emitEvent('onGetControlData', data[3], ScaleControlType.BUZZER)
      case 0xA7:
        return reaches(data, 14) && this.takeUser(data)
      default:
        return super.decode(value)
    }
  }

  async dispatchSteadyData() {
    const [packet, ...indexPackets] = this.takeParts()
    if (!reaches(packet, this.isSupportHeartRate ? 13 : 12))
      return
    const weight = this.weightAt(packet, 5)
    const indices = this.readIndices(indexPackets[0], indexPackets[1], weight)
    if (!indices)
      return
    const reading = {
      weight,
      bodyfat: decodeTenths(packet[11], packet[12]),
      resistance50: word16(packet[7], packet[8]),
      resistance500: word16(packet[9], packet[10]),
      hasResistance: this.hasResistance,
      ...this.isSupportHeartRate && { heartRate: packet[13] },
      ...indices,
    }
    this.log('称重结束', reading)
    this.emitEvent('onGetRawScaleData', { ...reading, user: this.operation.user, time: new Date(), device: this.bleDevice, sdk: this.scaleBizImp.sdkObj })
    return this.scaleBizImp.fetchScaleData(reading)
  }

  getDeviceMethod() {
    const { sdkObj } = this.scaleBizImp
    this.log('sdkObj', sdkObj)
    return deviceMethodOf(sdkObj?.method, this.operation.user?.isSport)
  }

  getHistoryRecords() {
    this.historyData = []
    return super.getHistoryRecords()
  }

  /** Keeps a stored record, if all three of its packets have arrived. */
  buildHistoryData() {
    const [packet, ...indexPackets] = this.recordParts
    this.recordParts = []
    if (!this.cntCount || !reaches(packet, 17) || !reaches(indexPackets[0], this.historyDataWithUserinfo ? 18 : 14))
      return
    const weight = this.weightAt(packet, 10)
    const indices = this.readIndices(indexPackets[0], indexPackets[1], weight)
    if (!indices)
      return
    const { heartIndex, ...storedIndices } = indices
    const slot = packet[5]
    const { sdkObj } = this.scaleBizImp
    const record: ScaleStoredRecord = {
      measure: {
        weight,
        bodyfat: decodeTenths(packet[16], packet[17]),
        time: new Date(startOfClock() + (bytesToIntLE(packet.slice(6, 10)) >>> 0) * 1000),
        user: this.userOfRecord(indexPackets[0]),
        device: this.bleDevice,
        ...storedIndices,
      },
      scaleData: {
        resistance500: word16(packet[14], packet[15]),
        resistance50: word16(packet[12], packet[13]),
        userFlag: slot !== NOBODY,
        userId: slot,
        userIndex: slot,
      },
      sdkObj,
      sdk: sdkObj,
    }
    this.log('收到一条存储数据', record)
    this.historyData.push(record)
  }

  /** Switches the buzzer: 1 or 0. */
  doSetControl({ control }: { control: number }) {
    return this.writeTyped(0x19, 2 + (control & 1))
  }

  protected async handleInfo(packet: number[]) {
    this.historyDataWithUserinfo = bitOf(packet[17], 7)
    await super.handleInfo(packet)
  }

  private handleWeight(packet: number[]) {
    const state = packet[4]
    const weight = this.weightAt(packet, 5)
    if (state === State.STEADY)
      this.parts = [packet, [], []]
    if (state === State.SETTLING)
      this.handleSettlingWeight(weight)
    if (state === State.MEASURING_FAT)
      this.emitEvent('onGetUnsteadyWeight', { weight })
  }

  private beginRecord(packet: number[]) {
    const [, , , total, number] = packet
    this.recordParts = []
    if (!total || !number)
      return
    this.log(`[23h] 收到第${number}笔记录，总记录数：${total}`)
    this.cntCount = total
    this.cntNo = number
    this.recordParts = [packet]
  }

  private endRecord() {
    const isLast = !!this.cntCount && this.cntCount === this.cntNo
    this.buildHistoryData()
    if (!isLast)
      return
    this.cntCount = this.cntNo = 0
    this.log('历史数据传输完毕', this.historyData)
    this.emitEvent('onGetStoredDatas', this.historyData)
    this.historyData = []
  }

  /** The connection's own user stays as he is. */
  private userOfRecord(packet: number[]) {
    const { user } = this.operation
    if (!this.historyDataWithUserinfo)
      return user
    return { ...user as ScaleUser, gender: genderOf(packet[15]), age: packet[16], height: word16(packet[17], packet[18]) }
  }

  private takeUser(packet: number[]) {
    this.userInfoList.push({
      id: packet[3],
      key: word16(packet[4], packet[5]),
      sex: genderOf(packet[6]),
      age: packet[7],
      height: decodeTenths(packet[8], packet[9]),
      algorithm: packet[10],
      weight: word16(packet[13], packet[14]) / 100,
    })
    if (this.userInfoList.length === bitsIn(packet[2]))
      this.emitEvent('onGetUserinfoList', this.userInfoList)
  }
}
