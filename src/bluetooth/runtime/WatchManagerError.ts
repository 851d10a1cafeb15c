const texts = {
  WATCH_NOT_CONNECTED: '设备未连接，无法执行设备操作',
  WATCH_MANAGER_UNAVAILABLE: '设备管理器未准备就绪，无法执行 OTA 操作',
}

/** There is no driver that could run the method a page asked for. */
export class WatchManagerError extends Error {
  override name = 'WatchManagerError'
  /** The user has seen a toast: the page shows no second one. */
  readonly isUserNotified: boolean

  constructor(readonly code: keyof typeof texts) {
    super(texts[code])
    this.isUserNotified = code === 'WATCH_NOT_CONNECTED'
  }
}
