import type { ScaleIndices } from '../business/records'
import { intToBytesLE, word16 } from '../vocabulary/bytes'
import { toDateValue } from '../vocabulary/dates'
import { ScaleSdkError } from '../vocabulary/errors'
import { roundTo } from '../vocabulary/numbers'
import { ageOf, scaleSexOf } from '../vocabulary/person'
import { delayMs } from '../vocabulary/platformCall'
import { ScaleUuid } from '../vocabulary/uuids'
import { bitOf } from './deviceInfo'
import { DualModeScale } from './DualModeScale'

/** The slot of whoever has none, and the code that opens it on every scale. */
const VISITOR = 170
const VISITOR_KEY = 9999
const NO_USER = 255

const ANSWER = 0x20
const Request = { REGISTER: 1, CONSENT: 2 }

const UNIT_CODES: Record<string, number> = { lb: 2, st: 2, jin: 4 }

/** The scale's pauses, in ms. */
const PAUSE = 200

/** Two bytes, the low one first. */
const wordAt = (bytes: number[], at: number) => word16(bytes[at + 1], bytes[at])

/** The year takes two bytes, all else one. */
const timeAt = (bytes: number[], at: number) => new Date(Date.UTC(wordAt(bytes, at), bytes[at + 2] - 1, ...bytes.slice(at + 3, at + 7) as [number, number, number, number]))

/**
 * A dual-mode scale on the standard Bluetooth services for time, user, weight and body composition, with commands of the
 * vendor's beside them. It is told time, unit and user before it measures, and works out the indices by itself.
 */
export abstract class StandardServiceScale extends DualModeScale {
  /** Takes the vendor's commands, and answers them. */
  protected abstract readonly vendorChannel: { serviceId: string, writeId: string, notifyId: string }
  /** A body composition arrives in so many packets. */
  protected abstract readonly bodyPacketCount: number
  protected readonly discoveryPause: number = 0
  /** Whether the listener hears of a measurement's progress beside its start. */
  protected readonly tellsProgress: boolean = false

  bodyByteDataArr: number[][] = []
  /** From the last steady weight. */
  partialScaleData?: { weight: number, bmi: number, time: Date }
  /** From the last weight packet. */
  isStoreData = false
  userIndex = NO_USER
  userFlag = false

  async prepare() {
    this.instanceScaleBiz()
    if (!this.operation.userIndex && !this.operation.isRegisterUser)
      Object.assign(this.operation, { userIndex: VISITOR, userKey: VISITOR_KEY, isUpdateUser: true })
    await this.findAllCharacteristics(this.discoveryPause)
    await this.enableNotify(ScaleUuid.CURRENT_TIME, ScaleUuid.CURRENT_TIME_SERVICE)
    await this.step(this.doSyncTimeCmd())
    if (this.operation.action === 'set_wifi') {
      await delayMs(PAUSE)
      await this.doNotifyWifi()
    }
    else {
      await this.doPrepareMeasureWeight()
    }
  }

  async doPrepareMeasureWeight() {
    await this.step(this.enableNotify(this.vendorChannel.notifyId, this.vendorChannel.serviceId))
    await this.step(this.doSyncUnit())
    await this.step(this.enableNotify(ScaleUuid.USER_CONTROL_POINT, ScaleUuid.USER_DATA_SERVICE))
    const { deletedUserIndexArr, isRegisterUser } = this.operation
    await (deletedUserIndexArr?.length ? this.doDeleteUser() : this.registerOrVisit(isRegisterUser))
  }

  /** In UTC. The week begins with Monday, as 1. */
  doSyncTimeCmd() {
    this.currentCmdNo = 0
    const now = new Date()
    const date = [...intToBytesLE(now.getUTCFullYear(), 2), now.getUTCMonth() + 1, now.getUTCDate()]
    const time = [now.getUTCHours(), now.getUTCMinutes(), now.getUTCSeconds()]
    return this.writePlain(ScaleUuid.CURRENT_TIME_SERVICE, ScaleUuid.CURRENT_TIME, ...date, ...time, now.getUTCDay() || 7, 0, 0)
  }

  doSyncUnit() {
    return this.writeVendorData(0x03, 0x00, UNIT_CODES[this.operation.unit] ?? 1)
  }

  doDeleteUser() {
    const mask = this.operation.deletedUserIndexArr!.reduce((mask, slot) => mask | 1 << slot - 1, 0)
    return this.writeVendorData(0x05, mask, 0x00)
  }

