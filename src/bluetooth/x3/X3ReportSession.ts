import type { BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import type { Execute } from '../driver/options'
import type { X3WatchManager } from './X3WatchManager'
import type { WatchReportParams } from '@/domain/watch/uploads'
import { bluetoothLogger } from '../logger'
import { deviceReportController, ReportErrorCode, ReportSession } from '../report'
import { buildX3Packet } from './protocol/builders'
import { ANSWERS } from './protocol/characteristics'
import { isDamagedFrame, readX3Header } from './protocol/frame'

/** By the id of their frames, in the order of the uploads. The app passes the frames on undecoded. */
export const x3ReportDataTypes = [
  { id: 44, dataType: 'BLOOD_OXYGEN', desc: '血氧' },
  { id: 19, dataType: 'BLOOD_PRESSURE', desc: '血压' },
  { id: 41, dataType: 'HEART_RATE_TEMPERATURE', desc: '体温和心率' },
  { id: 2, dataType: 'STEP', desc: '步数' },
  { id: 3, dataType: 'SLEEP', desc: '睡眠' },
] as const

const END_OF_HISTORY = 8

/** The last notifications of an ECG may still be on their way, and its kinds 2 and 3 would pass for steps and sleep. */
const isOnAnswerChannel = ({ characteristicId }: BleDataEvent) => characteristicId === ANSWERS.characteristicId

const isEndOfHistory = (packet: BleDataEvent) => isOnAnswerChannel(packet) && readX3Header(packet.value).dataType === END_OF_HISTORY

/** The watch knows no command for it, but forgets what it has handed over. */
export async function clearX3History(execute: Execute<BleCommand>) {
  await execute({ name: '获取健康数据', instruction: buildX3Packet('getHealthData'), isComplete: isEndOfHistory })
  await execute({ name: '确认健康数据同步完成', instruction: buildX3Packet('getHealthDataSuccess') })
}

/** The X3 sends all its records at one request and forgets them once they are confirmed, so there are no offsets. */
export class X3ReportSession extends ReportSession<X3WatchManager> {
  constructor(manager: X3WatchManager) {
    super(manager, { logPrefix: 'X3', abortLog: ['上报已终止并丢弃本次内存数据', { deviceType: 'X3' }] })
  }

  protected async report() {
    const uploads = await this.readDevice(() => this.takeRecords()).catch(failure => this.failWith(ReportErrorCode.REPORT_DEVICE_READ_FAILED, failure))
    return this.uploadAll(uploads)
  }

  /** The watch is allowed to forget only what is whole and safe in the phone's storage. Otherwise it sends it again next time. */
  private async takeRecords() {
    const { uploads, damagedCount } = await this.readHistory()
    if (!damagedCount && this.keepUntilUploaded(uploads))
      await this.manager.executeCommand({ name: '确认健康数据同步完成', instruction: buildX3Packet('getHealthDataSuccess'), scope: this.getCommandScope() })
    else
      bluetoothLogger.warn('X3健康数据未完整保存，暂不确认同步完成', { damagedCount })
    return uploads
  }

  private async readHistory() {
    const types = x3ReportDataTypes.map(type => ({ ...type, payloads: [] as string[] }))
    let damagedCount = 0

    function collect(packet: BleDataEvent) {
      if (!isOnAnswerChannel(packet))
        return false
      const { dataType: id } = readX3Header(packet.value)
      types.find(type => type.id === id)?.payloads.push(packet.hexValue)
      return isEndOfHistory(packet)
    }

    // The command never sees these: they match nothing.
    function countDamaged(packet: BleDataEvent) {
      damagedCount += Number(isOnAnswerChannel(packet) && isDamagedFrame(packet.value))
    }

    this.manager.on('bleData', countDamaged)
    try {
      await this.manager.executeCommand({ name: '获取健康数据', instruction: buildX3Packet('getHealthData'), isComplete: collect, scope: this.getCommandScope() })
    }
    finally {
      this.manager.off('bleData', countDamaged)
    }
    return { uploads: this.buildUploads(types), damagedCount }
  }
}

export const x3ReportController = deviceReportController.createDeviceController<WatchReportParams, X3WatchManager>(manager => new X3ReportSession(manager))
