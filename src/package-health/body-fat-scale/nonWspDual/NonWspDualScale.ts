/*
 * Leads a dual-mode scale through its set-up and turns its packets into events and indices.
 * prepare writes the time, and from then on decode picks the next step by the first byte of each
 * packet: unit, then user deletion, registration and visit, or the network set-up instead. The
 * chosen user operation and the slot live in fields that the payload builders read, so they must
 * be set before a command is built. A weighing comes as a weight packet followed by two body
 * parts, of which the first is held until the second arrives.
 */
import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleErrorCode } from '../vocabulary/errors'
import { deviceMethodOf } from '../business/algorithmParams'
import { bitOf } from '../protocol/deviceInfo'
import { makeCommand, reaches, slotMask } from '../protocol/frames'
import { bytesOfTime, RecordingScale, timeAt, wordAt } from '../protocol/RecordingScale'
import { intToBytesLE } from '../vocabulary/bytes'
import { ScaleUserOperation, ScaleUserResultKey } from '../vocabulary/codes'
import { ScaleSdkError } from '../vocabulary/errors'
import { roundTo } from '../vocabulary/numbers'
import { ageOf, scaleSexOf } from '../vocabulary/person'
import { fullUuid } from '../vocabulary/uuids'
import { nonWspDualModeScaleRule } from './rule'

const { REGISTER, VISIT_OR_UPDATE, DELETE_ALL } = ScaleUserOperation

/**
 * Pounds and stones share a code. A unit that isn't listed is sent as 0.
 */
const UNIT_CODES: Record<string, number> = { kg: 1, lb: 2, st: 2, jin: 4 }

/** The last byte that is read of each part of a body composition. */
const PART_ENDS = [18, 17]

/** The dual-mode scale that talks over the vendor's own service only. Each of its answers leads to the next step. */
export class NonWspDualScale extends RecordingScale {
  static bleProfile = nonWspDualModeScaleRule

  logContextId = 'NonWspDualScale'
  UUID_IBT_SERVICE = fullUuid('FFA0')
  UUID_IBT_WRITE = fullUuid('FFA1')
  UUID_IBT_READ = fullUuid('FFA2')
  UUID_WIFI_WRITE = fullUuid('FFA3')
  UUID_WIFI_READ = fullUuid('FFA4')
  userOperation = VISIT_OR_UPDATE
  /**
   * Must stay below the UUID fields: initialisers run in order, and the ids would still be
   * undefined further up.
   */
  protected readonly wifiChannel = { serviceId: this.serviceId, writeId: this.UUID_WIFI_WRITE, notifyId: this.UUID_WIFI_READ, acknowledgesNumber: false, usesVendorConfiguration: true }

  async prepare() {
    this.instanceScaleBiz()
    await this.findAllCharacteristics(100)
    // Comes before the time is written, because the answer to that arrives as a notification and
    // starts the chain.
    await this.enableNotify(this.characteristicReadId)
    await this.doSyncTime()
  }

  async decode({ data }: CharacteristicValue): Promise<unknown> {
    // For the time and the unit, a result of 0, or none, stops the chain without an error.
    const [code, , result] = data
    switch (code) {
      case 0xA1:
        return result && (this.operation.action === 'set_wifi' ? this.doNotifyWifi() : this.doSyncUnit())
      case 0xA7:
        return result && this.prepareUser()
      case 0xA3:
        return this.handleUserAnswer(data)
      case 0xA4:
        return this.handleWeightPacket(data)
      case 0xA5:
        return this.handleBodyPacket(data)
      default:
        return this.handleWifiCmdData(data)
    }
  }

  doSyncTime() {
    return this.writeData({ cmdData: makeCommand(0xA0, ...bytesOfTime(new Date())) })
  }

  doSyncUnit() {
    return this.writeData({ cmdData: makeCommand(0xA6, 0x00, UNIT_CODES[this.operation.unit] ?? 0) })
  }

  /** Deleting comes first, since it may free the slot that is then registered. */
  prepareUser() {
    return this.operation.deletedUserIndexArr?.length ? this.doOperateUserInfo(DELETE_ALL) : this.registerOrVisit()
  }

  doOperateUserInfo(operation: ScaleUserOperation) {
    // Set first, since both the command and its slot byte depend on it.
    this.setUserOperation(operation)
    return this.doSyncUserInfo()
  }

  setUserOperation(operation: ScaleUserOperation) {
    this.userOperation = operation
  }

  doSyncUserInfo() {
    const user = [this.getUserGender(), ...this.getUserHeight(), this.getUserAge(), this.getDeviceMethod()]
    return this.writeData({ cmdData: makeCommand(0xA2, this.userOperation, this.getUserIndex(), ...this.getUserKey(), ...user) })
  }

  /** A deletion names all of its slots at once. */
  getUserIndex() {
    // A registration sends 0, as the scale names the new slot in its answer. A deletion sends a
    // mask, a visit the slot itself.
    const { userIndex = 0, deletedUserIndexArr } = this.operation
    if (this.userOperation === REGISTER)
      return 0
    return this.userOperation === DELETE_ALL ? slotMask(deletedUserIndexArr) : userIndex
  }

