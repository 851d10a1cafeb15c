/** What a driver's core logs, and the reasons with which it ends commands. */
export interface DriverTexts {
  newLink: string
  /** The reason given to the commands, and to the report unless `reportDropReason` is set. */
  linkDropped: string
  queueCleared: string
  /** Cancels the scope of an initialisation whose link is gone. */
  linkOutdated: string
  /** Cancels the scope of an initialisation that failed. */
  initCancelled: string
  initFailed: string
  /** Logged after "reportDataSuccess" was sent. */
  reportAnnounced?: string
  ecgTeardownFailed: string
  /** Followed by the reason. */
  destroyed: string
  detachFailed: string
  abortFailed: string
  queueDestroyFailed: string
}

/** The usual wording around a family's name, such as "T1". A driver overrides the texts that it words otherwise. */
export function driverTexts(family: string, own: Partial<DriverTexts> = {}): DriverTexts {
  return {
    newLink: `${family} 已建立新连接`,
    linkDropped: `${family} 蓝牙连接已断开`,
    queueCleared: `${family}设备命令队列已清空`,
    linkOutdated: `${family} 设备连接已失效`,
    initCancelled: '设备初始化失败',
    initFailed: `${family}设备初始化失败`,
    ecgTeardownFailed: `${family} 断连前清理心电会话失败`,
    destroyed: `${family} Manager 已销毁：`,
    detachFailed: `销毁 ${family} Manager 时解绑监听失败`,
    abortFailed: `销毁 ${family} Manager 时终止上报失败`,
    queueDestroyFailed: `销毁 ${family} Manager 时清理任务队列失败`,
    ...own,
  }
}