  doRegisterUser() {
    return this.writeUserData(ScaleUuid.USER_CONTROL_POINT, Request.REGISTER, ...intToBytesLE(this.operation.userKey, 2))
  }

  /** Asks for the user's consent with his code. */
  doVisitUser() {
    const { userIndex = VISITOR, userKey } = this.operation
    return this.writeUserData(ScaleUuid.USER_CONTROL_POINT, Request.CONSENT, userIndex, ...intToBytesLE(userKey, 2))
  }

  /** Leads to the measurement, at once or when the consent is there. */
  abstract prepareUserAndMeasure(): Promise<unknown>

  async doSyncUserInfo() {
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
    return this.writeUserData(ScaleUuid.USER_HEIGHT, ...intToBytesLE(this.user.height ?? 0, 2))
  }

  doSyncBirthday() {
    const birthday = toDateValue(this.user.birthday ?? '')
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

  protected get user() {
    return this.operation.user ?? {} as Partial<NonNullable<typeof this.operation.user>>
  }

  /** One step on the way to the measurement. A family may go on after a failure, or pause. */
  protected async step(work: Promise<unknown>) {
    await work
  }

  /** From the user control point. */
  protected async handleUserAnswer([code, request, result, slot]: number[]) {
    const isSuccess = result === 1
    if (code === ANSWER && request === Request.REGISTER) {
      this.emitEvent('onGetRegisterUserResult', isSuccess ? { isSuccess, userIndex: slot } : { isSuccess })
      if (!isSuccess)
        throw new ScaleSdkError('REGISTER_USER_FAILED')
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

  /** Only some scales are waited for. */
  protected async handleVisitUserSuccess(): Promise<unknown> {
    return undefined
  }

  protected async handleDeleted() {
    this.emitEvent('onGetDeleteUserResult', { isSuccess: true })
    await this.registerOrVisit(this.operation.isRegisterUser)
  }

  protected handleWeight(packet: number[]) {
    const [flags] = packet
    this.bodyByteDataArr = []
    this.isStoreData = bitOf(flags, 4)
    this.userIndex = packet[10]
    this.userFlag = this.userIndex !== NO_USER
    if (bitOf(flags, 6))
      this.tellStart('onStartMeasureFat', 'onMeasuringFat')
    else if (bitOf(flags, 7))
      this.tellStart('onStartMeasureHeart', 'onMeasuringHeart')
    if (packet.length < 13)
      return
    const weight = roundTo(wordAt(packet, 1) * 0.05, 2)
    if (bitOf(flags, 5))
      this.partialScaleData = { weight, bmi: wordAt(packet, 11) / 10, time: timeAt(packet, 3) }
    else
      this.emitEvent('onGetUnsteadyWeight', { weight })
  }

  /** All bytes of a body composition, once its last packet is there. */
  protected collectBody(packet: number[]) {
    this.bodyByteDataArr.push(packet)
    if (this.bodyByteDataArr.length < this.bodyPacketCount)
      return undefined
    const bytes = this.bodyByteDataArr.flat()
    if (bytes.length < 37) {
      this.bodyByteDataArr.shift()
      return undefined
    }
    this.bodyByteDataArr = []
    return bytes
  }

  /** Of the first 39 bytes. A bone comes times 10, and the metabolic rate divided by 10, as `prepareWspMeasureData` wants them. */
  protected readBody(bytes: number[]): Omit<ScaleIndices, 'bmi'> & { time: Date, resistance50: number, resistance500: number, heartRate: number } {
    const tenthsAt = (at: number) => wordAt(bytes, at) / 10
    const massAt = (at: number) => roundTo(wordAt(bytes, at) * 0.05, 2)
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

  private registerOrVisit(isRegistering?: boolean) {
    return isRegistering ? this.doRegisterUser() : this.prepareUserAndMeasure()
  }

  private tellStart(start: 'onStartMeasureFat' | 'onStartMeasureHeart', progress: 'onMeasuringFat' | 'onMeasuringHeart') {
    this.emitEvent(start)
    if (this.tellsProgress)
      this.emitEvent(progress)
  }

  private writeUserData(characteristicId: string, ...bytes: number[]) {
    return this.writePlain(ScaleUuid.USER_DATA_SERVICE, characteristicId, ...bytes)
  }

  /** The standard services want no checksum. */
  private writePlain(serviceId: string, characteristicId: string, ...cmdData: number[]) {
    return this.writeData({ cmdData, serviceId, characteristicId, needSum: false })
  }
}
