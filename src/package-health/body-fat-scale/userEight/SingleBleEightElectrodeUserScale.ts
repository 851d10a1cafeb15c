import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleMeasure, SegmentImpedances } from '../business/records'
import { reaches } from '../protocol/frames'
import { readSegments, WRITTEN_SEGMENTS } from '../protocol/segments'
import { UserSlotScale } from '../protocol/UserSlotScale'
import { decodeTenths, intToBytesBE, resistanceDecoder, restoreResistanceByte } from '../vocabulary/bytes'
import { delayMs } from '../vocabulary/platformCall'
import { singleBleUserEightScaleRule } from './rule'

/** The scale's algorithm for eight electrodes. */
const METHOD = 7
const BEFORE_WRITE = 200

const INFO = 0x12
const State = { SETTLING: 0, MEASURING_FAT: 1 }
/** In the high half of the byte that numbers a steady packet. */
const STEADY = 3

/** Two bytes that count so many parts of a unit. What is left over is dropped. */
const partsOf = (value = 0, parts: number) => intToBytesBE(Number((value * parts).toFixed(6)), 2)

/** The scale with eight electrodes that knows its users. It works out the indices by itself, and shows visitors the cloud's. */
export class SingleBleEightElectrodeUserScale extends UserSlotScale {
  static bleProfile = singleBleUserEightScaleRule

  logContextId = 'SingleBleEightElectrodeUserScale'
  scaleType = 0x51
  /** Of the last packet that was handled. */
  lastCmd?: number
  /** What is left to write of the impedances. */
  writeResistanceCmds: number[][] = []
  writeWeightCmd: number[] = []
  protected readonly offersDirectAccess = true
  /** They hold the weight and the impedances. */
  private steadyPackets: number[][] = []

  async decode(value: CharacteristicValue): Promise<unknown> {
    const { data } = value
    try {
      switch (data[0]) {
        case 0x10:
          return reaches(data, 6) && this.handleWeight(data)
        case 0xA3:
          return reaches(data, 2) && this.handleWeightWritten(data[2])
        case 0xA5:
          return reaches(data, 2) && this.continueImpedances(data[2])
        default:
          return await super.decode(value)
      }
    }
    finally {
      // A description that was cut short counts for nothing, so that its repetition is answered.
      if (data[0] !== INFO || reaches(data, 11))
        this.lastCmd = data[0]
    }
  }

  async dispatchSteadyData() {
    const [, ...indexPackets] = this.takeParts()
    const [first, second, third] = this.steadyPackets
    this.steadyPackets = []
    if (!reaches(first, 13) || !reaches(second, 18) || !reaches(third, 16))
      return
    const weight = this.weightAt(first, 5)
    const indices = this.readIndices(indexPackets[0], indexPackets[1], weight)
    if (!indices)
      return

    const impedance = resistanceDecoder(this.bleDevice.resistanceEncrypt === 1)
    const ohmsAt = (packet: number[], ...places: number[]) => places.map(at => Math.round(impedance(packet[at], packet[at + 1]) / 10))
    // The number of the third packet stands between its first two.
    const segments = readSegments([...ohmsAt(second, 11, 13, 15, 17), ...ohmsAt(third, 2, 5, 7, 9, 11, 13)])
    const reading = {
      user: this.operation.user,
      device: this.bleDevice,
      time: new Date(),
      weight,
      bodyfat: decodeTenths(third[15], third[16]),
      ...indices,
      ...segments,
      resistance50: segments.resistance20_left_leg + segments.resistance20_right_leg,
      resistance500: segments.resistance100_left_leg + segments.resistance100_right_leg,
      userFlag: this.isVisitor,
    }
    this.log('称重结束')
    this.emitEvent('onGetRawScaleData', {
      ...reading,
      hasResistance: this.hasResistance,
      ...this.isSupportHeartRate && { heartRate: first[13] },
      sdk: this.scaleBizImp.sdkObj,
    })
    const result = await this.scaleBizImp.fetchScaleData(reading)
    this.log('称重结束', result)
    if (this.isVisitor && result)
      this.unawaited(this.handleFit(result))
    return result
  }

