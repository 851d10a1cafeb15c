import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleIndices } from '../business/records'
import type { ScaleErrorCode } from '../vocabulary/errors'
import { decodeScaledWeight, intToBytesBE, intToBytesLE, word16 } from '../vocabulary/bytes'
import { ScaleUserOperation } from '../vocabulary/codes'
import { ScaleSdkError } from '../vocabulary/errors'
import { roundTo } from '../vocabulary/numbers'
import { ageOf, scaleSexOf } from '../vocabulary/person'
import { fullUuid } from '../vocabulary/uuids'
import { bitOf, readFeatures, unitCodeOf } from './deviceInfo'
import { makeCommand, makeTypedCommand, reaches, slotMask } from './frames'
import { ScaleProtocol } from './ScaleProtocol'

const { REGISTER, VISIT_OR_UPDATE, DELETE_WITH_KEY, DELETE_ALL, DIRECT_ACCESS } = ScaleUserOperation

/** The slot of whoever has none, and the code that opens it on every scale. */
const VISITOR = 254
const VISITOR_KEY = 0xFFEE

/** In ms. A steady weight that comes sooner was taken without an impedance. */
const IMPEDANCE_TIME = 4000

const FAILURES: Record<number, ScaleErrorCode> = {
  [REGISTER]: 'REGISTER_USER_FAILED',
  [VISIT_OR_UPDATE]: 'VISIT_USER_FAILED',
  [DELETE_WITH_KEY]: 'DELETE_USER_FAILED',
  [DELETE_ALL]: 'DELETE_USER_FAILED',
}

/** The scale's clock starts in the phone's own time zone. */
export const startOfClock = () => new Date(2000, 0, 1).getTime()

/**
 * A scale that keeps its users in numbered slots, and works out their indices by itself. It leads the dialogue: it
 * describes itself, is told unit, time and user, and then weighs. A weighing ends with two packets of indices.
 */
export abstract class UserSlotScale extends ScaleProtocol {
  UUID_IBT_SERVICE = fullUuid('FFF0')
  UUID_IBT_READ = fullUuid('FFF1')
  UUID_IBT_WRITE = fullUuid('FFF2')

  abstract scaleType: number
  /** A user's slot can be opened without his code. */
  protected readonly offersDirectAccess: boolean = false
  userOperation = VISIT_OR_UPDATE
  weightScale = 100
  weightLbScale = 10
  isSupportHeartRate = false
  /** Unless it is 0, masses arrive as percentages of the weight. */
  targetType = 0
  /** In ms. */
  lastWeightTime = 0
  /** Of the weighing that is arriving: what holds the weight, then the packets of indices. */
  protected parts: number[][] = [[], [], []]

  async prepare() {
    this.instanceScaleBiz()
    if (!this.operation.userIndex && !this.operation.isRegisterUser) {
      Object.assign(this.operation, { userIndex: VISITOR, userKey: VISITOR_KEY, isUpdateUser: true })
      this.userOperation = VISIT_OR_UPDATE
    }
    await this.findAllCharacteristics()
    await this.prepareNotify()
  }

  /** From here on the scale talks. */
  async prepareNotify() {
    await this.enableNotify(this.characteristicReadId)
  }

  /** What all of these scales send; a family handles the rest, such as its weights. */
  async decode({ data }: CharacteristicValue): Promise<unknown> {
    switch (data[0]) {
      case 0x12:
        return reaches(data, 11) && this.handleInfo(data)
      case 0x14:
        return reaches(data, 3) && this.handleTargetType(data[3])
      case 0x21:
        return this.handleTimeResult(data[3])
      case 0xA1:
        return reaches(data, 4) && this.handleUserResult(data)
      case 0x15:
        this.parts[1] = data
        return
      case 0x16:
        this.parts[2] = data
        await this.writeTyped(0x1F, 0x10)
        return this.dispatchSteadyData()
    }
  }

  /** Makes a reading of the three parts, if they are whole, and passes it on. */
  abstract dispatchSteadyData(): Promise<unknown>

  doSyncTime() {
    this.log('同步时间')
    return this.writeTyped(0x20, ...intToBytesLE(Math.floor((Date.now() - startOfClock()) / 1000), 4))
  }

  prepareUser() {
    this.doOperateUserInfo(this.chooseUserOperation())
  }

  doOperateUserInfo(operation: ScaleUserOperation) {
    this.setUserOperation(operation)
    this.unawaited(this.doSyncUserInfo())
  }

  setUserOperation(operation: ScaleUserOperation) {
    this.userOperation = operation
  }

  doSyncUserInfo() {
    const user = [this.getUserGender(), this.getUserAge(), ...this.getUserHeight(), this.getDeviceMethod()]
    return this.writeData({ cmdData: makeCommand(0xA0, this.userOperation, this.getUserIndex(), ...this.getUserKey(), ...user, 1) })
  }

  getUserAge() {
    return ageOf(this.operation.user ?? {})
  }

  getUserIndex() {
    const { userIndex = 0, deletedUserIndexArr } = this.operation
    if (this.userOperation === REGISTER)
      return 0
    return this.userOperation === DELETE_ALL ? slotMask(deletedUserIndexArr) : userIndex & 0xFF
  }

  getUserKey() {
    return intToBytesBE(this.operation.userKey, 2)
  }

