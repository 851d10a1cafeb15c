/*
 * Talks to the ordinary scale over whichever service its chip has, answers its requests and turns
 * weight packets into live weights and one steady reading for each weighing. prepare finds out the
 * chip before it looks up characteristics, since the channel ids depend on it; decode then sends
 * each packet on by its first byte. The info packet sets the weight scale and the features by
 * which later weights are read, and the scale type seen last goes into the typed commands. A
 * steady reading goes out raw, then to the cloud if the configuration asks for it.
 */
import type { CharacteristicValue } from '../api/FerloNative'
import type { ScaleReading } from '../business/records'
import { bitOf, readFeatures } from '../protocol/deviceInfo'
import { makeTypedCommand, reaches } from '../protocol/frames'
import { bytesToIntLE, decodeScaledWeight, intToBytesBE, intToBytesLE, word16 } from '../vocabulary/bytes'
import { delayMs } from '../vocabulary/platformCall'
import { fullUuid } from '../vocabulary/uuids'
import { FIRMWARE_CHARACTERISTIC, FIRMWARE_SERVICE, firmwareFrames } from './firmware'
import { NormalScaleWifi } from './NormalScaleWifi'
import { normalBleScaleRule } from './rule'
import { chooseUnitCode } from './units'

/** The scale counts its seconds from the year 2000 in China. */
const CLOCK_START = 946_656_000
/** In ms. A steady weight that comes sooner was taken without an impedance. */
const IMPEDANCE_TIME = 4000
/**
 * This type has heart rate whatever the feature byte says; with ANY_FEATURES that byte decides.
 */
const HEART_RATE_SCALE = 0x21
const ANY_FEATURES = 0xFF

const Status = { SETTLING: 0, STEADY: 1, STEADY_WITH_HEART_RATE: 2, MEASURING_FAT: 0x11, MEASURING_HEART: 0x12 }

/** The ordinary scale with four electrodes. It leaves the indices to the cloud. */
export class NormalBleScale extends NormalScaleWifi {
  static bleProfile = normalBleScaleRule

  logContextId = 'NormalBleScale'
  UUID_IBT_SERVICE = fullUuid('FFE0')
  UUID_IBT_READ = fullUuid('FFE1')
  UUID_IBT_WRITE = fullUuid('FFE3')
  /** The older chip has two more, for its clock and the stored records. */
  UUID_IBT_READ_0 = fullUuid('FFE2')
  UUID_IBT_WRITE_0 = fullUuid('FFE4')
  /** The newer chip talks here about everything. */
  UUID_IBT_SERVICES_1 = fullUuid('FFF0')
  UUID_IBT_READ_1 = fullUuid('FFF1')
  UUID_IBT_WRITE_1 = fullUuid('FFF2')

  /** Has the newer chip. */
  isHoltk = false
  scaleType = 0
  weightScale = 100
  isSupportHeartRate = false
  /** The scale shows body fat and BMI, which it must be told. */
  needBodyfatToScale = false
  /**
   * When a weight other than zero was last seen settling; 0 once the scale is empty or has sent
   * its info.
   */
  lastWeightTime = 0
  /** This weighing has been passed on. */
  hasReceived = false

  /**
   * Getters, because isHoltk is known only once the services have been found.
   */
  get serviceId() {
    return this.isHoltk ? this.UUID_IBT_SERVICES_1 : this.UUID_IBT_SERVICE
  }

  get characteristicReadId() {
    return this.isHoltk ? this.UUID_IBT_READ_1 : this.UUID_IBT_READ
  }

  get characteristicWriteId() {
    return this.isHoltk ? this.UUID_IBT_WRITE_1 : this.UUID_IBT_WRITE
  }

  async prepare() {
    try {
      this.instanceScaleBiz()
      const services = await this.findServices()
      this.log('获取到蓝牙服务列表', services)
      this.isHoltk = services.includes(this.UUID_IBT_SERVICES_1)
      await delayMs(100)
      await this.findCharacteristics(this.serviceId)
      await this.enableNotify(this.characteristicReadId)
      this.log('发现特征值成功')
      if (!this.isHoltk) {
        this.log('老设备使能时间对准和历史数据传输服务')
        await this.enableNotify(this.UUID_IBT_READ_0)
      }
    }
    catch (error) {
      this.log('prepare出错', error)
      throw error
    }
  }

