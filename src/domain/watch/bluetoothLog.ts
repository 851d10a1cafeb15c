export interface BluetoothLogRecord {
  logId: string
  sequence: number
  timestamp: number
  /** Local time with its offset: "2024-05-01 13:45:12.345+08:00". */
  time: string
  level: 'info' | 'warn' | 'error'
  outcome: 'progress' | 'success' | 'failure'
  message: string
  context: { common: Record<string, unknown>, request?: unknown, response?: unknown, error?: unknown, data?: unknown }
}

export interface BluetoothLogBatch {
  batchId: string
  sentAt: string
  logs: BluetoothLogRecord[]
}