  getUserGender() {
    return scaleSexOf(this.operation.user ?? {})
  }

  /** In mm. */
  getUserHeight() {
    return intToBytesBE((this.operation.user?.height ?? 0) * 10, 2)
  }

  /** The algorithm that the scale is to use. */
  abstract getDeviceMethod(): number

  getHistoryRecords() {
    this.log('通知设备准备下发存储数据')
    const slot = this.operation.userIndex!
    const mask = slot === VISITOR ? 0 : 1 << slot
    return this.writeTyped(0x22, mask >> 8 & 0xFF, (mask & 0xFF) + 1)
  }

  protected get isVisitor() {
    return this.operation.userIndex === VISITOR
  }

  /** Deleting comes first, since it may free the slot that is then registered. */
  protected chooseUserOperation() {
    const { userDirectAccess, deletedUserIndexArr, isRegisterUser } = this.operation
    if (userDirectAccess && this.offersDirectAccess)
      return DIRECT_ACCESS
    if (deletedUserIndexArr?.length) {
      this.log('待删除用户列表不为空，需要先删除用户')
      return DELETE_ALL
    }
    return this.registerOrVisit(isRegisterUser)
  }

  protected async handleInfo(packet: number[]) {
    const { weightScale, ...features } = readFeatures(packet[10])
    this.weightScale = weightScale
    this.weightLbScale = bitOf(packet[16], 1) ? 10 : 20
    this.lastWeightTime = 0
    this.isSupportHeartRate = features.isSupportHeartRate
    this.emitEvent('onGetDeviceInfo', {
      deviceId: this.bleDevice.deviceId,
      info: { ...features, isSupportLb: true, isSupportStLb: false, fwVersion: packet[9], bleVersion: packet[11], weightScale, weightLbScale: this.weightLbScale },
    })
    await this.writeTyped(0x13, unitCodeOf(this.operation.unit, features), 0x10, 0, 0, 0)
  }

  /** The indices of a weighing or a stored record. Nothing when a packet lacks some of them. */
  protected readIndices(first: number[], second: number[], weight: number): Omit<ScaleIndices, 'bodyfat'> | undefined {
    if (!reaches(first, 14) || !reaches(second, 14))
      return undefined
    const tenths = (packet: number[], at: number) => word16(packet[at], packet[at + 1]) / 10
    const mass = (packet: number[], at: number) => this.targetType ? roundTo(tenths(packet, at) * weight / 100, 1) : tenths(packet, at) / 10
    return {
      bmi: tenths(first, 3),
      water: tenths(first, 5),
      muscleMass: mass(first, 7),
      visfat: first[9],
      bodyAge: first[10],
      bmr: word16(first[11], first[12]),
      protein: tenths(first, 13),
      heartIndex: second[3] / 10,
      bone: mass(second, 4),
      lbm: roundTo(mass(second, 6), 1),
      subfat: tenths(second, 8),
      muscle: tenths(second, 10),
      score: tenths(second, 12),
      bodyShape: second[14],
    }
  }

  protected handleSettlingWeight(weight: number) {
    this.log('收到不稳数据', weight)
    this.lastWeightTime = weight ? Date.now() : 0
    this.emitEvent('onGetUnsteadyWeight', { weight })
  }

  protected get hasResistance(): 0 | 1 {
    return Date.now() - this.lastWeightTime > IMPEDANCE_TIME ? 1 : 0
  }

  protected weightAt(packet: number[], at: number) {
    return decodeScaledWeight(packet[at], packet[at + 1], this.weightScale)
  }

  protected takeParts() {
    const parts = this.parts
    this.parts = [[], [], []]
    return parts
  }

  protected writeTyped(code: number, ...payload: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(code, this.scaleType, ...payload) })
  }

  private registerOrVisit(isRegistering = false) {
    if (isRegistering)
      this.log('需要注册用户')
    return isRegistering ? REGISTER : VISIT_OR_UPDATE
  }

  private handleTargetType(targetType: number) {
    this.targetType = targetType
    this.unawaited(this.doSyncTime())
  }

  private handleTimeResult(result: number) {
    this.log('同步时间结果', result)
    this.emitEvent('onSyncTimeResult', result === 1)
    if (result === 1)
      this.prepareUser()
  }

  private handleUserResult([, , operation, slot, result]: number[]) {
    if (result !== 1) {
      this.emitEvent('onGetRegisterUserResult', { isSuccess: false })
      throw new ScaleSdkError(FAILURES[operation] ?? 'UNKNOW_ERROR')
    }
    switch (operation === DIRECT_ACCESS && this.offersDirectAccess ? VISIT_OR_UPDATE : operation) {
      case REGISTER:
        this.log('注册用户成功', slot)
        this.operation.userIndex = slot
        this.emitEvent('onGetRegisterUserResult', { isSuccess: true, userIndex: slot })
        return this.doOperateUserInfo(VISIT_OR_UPDATE)
      case DELETE_WITH_KEY:
      case DELETE_ALL:
        this.log('删除用户成功')
        return this.doOperateUserInfo(this.registerOrVisit(this.operation.isRegisterUser))
      case VISIT_OR_UPDATE:
        this.log('访问用户成功')
        return this.unawaited(this.getHistoryRecords())
      default:
        throw new ScaleSdkError('UNKNOW_ERROR')
    }
  }
}
