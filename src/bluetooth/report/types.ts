import type { ReportError } from './ReportError'
import type { BluetoothDataUpload } from '@/domain/watch/uploads'

export interface ReportEntry {
  status: boolean
  data: BluetoothDataUpload
  /** A list where several uploads were merged into one entry. */
  traceId?: string | string[]
  error?: ReportError
}

export type WatchReportResult = Record<string, ReportEntry>

/** What the controller needs of a session. `ReportSession` is the base that has it. */
export interface ControlledSession<Options> {
  readonly isAborted: boolean
  readonly abortReason: string
  pullData: (options: Options) => Promise<WatchReportResult>
  abort: (reason?: string) => void
  waitDeviceReadFinished?: () => Promise<unknown>
  releaseCommandScope?: () => void
}
