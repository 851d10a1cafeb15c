/*
 * Leads a scale through a fixed dialogue and turns its notifications into events and measurements.
 * `prepare` writes the time, then branches to the Wi-Fi setup or to unit and user. From there the
 * scale's answers carry it on: a deletion's answer starts the registration or visit, and a
 * registration's answer stores the new slot in `operation`, which later writes read. Weight
 * packets are passed on one by one, while body packets gather in `bodyByteDataArr` until they make
 * a whole composition. Notifications have to be on before the write whose answer they bring.
 */
import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleIndices } from '../business/records'
import { intToBytesLE } from '../vocabulary/bytes'
import { toDateValue } from '../vocabulary/dates'
import { ScaleSdkError } from '../vocabulary/errors'
import { roundTo } from '../vocabulary/numbers'
import { ageOf, scaleSexOf } from '../vocabulary/person'
import { delayMs } from '../vocabulary/platformCall'
import { deepEqualRecords } from '../vocabulary/records'
import { ScaleUuid } from '../vocabulary/uuids'
import { bitOf } from './deviceInfo'
import { reaches, slotMask } from './frames'
import { bytesOfTime, RecordingScale, timeAt, wordAt } from './RecordingScale'

/**
 * First byte of the answers to user requests and to vendor commands alike. The second byte repeats
 * the request, so `20 05` answers a deletion.
 */
const ANSWER = 0x20
const Request = { REGISTER: 1, CONSENT: 2, DELETE: 5 }

/**
 * `st` shares the code of `lb`, and a unit that is not listed is sent as 1.
 */
const UNIT_CODES: Record<string, number> = { lb: 2, st: 2, jin: 4 }

/** The scale's pauses, in ms. */
const PAUSE = 200

/** The fewest bytes that hold a body composition. */
const BODY_SIZE = 37

/**
 * A dual-mode scale on the standard Bluetooth services for time, user, weight and body composition, with commands of the
 * vendor's beside them. It is told time, unit and user before it measures.
 */
export abstract class StandardServiceScale extends RecordingScale {
  /** Takes the vendor's commands, and answers them. */
  protected abstract readonly vendorChannel: { serviceId: string, writeId: string, notifyId: string }
  /** A body composition arrives in so many packets. */
  protected abstract readonly bodyPacketCount: number
  protected readonly discoveryPause: number = 0
  protected readonly stepPause: number = 0

  async prepare() {
    this.instanceScaleBiz()
    await this.findAllCharacteristics(this.discoveryPause)
    await this.enableNotify(ScaleUuid.CURRENT_TIME, ScaleUuid.CURRENT_TIME_SERVICE)
    await delayMs(this.stepPause)
    await this.step(this.doSyncTimeCmd())
    if (this.operation.action === 'set_wifi') {
      await delayMs(PAUSE)
      await this.doNotifyWifi()
    }
    else {
      await this.doPrepareMeasureWeight()
    }
  }

  /**
   * The vendor's notifications are needed for the answer to a deletion, the control point's for
   * the answer to a registration or visit. The last call is not a `step`, so its failure reaches
   * the caller even in a family whose steps go on.
   */
  async doPrepareMeasureWeight() {
    await this.step(this.enableNotify(this.vendorChannel.notifyId, this.vendorChannel.serviceId))
    await this.step(this.doSyncUnit())
    await this.step(this.enableNotify(ScaleUuid.USER_CONTROL_POINT, ScaleUuid.USER_DATA_SERVICE))
    // With users to delete, the registration or visit waits for the scale's answer in
    // `handleVendorAnswer`. An empty list counts as none.
    await (this.operation.deletedUserIndexArr?.length ? this.doDeleteUser() : this.registerOrVisit())
  }

  /**
   * Routes by characteristic, and ignores packets from those not listed.
   */
  async decode({ characteristicId, data }: CharacteristicValue): Promise<unknown> {
    switch (characteristicId) {
      case ScaleUuid.USER_CONTROL_POINT:
        return this.handleUserAnswer(data)
      case ScaleUuid.WEIGHT_MEASUREMENT:
        return this.handleWeightPacket(data)
      case ScaleUuid.BODY_COMPOSITION_MEASUREMENT:
        return this.handleBodyPacket(data)
      case this.vendorChannel.notifyId:
        return this.handleVendorAnswer(data)
      case this.wifiChannel.notifyId:
        return this.handleWifiCmdData(data)
    }
  }

  /** The week begins with Monday, as 1. */
  doSyncTimeCmd() {
    this.currentCmdNo = 0
    const now = new Date()
    // `getUTCDay` gives 0 on Sunday, which becomes 7, while Monday to Saturday stay 1 to 6. It has
    // to be the UTC day, since date and time are written in UTC and would disagree with a local
    // weekday around midnight.
    return this.writePlain(ScaleUuid.CURRENT_TIME_SERVICE, ScaleUuid.CURRENT_TIME, ...bytesOfTime(now), now.getUTCDay() || 7, 0, 0)
  }

  doSyncUnit() {
    return this.writeVendorData(0x03, 0x00, UNIT_CODES[this.operation.unit] ?? 1)
  }

