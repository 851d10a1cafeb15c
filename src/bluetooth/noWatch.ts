// The Bluetooth layer's entrance for as long as no watch driver exists. Nothing here shows the user a message.

type LogLevel = 'info' | 'warn' | 'error'

let common: Record<string, unknown> = {}

function writer(level: LogLevel, outcome: 'progress' | 'success' | 'failure') {
  return (message: string, data?: unknown) => {
    if (level !== 'info')
      console[level](message, data)
    return { level, outcome, message, context: { common, data } }
  }
}

/** Without a watch there is nothing worth storing or uploading: warnings and errors go to the console. */
export const bluetoothLogger = {
  configure(_options: { report: (batch: Record<string, unknown>) => Promise<unknown> }) {
    return this
  },
  setContext(fields: Record<string, unknown>) {
    common = { ...common, ...fields }
    return this
  },
  clearContext(keys = Object.keys(common)) {
    common = Object.fromEntries(Object.entries(common).filter(([key]) => !keys.includes(key)))
    return this
  },
  log: writer('info', 'progress'),
  warn: writer('warn', 'progress'),
  error: writer('error', 'failure'),
  success: writer('info', 'success'),
}

export const WatchRuntime = {
  connect: (): Promise<void> => Promise.reject(new Error('未找到手表')),
  disconnect: async () => {},
  clearHistory: async () => {},
}

export const loadWatchRuntime = async () => WatchRuntime
export const connectWatch = () => WatchRuntime.connect()
export const disconnectWatch = () => WatchRuntime.disconnect()
export const clearWatchHistoryData = () => WatchRuntime.clearHistory()