  getUserKey() {
    return intToBytesLE(this.operation.userKey, 2)
  }

  getUserGender() {
    return scaleSexOf(this.operation.user ?? {})
  }

  getUserAge() {
    return ageOf(this.operation.user ?? {})
  }

  /** In mm. */
  getUserHeight() {
    // 175 becomes 1750, sent low byte first as 0xD6, 0x06. A missing height is sent as 0.
    return intToBytesLE((this.operation.user?.height ?? 0) * 10, 2)
  }

  getDeviceMethod() {
    return deviceMethodOf(this.scaleBizImp.sdkObj.method, this.operation.user?.isSport)
  }

  /**
   * Offsets count from the start of the packet, header included. The bytes 0xF0, 0x00 at 7 give
   * 240, so a BMI of 24; 0xE8, 0x03 at 14 give 1000 and a muscle mass of 50. The caller must have
   * checked both lengths.
   */
  protected buildBodyData(first: number[], second: number[]) {
    const tenthsAt = (part: number[], at: number) => wordAt(part, at) / 10
    const massAt = (part: number[], at: number) => roundTo(wordAt(part, at) * 0.05, 2)
    const indices = {
      bmi: tenthsAt(first, 7),
      bodyfat: tenthsAt(first, 9),
      water: tenthsAt(first, 11),
      muscle: tenthsAt(first, 13),
      bmr: tenthsAt(first, 15),
      bone: wordAt(first, 17) * 0.5,
      heartRate: second[3],
      heartIndex: second[4] / 10,
      visfat: second[5],
      bodyAge: second[6],
      bodyShape: second[7],
      subfat: tenthsAt(second, 8),
      protein: tenthsAt(second, 10),
      score: tenthsAt(second, 12),
      muscleMass: massAt(second, 14),
      lbm: massAt(second, 16),
    }
    this.recordIndices(indices, { resistance50: wordAt(first, 3), resistance500: wordAt(first, 5) })
  }

  private registerOrVisit() {
    return this.doOperateUserInfo(this.operation.isRegisterUser ? REGISTER : VISIT_OR_UPDATE)
  }

  private handleUserAnswer([, , operation, result, slot]: number[]) {
    switch (`${operation}-${result}`) {
      case ScaleUserResultKey.REGISTER_SUCCESS:
        // Stored before the visit that follows, which sends this slot.
        this.operation.userIndex = slot
        this.emitEvent('onGetRegisterUserResult', { isSuccess: true, userIndex: slot })
        return this.doOperateUserInfo(VISIT_OR_UPDATE)
      case ScaleUserResultKey.DELETE_WITH_KEY_SUCCESS:
      case ScaleUserResultKey.DELETE_ALL_SUCCESS:
        this.emitEvent('onGetDeleteUserResult', { isSuccess: true })
        return this.registerOrVisit()
      case ScaleUserResultKey.VISIT_SUCCESS:
        return this.emitEvent('onGetVisitUserResult', { isSuccess: true })
      case ScaleUserResultKey.REGISTER_FAIL:
        return this.refuse('onGetRegisterUserResult', 'REGISTER_USER_FAILED')
      case ScaleUserResultKey.VISIT_FAIL:
        return this.refuse('onGetVisitUserResult', 'VISIT_USER_FAILED')
      case ScaleUserResultKey.DELETE_WITH_KEY_FAIL:
      case ScaleUserResultKey.DELETE_ALL_FAIL:
        return this.refuse('onGetDeleteUserResult', 'DELETE_USER_FAILED')
      default:
        throw new ScaleSdkError('UNKNOW_ERROR')
    }
  }

  /**
   * The event goes out before the throw, which makes decode reject and ends the chain.
   */
  private refuse(event: 'onGetRegisterUserResult' | 'onGetVisitUserResult' | 'onGetDeleteUserResult', code: ScaleErrorCode): never {
    this.emitEvent(event, { isSuccess: false })
    throw new ScaleSdkError(code)
  }

  private handleWeightPacket(packet: number[]) {
    const flag = (bit: number) => bitOf(packet[2], bit)
    // Byte 12 is the high byte of the weight. A shorter packet still passes its flags on, with no
    // weighing. 0x78, 0x05 give 1400 and so 70.
    const weighing = reaches(packet, 12) ? { weight: roundTo(wordAt(packet, 11) * 0.05, 2), time: timeAt(packet, 4) } : undefined
    this.handleWeight({ isMeasuringFat: flag(0), isMeasuringHeart: flag(1), isStored: flag(2), isSteady: flag(3), isPregnant: flag(4), slot: packet[3], weighing })
  }

  private handleBodyPacket(packet: number[]) {
    const [first] = this.bodyByteDataArr
    const number = packet[2]
    const isWhole = reaches(packet, PART_ENDS[number - 1])
    // Only a whole first part is held. Anything else clears it, so a second part can't be counted
    // twice or joined to an older first part.
    this.bodyByteDataArr = isWhole && number === 1 ? [packet] : []
    // partialScaleData is needed as well: parts that follow no usable weight give no result.
    if (isWhole && number === 2 && first && this.partialScaleData)
      this.buildBodyData(first, packet)
    else if (number !== 1)
      this.log('体成分数据不完整', number)
  }
}