  doDeleteUser() {
    // Slot 1 is bit 0, so slots 1 and 3 give the mask 5 and the frame `05 05 00`, with the sum
    // `0A` behind it.
    return this.writeVendorData(Request.DELETE, slotMask(this.operation.deletedUserIndexArr), 0x00)
  }

  doRegisterUser() {
    return this.writeUserData(ScaleUuid.USER_CONTROL_POINT, Request.REGISTER, ...intToBytesLE(this.operation.userKey, 2))
  }

  /** Asks for the user's consent with his code. */
  doVisitUser() {
    // The slot must be known by now, from the operation or from a registration's answer. A code of
    // 9999 is 0x270F and goes out as `0F 27`.
    const { userIndex, userKey } = this.operation
    return this.writeUserData(ScaleUuid.USER_CONTROL_POINT, Request.CONSENT, userIndex!, ...intToBytesLE(userKey, 2))
  }

  /** Leads to the measurement, at once or when the consent is there. */
  abstract prepareUserAndMeasure(): Promise<unknown>

  async doSyncUserInfo() {
    // Nothing is written unless an update is asked for. A registration sets the flag itself.
    if (!this.operation.isUpdateUser)
      return
    await this.doSyncGender()
    await this.doSyncHeight()
    await this.doSyncBirthday()
    await this.doSyncAge()
    await this.doSyncAlgorithm()
  }

  doSyncGender() {
    return this.writeUserData(ScaleUuid.USER_GENDER, scaleSexOf(this.user))
  }

  doSyncHeight() {
    // 175 becomes `AF 00`. A missing height is sent as 0 rather than left out.
    return this.writeUserData(ScaleUuid.USER_HEIGHT, ...intToBytesLE(this.user.height ?? 0, 2))
  }

  doSyncBirthday() {
    const birthday = toDateValue(this.user.birthday ?? '')
    // Months count from 0 in a `Date`, hence the 1 added: 15 January 1994 becomes `CA 07 01 0F`.
    // Unlike the clock, the date is read in local time.
    return this.writeUserData(ScaleUuid.USER_BIRTHDAY, ...intToBytesLE(birthday.getFullYear(), 2), birthday.getMonth() + 1, birthday.getDate())
  }

  doSyncAge() {
    return this.writeUserData(ScaleUuid.USER_AGE, ageOf(this.user))
  }

  doSyncAlgorithm() {
    return this.writeUserData(ScaleUuid.USER_ALGORITHM, this.getDeviceMethod(), 0x00)
  }

  /** The algorithm that the scale is to use. */
  abstract getDeviceMethod(): number

  /** The scale measures once it has been asked what it can do. */
  async doReadScaleSupport() {
    const { deviceId } = this.bleDevice
    // The values read are not used here, but a failed read ends the method before the
    // measurement's notifications are enabled.
    await this.bleNative.readBleCharacteristicValue(deviceId, ScaleUuid.WEIGHT_SERVICE, ScaleUuid.WEIGHT_FEATURE)
    await delayMs(PAUSE)
    await this.bleNative.readBleCharacteristicValue(deviceId, ScaleUuid.BODY_COMPOSITION_SERVICE, ScaleUuid.BODY_COMPOSITION_FEATURE)
    await delayMs(PAUSE)
    await this.enableNotify(ScaleUuid.WEIGHT_MEASUREMENT, ScaleUuid.WEIGHT_SERVICE)
    await this.enableNotify(ScaleUuid.BODY_COMPOSITION_MEASUREMENT, ScaleUuid.BODY_COMPOSITION_SERVICE)
  }

  queryWifiConnectStatus(kind = 1) {
    return this.writeWifiData(0x76, 0x04, kind)
  }

  async handleWifiCmdData(packet: number[]): Promise<unknown> {
    return packet[0] === 0x77 ? this.emitEvent('onGetQueryWifiConnectStatusResult', packet[2]) : super.handleWifiCmdData(packet)
  }

  /** For callers that write right after they have enabled a notification. */
  delayWriteDataAfterNotify() {
    return delayMs(this.bleNative.name === 'FerloNativeHuaWeiHilink' ? 200 : 50)
  }

  /** Reads a whole body composition, and passes it on with its weight. */
  protected abstract buildBodyData(bytes: number[]): void

  protected get user() {
    return this.operation.user ?? {} as Partial<NonNullable<typeof this.operation.user>>
  }

  /** One step on the way to the measurement. A family may go on after a failure. */
  protected async step(work: Promise<unknown>) {
    // A failure skips the pause and is thrown on, which stops the steps after it.
    await work
    await delayMs(this.stepPause)
  }

  /** Only some scales are waited for. */
  protected async handleVisitUserSuccess(): Promise<unknown> {
    return undefined
  }

  protected async handleVendorAnswer([code, request]: number[]): Promise<unknown> {
    if (code !== ANSWER || request !== Request.DELETE)
      return
    this.emitEvent('onGetDeleteUserResult', { isSuccess: true })
    await this.registerOrVisit()
  }

