import type { BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import type { ExecuteOptions } from '../driver/options'
import type { ReportingManager } from '../report'
import type { WatchReportParams } from '@/domain/watch/uploads'
import { getTimeStamp } from '@/utils/DateUtils'
import { bluetoothLogger } from '../logger'
import { createReportError, deviceReportController, ReportErrorCode, ReportSession } from '../report'
import { T1Command } from './commands'
import { buildT1Packet } from './encoders'
import { parseT1Packet } from './parse'

interface T1ReportTask {
  cmd: number
  desc: string
  dataType: string
  /** The models that have it; without a list, all. */
  deviceType?: string[]
}

interface T1Reader extends ReportingManager {
  executeCommand: <Result>(options: ExecuteOptions<BleCommand>) => Promise<Result>
}

/** In reading order. */
const t1ReportTasks: T1ReportTask[] = [
  { cmd: T1Command.GET_HEART_RATE, desc: '心率', dataType: 'HEART_RATE' },
  { cmd: T1Command.GET_BLOOD_OXYGEN, desc: '血氧', dataType: 'BLOOD_OXYGEN' },
  { cmd: T1Command.GET_BLOOD_PRESSURE, desc: '血压', dataType: 'BLOOD_PRESSURE' },
  { cmd: T1Command.GET_TEMPERATURE, desc: '体温', dataType: 'TEMPERATURE' },
  { cmd: T1Command.GET_Q3_TEMPERATURE, desc: '睡眠体温', dataType: 'SLEEP_TEMPERATURE', deviceType: ['Q3'] },
  { cmd: T1Command.GET_STEP_DETAIL, desc: '步数', dataType: 'STEP' },
  { cmd: T1Command.GET_SLEEP_DATA, desc: '睡眠', dataType: 'SLEEP' },
  { cmd: T1Command.GET_BREATHING_PAUSE_SYNDROME, desc: '呼吸暂停综合征(OSA)', dataType: 'OSA', deviceType: ['Q5'] },
]

/** After so many the watch waits to be asked for more. */
const PACKETS_PER_TRANSFER = 50
const RESEND = 2
const READ_PRIORITY = 10
const PAUSE_AFTER_TYPE_MS = 100

const isEndMark = ({ hexValue }: BleDataEvent) => hexValue.endsWith('FF')

/** That of the packet's last record; now, for a packet that the app can't decode. */
function resendTime({ value }: BleDataEvent) {
  const records = parseT1Packet(value)?.data
  const last = Array.isArray(records) ? records[records.length - 1] : undefined
  return getTimeStamp(last && 'date' in last ? last.date : Date.now())
}

/** Reads what the back end lacks, type by type, and uploads the packets as they came. */
class T1ReportSession extends ReportSession<T1Reader> {
  constructor(manager: T1Reader) {
    super(manager, { logPrefix: 'T1', abortLog: ['上报已终止并丢弃本次内存数据', { deviceType: 'T1' }] })
  }

  protected async report({ deviceType }: WatchReportParams) {
    const offsetOf = await this.queryOffsets()
    const reads = t1ReportTasks
      .filter(task => task.deviceType?.includes(deviceType!) ?? true)
      .map(task => ({ ...task, currentOffset: offsetOf(task.dataType), payloads: [] as string[] }))
    let hasReadFailed = false

    await this.readDevice(async () => {
      // Outside the loop's `try`: while other work holds the watch, the whole run fails.
      this.getCommandScope()
      for (const read of reads) {
        try {
          await this.readType(read, read.currentOffset, read.payloads)
          await this.pause(PAUSE_AFTER_TYPE_MS)
        }
        catch (error) {
          this.rethrowAbort(error)
          hasReadFailed = true
          bluetoothLogger.error('T1健康数据读取失败', { dataTypeName: read.desc, error })
        }
      }
    })

    const uploads = this.buildUploads(reads)
    if (!uploads.length && hasReadFailed)
      throw createReportError(ReportErrorCode.REPORT_DEVICE_READ_FAILED)
    return this.uploadAll(uploads)
  }

  /** Fills `payloads` as the packets come, so that those before a failure are uploaded too. */
  private async readType({ cmd, desc }: T1ReportTask, from: number, payloads: string[]) {
    let last = await this.transfer(desc, buildT1Packet(cmd, { time: from }), payloads)
    while (!isEndMark(last))
      last = await this.transfer(desc, buildT1Packet(cmd, { time: resendTime(last), flag: RESEND }), payloads)
  }

  /** Resolves with its last packet. */
  private transfer(desc: string, instruction: string, payloads: string[]) {
    let count = 0
    return this.manager.executeCommand<BleDataEvent>({
      name: `获取${desc}`,
      instruction,
      priority: READ_PRIORITY,
      scope: this.getCommandScope(),
      isComplete(packet) {
        payloads.push(packet.hexValue)
        return isEndMark(packet) || ++count >= PACKETS_PER_TRANSFER
      },
    })
  }
}

export const t1ReportController = deviceReportController.createDeviceController((manager: T1Reader) => new T1ReportSession(manager))