  async decode({ data }: CharacteristicValue): Promise<unknown> {
    const [code, , second] = data
    // These packets carry the scale type in byte 2. One cut shorter, such as a bare 0x14, leaves
    // the last known type in place.
    if ([0x12, 0x10, 0x14, 0x21, 0x1D, 0x23].includes(code) && reaches(data, 2))
      this.scaleType = second
    switch (code) {
      case 0x12:
        return reaches(data, 10) && this.handleInfo(data)
      case 0x10:
        return reaches(data, 5) && this.handleWeight(data)
      case 0x14:
        // A Unix time of 946656060 is sent as 60, low byte first.
        return this.writeTimed(0x20, ...intToBytesLE(Math.floor(Date.now() / 1000) - CLOCK_START, 4))
      case 0x21:
        return this.handleTimeResult(data[3] === 1)
      case 0x1D:
        return this.emitEvent('onSetWeightGResult', data[3] === 1)
      case 0x23:
        return this.parseStoredData(data)
      default:
        return this.handleWifiAnswer(code, second === 1)
    }
  }

  /** Passes a steady weighing on, once. */
  async dispatchSteadyData(weight: number, packet: number[]) {
    const hasHeartRate = packet[5] === Status.STEADY_WITH_HEART_RATE
    // A heart rate adds byte 10. A packet that is too short leaves the weighing open, so that a
    // whole repeat still counts.
    if (this.hasReceived || !reaches(packet, hasHeartRate ? 10 : 9))
      return
    // Before anything is written, since the scale repeats itself meanwhile.
    this.hasReceived = true
    // A scale that shows body fat gets this command later, with the figures in it.
    if (!this.needBodyfatToScale)
      await this.writeTyped(0x1F, 0x10)

    // Settling last seen at 10000 and steady at 13000 gives hasResistance 0; steady at 15000 gives
    // 1.
    const reading: ScaleReading = {
      weight,
      resistance50: word16(packet[6], packet[7]),
      resistance500: word16(packet[8], packet[9]),
      hasResistance: Date.now() - this.lastWeightTime > IMPEDANCE_TIME ? 1 : 0,
      ...hasHeartRate && { heartRate: packet[10] },
    }
    this.log('称重结束', reading)
    // Goes out before the cloud is asked, so listeners have the reading even if that fails.
    this.emitEvent('onGetRawScaleData', { ...reading, user: this.operation.user, time: new Date(), device: this.bleDevice, sdk: this.scaleBizImp.sdkObj })
    if (!this.config.useServerAlgorithm)
      return
    const measure = await this.scaleBizImp.fetchScaleData(reading)
    if (this.needBodyfatToScale && measure) {
      // 21.3 becomes 213, sent as 0x00, 0xD5; a missing figure becomes 0.
      const tenths = (value = 0) => intToBytesBE(Math.round(value * 10), 2)
      await this.writeTyped(0x1F, 0x10, ...tenths(measure.bodyfat), 0, ...tenths(measure.bmi), 0)
    }
  }

  /** The records arrive as `onGetNormalBleScaleStoredData`. */
  doReadStoredData() {
    this.log('开始读取设备存储数据')
    return this.writeTimed(0x22)
  }

  async parseStoredData(packet: number[]) {
    const [, , , totalCNT, curCNT] = packet
    // A total of 0 means there is no record in the packet, so nothing is told.
    if (!totalCNT || !reaches(packet, 15))
      return
    // The clock start is added back: 60 stored seconds give 946656060000 ms.
    const data = {
      weight: decodeScaledWeight(packet[9], packet[10], this.weightScale),
      heartRate: packet[15],
      time: (bytesToIntLE(packet.slice(5, 9)) + CLOCK_START) * 1000,
    }
    this.log('收到存储数据', data)
    this.emitEvent('onGetNormalBleScaleStoredData', { totalCNT, curCNT, data })
    this.emitEvent('onGetNormalBleScaleRawStoredData', { totalCNT, curCNT, data: { ...data, resistance50: word16(packet[11], packet[12]), resistance500: word16(packet[13], packet[14]) } })
  }