  /** Shows the cloud's result on the scale. */
  handleFit({ bodyfat, bmi, muscle, water, muscleMass, bone, visfat = 0 }: ScaleMeasure) {
    const rates = [bodyfat, bmi, muscle, water].flatMap(value => partsOf(value, 10))
    const masses = [muscleMass, bone].flatMap(value => partsOf(value, 100))
    return this.writeTyped(0x1C, 0x10, ...rates, ...masses, visfat)
  }

  getDeviceMethod() {
    return this.operation.syncMethod || METHOD
  }

  _encryptWriteResistances(bytes: number[]) {
    if (!this.bleDevice.isSupportImpedanceEncryption)
      return bytes
    this.log('设备支持阻抗加密')
    return bytes.map(restoreResistanceByte)
  }

  /** Into a user's slot, in two packets. `onWriteResistanceResult` tells how it went. */
  writeResistance({ user_index, ...values }: Partial<SegmentImpedances> & { user_index: number }) {
    const packetOf = (number: number, names: typeof WRITTEN_SEGMENTS) => [user_index, number, ...this._encryptWriteResistances(names.flatMap(name => partsOf(values[name], 10)))]
    this.writeResistanceCmds = [packetOf(0x21, WRITTEN_SEGMENTS.slice(0, 5)), packetOf(0x22, WRITTEN_SEGMENTS.slice(5))]
    return this._writeResistanceCmdsToDevice()
  }

  async _writeResistanceCmdsToDevice() {
    const [cmd] = this.writeResistanceCmds
    if (!cmd)
      return
    await delayMs(BEFORE_WRITE)
    await this.writeCmd({ header: 0xA4, cmd })
  }

  /** Into a user's slot. `onWriteWeightResult` tells how it went. */
  async writeWeight({ weight, user_index }: { weight?: number, user_index: number }) {
    if (!weight)
      return
    this.writeWeightCmd = [user_index, ...partsOf(weight, 100)]
    await delayMs(BEFORE_WRITE)
    await this.writeCmd({ header: 0xA2, cmd: this.writeWeightCmd })
  }

  /** This scale stays lit by itself. */
  async notifyDeviceDelayOffScreen() {}

  /** The answer still bears the type that was known before. */
  protected async handleInfo(packet: number[]) {
    if (this.lastCmd === INFO)
      return this.log('收到重复的0x12命令数据，舍弃')
    const answered = super.handleInfo(packet)
    this.scaleType = packet[2]
    await answered
  }

  private handleWeight(packet: number[]) {
    const [, , , state, numbering] = packet
    const isSteady = numbering >> 4 === STEADY
    const number = numbering & 0xF
    // The last steady packet has half an impedance where the others have their state.
    if (!(isSteady && number === 3))
      this.handleLiveWeight(state, this.weightAt(packet, 5))
    if (isSteady)
      this.takeSteadyPacket(number, packet)
  }

  private handleLiveWeight(state: number, weight: number) {
    if (state === State.MEASURING_FAT)
      this.emitEvent('onStartMeasureFat')
    if (Object.values(State).includes(state))
      this.handleSettlingWeight(weight)
  }

  /** A weighing that lacks a packet comes to nothing, rather than to be filled up from the next one. */
  private takeSteadyPacket(number: number, packet: number[]) {
    if (number === 1) {
      this.takeParts()
      this.steadyPackets = [packet]
    }
    else if (number === this.steadyPackets.length + 1) {
      this.steadyPackets.push(packet)
    }
    else if (number !== this.steadyPackets.length) {
      this.steadyPackets = []
    }
  }

  private handleWeightWritten(result: number) {
    this.log(`反写体重${result ? '成功' : '失败'}`)
    this.emitEvent('onWriteWeightResult', result)
  }

  /** The scale asks for the second packet, and then confirms that. */
  private continueImpedances(result: number) {
    if (result === 0) {
      this.log('反写阻抗失败')
      return this.emitEvent('onWriteResistanceResult', 0)
    }
    if (this.writeResistanceCmds[0]?.[1] !== result)
      return
    this.writeResistanceCmds.shift()
    if (this.writeResistanceCmds.length) {
      this.log('继续发送下一包阻抗')
      return this.unawaited(this._writeResistanceCmdsToDevice())
    }
    this.log('反写阻抗成功')
    this.emitEvent('onWriteResistanceResult', 1)
  }
}