  /**
   * Flags of 0xE0 set bits 5 to 7: steady, measuring fat and measuring the heart. A raw weight of
   * 1400 is 70. A packet without byte 12 still reports its flags but leaves out `weighing`, and
   * without byte 15 `isPregnant` is false, because shifting undefined gives 0.
   */
  protected handleWeightPacket(packet: number[]) {
    const flag = (bit: number) => bitOf(packet[0], bit)
    this.handleWeight({
      isStored: flag(4),
      isSteady: flag(5),
      isMeasuringFat: flag(6),
      isMeasuringHeart: flag(7),
      isPregnant: bitOf(packet[15], 0),
      slot: packet[10],
      ...reaches(packet, 12) && { weighing: { weight: roundTo(wordAt(packet, 1) * 0.05, 2), time: timeAt(packet, 3), bmi: wordAt(packet, 11) / 10 } },
    })
  }

  /** The first 39 bytes of a body composition, with its masses as `recordIndices` wants them. */
  protected readBody(bytes: number[]): Omit<ScaleIndices, 'bmi'> & { time: Date, resistance50: number, resistance500: number, heartRate: number } {
    const tenthsAt = (at: number) => wordAt(bytes, at) / 10
    // Rounding removes the binary remainder: 3 * 0.05 is 0.15000000000000002 in floating point.
    const massAt = (at: number) => roundTo(wordAt(bytes, at) * 0.05, 2)
    // Bytes up to 36 must be there, which `handleBodyPacket` checks. The two after them may be
    // missing and then count as 0.
    return {
      bodyfat: tenthsAt(2),
      time: timeAt(bytes, 4),
      bmr: tenthsAt(12),
      muscle: tenthsAt(14),
      muscleMass: massAt(16),
      lbm: massAt(18),
      water: tenthsAt(20),
      resistance50: wordAt(bytes, 22),
      resistance500: wordAt(bytes, 24),
      bone: wordAt(bytes, 26) * 0.5,
      visfat: bytes[28],
      subfat: tenthsAt(29),
      protein: tenthsAt(31),
      bodyAge: bytes[33],
      heartRate: bytes[34],
      score: tenthsAt(35),
      bodyShape: bytes[37] ?? 0,
      heartIndex: (bytes[38] ?? 0) / 10,
    }
  }

  protected writeVendorData(...cmdData: number[]) {
    return this.writeData({ cmdData, serviceId: this.vendorChannel.serviceId, characteristicId: this.vendorChannel.writeId })
  }

  /**
   * The outcome is emitted before a failure is thrown, so the listener hears of it either way. The
   * answer `20 01 01 03` gives the new user slot 3.
   */
  private async handleUserAnswer([code, request, result, slot]: number[]) {
    const isSuccess = result === 1
    if (code === ANSWER && request === Request.REGISTER) {
      this.emitEvent('onGetRegisterUserResult', isSuccess ? { isSuccess, userIndex: slot } : { isSuccess })
      if (!isSuccess)
        throw new ScaleSdkError('REGISTER_USER_FAILED')
      // Has to precede the next call: a visit needs the slot, and the flag lets `doSyncUserInfo`
      // write the new user's data.
      Object.assign(this.operation, { userIndex: slot, isUpdateUser: true })
      await this.prepareUserAndMeasure()
    }
    if (code === ANSWER && request === Request.CONSENT) {
      this.emitEvent('onGetVisitUserResult', { isSuccess })
      if (!isSuccess)
        throw new ScaleSdkError('VISIT_USER_FAILED')
      await this.handleVisitUserSuccess()
    }
  }

  private handleBodyPacket(packet: number[]) {
    const [last] = this.bodyByteDataArr.slice(-1)
    // Nothing numbers the packets. Only empty ones may be alike.
    if (packet.some(byte => byte) && deepEqualRecords(packet, last))
      return this.log('收到重复的体成分数据包')
    this.bodyByteDataArr.push(packet)
    if (this.bodyByteDataArr.length < this.bodyPacketCount)
      return
    const bytes = this.bodyByteDataArr.flat()
    if (bytes.length < BODY_SIZE) {
      // Drops the oldest packet and keeps the rest. With two packets expected, 16 and 20 bytes
      // make 36, one too few; the 16 go, and the 20 make 37 with the next 17.
      this.bodyByteDataArr.shift()
      return
    }
    // Emptied first, so that the next composition starts afresh even if `buildBodyData` throws.
    this.bodyByteDataArr = []
    this.buildBodyData(bytes)
  }

  private registerOrVisit() {
    return this.operation.isRegisterUser ? this.doRegisterUser() : this.prepareUserAndMeasure()
  }

  private writeUserData(characteristicId: string, ...bytes: number[]) {
    return this.writePlain(ScaleUuid.USER_DATA_SERVICE, characteristicId, ...bytes)
  }

  /** The standard services want no checksum. */
  private writePlain(serviceId: string, characteristicId: string, ...cmdData: number[]) {
    return this.writeData({ cmdData, serviceId, characteristicId, needSum: false })
  }
}
