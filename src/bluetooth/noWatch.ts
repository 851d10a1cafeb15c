// The Bluetooth layer's entrance for as long as no watch driver exists. Nothing here shows the user a message.

export const WatchRuntime = {
  connect: (): Promise<void> => Promise.reject(new Error('未找到手表')),
  disconnect: async () => {},
  clearHistory: async () => {},
}

export const loadWatchRuntime = async () => WatchRuntime
export const connectWatch = () => WatchRuntime.connect()
export const disconnectWatch = () => WatchRuntime.disconnect()
export const clearWatchHistoryData = () => WatchRuntime.clearHistory()
