/** The Huawei wear kit and the firmware upgrade report their links with the same numbers. */
export const WatchConnectState = {
  WAITING: 0,
  CONNECTING: 1,
  CONNECTED: 2,
  RE_CONNECT: 3,
  IN_DISCONNECTING: 4,
  IN_SEARCHING: 5,
} as const

// eslint-disable-next-line ts/no-redeclare
export type WatchConnectState = typeof WatchConnectState[keyof typeof WatchConnectState]

const texts: Record<WatchConnectState, string> = {
  [WatchConnectState.WAITING]: '未连接',
  [WatchConnectState.CONNECTING]: '连接中',
  [WatchConnectState.CONNECTED]: '已连接',
  [WatchConnectState.RE_CONNECT]: '重连中',
  [WatchConnectState.IN_DISCONNECTING]: '断开中',
  [WatchConnectState.IN_SEARCHING]: '搜索中',
}

export function describeConnectState(state: number) {
  return texts[state as WatchConnectState] ?? '未知状态'
}

interface ConnectTrigger {
  /** Names the trigger in the log, such as "app.onShow". */
  source?: string
  /** The user has tapped for the watch, and learns each time why it can't be had. */
  isTap?: boolean
}

interface ConnectAfterBinding extends ConnectTrigger {
  /** What the watch holds may be a former wearer's. */
  clearHistoryAfterConnect: boolean
  /** The address under which it was just bound, its `mac`: the stored profile still names the former watch. */
  deviceId: string
}

export type WatchConnectRequest = ConnectAfterBinding | (ConnectTrigger & { clearHistoryAfterConnect?: never })