  /**
   * The frames go in order, each awaited and at least 50 ms after the one before, once the start
   * command has been written.
   */
  async doOta(image: readonly number[]) {
    const write = (cmdData: number[]) => this.writeData({ cmdData, serviceId: FIRMWARE_SERVICE, characteristicId: FIRMWARE_CHARACTERISTIC, needSum: false })
    this.log('启动OTA模式')
    await this.findCharacteristics(FIRMWARE_SERVICE)
    await write([0x01, 0xFF])
    this.log('准备发送bin文件')
    for (const frame of firmwareFrames(image)) {
      await delayMs(50)
      await write(frame)
    }
    this.log('退出OTA模式')
  }

  private async handleInfo(packet: number[]) {
    const features = readFeatures(packet[10])
    this.weightScale = features.weightScale
    this.lastWeightTime = 0
    this.isSupportHeartRate = this.scaleType === HEART_RATE_SCALE || (this.scaleType === ANY_FEATURES && features.isSupportHeartRate)
    this.needBodyfatToScale = bitOf(packet[16], 3)

    const { isSupportJin, isSupportSt, isSupportCharge } = features
    // Byte 17 lists the units only if the packet is longer than 18 bytes and bit 1 is set in it;
    // otherwise the feature byte decides on jin and st. 0x0E, for example, has bits 1, 2 and 3, so
    // kg and lb alone.
    const flags = packet.length > 18 && bitOf(packet[17], 1) ? packet[17] : undefined
    const units = flags === undefined
      ? { kg: true, lb: true, jin: isSupportJin, st: isSupportSt, stlb: false }
      : { kg: bitOf(flags, 2), lb: bitOf(flags, 3), jin: bitOf(flags, 4), stlb: bitOf(flags, 5), st: bitOf(flags, 6) }
    this.emitEvent('onGetDeviceInfo', {
      deviceId: this.bleDevice.deviceId,
      info: {
        isSupportJin: units.jin,
        isSupportSt: units.st,
        isSupportLb: units.lb,
        isSupportKg: units.kg,
        isSupportStLb: units.stlb,
        isSupportCharge,
        isSupportHeartRate: this.isSupportHeartRate,
        fwVersion: packet[9],
        bleVersion: packet[11],
      },
    })
    await this.writeTyped(0x13, chooseUnitCode(this.operation.unit, units), 0x10, 0, 0, 0)
  }

  private async handleWeight(packet: number[]) {
    const weight = decodeScaledWeight(packet[3], packet[4], this.weightScale)
    const status = packet[5]
    // On a scale with heart rate, plain STEADY isn't the end: it is told as a live weight, and the
    // reading waits for STEADY_WITH_HEART_RATE.
    if (status === Status.STEADY_WITH_HEART_RATE || (status === Status.STEADY && !this.isSupportHeartRate))
      return this.dispatchSteadyData(weight, packet)
    if (!Object.values(Status).includes(status))
      return
    if (status === Status.SETTLING) {
      this.log('收到不稳数据', weight)
      this.lastWeightTime = weight ? Date.now() : 0
      // A settling weight opens a new weighing, which may be passed on again.
      this.hasReceived = false
    }
    this.emitEvent('onGetUnsteadyWeight', { weight })
    if (status === Status.MEASURING_FAT)
      this.emitEvent('onMeasuringFat')
    if (status === Status.MEASURING_HEART)
      this.emitEvent('onMeasuringHeart')
  }

  private async handleTimeResult(isSet: boolean) {
    this.log('同步时间结果', isSet)
    this.emitEvent('onSyncTimeResult', isSet)
    const { action, weightG } = this.operation
    // Not awaited, so this packet needn't wait for the network set-up, whose answers come through
    // decode too.
    if (action === 'set_wifi')
      this.unawaited(this.doPrepareSetWifi())
    if (weightG && this.bleDevice.supportWeightG)
      await this.writeTimed(0x1C, ...intToBytesBE(Math.round(weightG * 10_000), 2))
  }

  private writeTyped(code: number, ...payload: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(code, this.scaleType, ...payload) })
  }

  /** What the older chip wants to hear elsewhere. */
  private writeTimed(code: number, ...payload: number[]) {
    return this.writeData({ cmdData: makeTypedCommand(code, this.scaleType, ...payload), characteristicId: this.isHoltk ? this.characteristicWriteId : this.UUID_IBT_WRITE_0 })
  }
}
