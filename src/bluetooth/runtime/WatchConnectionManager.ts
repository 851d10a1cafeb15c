/*
 * Keeps the phone linked to one wanted watch, joins or queues overlapping requests, and brings the
 * link back after a drop. A request goes from `connect` through `startSession` and `startAttempt`
 * to `runAttempt`, which takes a driver from the slot, listens to it and calls `connectDevice`.
 * Link and adapter events then start or stop the automatic attempts. Three things keep overlapping
 * work apart: `sessionId` voids older attempts, `disconnecting` holds the tear-down that callers
 * share, and `disconnectRequests` tells whether a waiting connect is still wanted.
 */
import type { Ending, WatchConnectParams, WatchKind, WatchLinkEvent } from '../driver/contract'
import type { DriverSlotHooks } from './DriverSlot'
import { describeConnectState, WatchConnectState } from '@/domain/watch/connectState'
import { safely } from '../driver/safely'
import { bluetoothLogger } from '../logger'
import { DriverSlot, isSameKind } from './DriverSlot'

const { WAITING, CONNECTING, CONNECTED, RE_CONNECT, IN_DISCONNECTING } = WatchConnectState

/** The last one repeats for as long as the watch stays away. */
const RECONNECT_DELAYS_MS = [1000, 2000, 5000, 10_000, 15_000]

interface ConnectionHooks extends Pick<DriverSlotHooks, 'createConnector'> {
  destroyAdapter: () => Promise<unknown>
  syncState: (state: WatchConnectState) => void
}

const outdatedSession = () => new Error('连接会话已失效')

/** The link to the one watch: which is wanted, how far the link is, and its return after a drop. */
export class WatchConnectionManager {
  private state: WatchConnectState = WAITING
  private profile?: WatchConnectParams
  /** An attempt or timer of an earlier session is void. */
  private sessionId = 0
  private reconnectAttempts = 0
  private reconnectTimer?: ReturnType<typeof setTimeout>
  /**
   * Set while an attempt runs. `abandon` rejects `outcome` even if the driver never answers.
   */
  private attempt?: { outcome: Promise<unknown>, abandon: () => void }
  private lastResult?: unknown
  private disconnecting?: Promise<void>
  private disconnectRequests = 0
  private slot: DriverSlot

  constructor(private readonly hooks: ConnectionHooks) {
    this.slot = this.emptySlot()
  }

  getState() {
    return this.state
  }

  getProfile() {
    return this.profile ? { ...this.profile } : null
  }

  async getManager(kind: WatchKind) {
    if (typeof kind.watchType !== 'number' || !kind.deviceType)
      throw new Error('设备管理器参数不完整')
    if (this.disconnecting)
      throw new Error('设备正在断开连接')
    return this.slot.get(kind)
  }

  /** Joins an attempt for the same watch. A first attempt that fails is not repeated. */
  connect(params: WatchConnectParams): Promise<unknown> {
    // The copy keeps the request as it was made, since the caller may change its object during the
    // wait.
    if (this.disconnecting)
      return this.connectAfter(this.disconnecting, { ...params })
    if (this.profile && !this.isWanted(params))
      return this.connectAfter(this.sharedDisconnect('switch-device'), { ...params })
    return this.joined(params) ?? this.startSession(params)
  }

  disconnect({ reason = 'active-disconnect' }: Ending = {}) {
    this.disconnectRequests++
    return this.sharedDisconnect(reason)
  }

  /** As after a restart of the app: nothing is said to the watch or to the status store. */
  reset() {
    // Kept aside because the field gets a fresh slot first: a tear-down still queued in the old
    // one cannot hold up new requests.
    const { slot } = this
    this.endSession()
    this.attempt = this.profile = this.disconnecting = undefined
    this.state = WAITING
    this.slot = this.emptySlot()
    slot.stopListening()
    return slot.driver?.destroy({})
  }

  private emptySlot() {
    return new DriverSlot({ createConnector: this.hooks.createConnector, logContext: reason => this.logContext({ reason }) })
  }

  private isWanted(params: WatchConnectParams) {
    return !!this.profile && isSameKind(this.profile, params) && this.profile.deviceId === params.deviceId
  }

  /**
   * Gives undefined when there is nothing to join. That includes RE_CONNECT, where the request
   * starts a new session at once and so drops the waiting timer.
   */
  private joined(params: WatchConnectParams) {
    if (this.isWanted(params))
      return this.attempt?.outcome ?? (this.state === CONNECTED ? Promise.resolve(this.lastResult) : undefined)
  }

  private connectAfter(disconnecting: Promise<void>, params: WatchConnectParams) {
    const { disconnectRequests } = this
    return disconnecting.then(
      // The last word counts: after hide, show and hide again, or a sign-out in the middle of a switch, the watch stays off.
      () => disconnectRequests === this.disconnectRequests ? this.connect(params) : Promise.reject(outdatedSession()),
      refusal => this.joined(params) ?? Promise.reject(refusal),
    )
  }

  private startSession(params: WatchConnectParams) {
    this.endSession()
    this.reconnectAttempts = 0
    this.profile = { ...params }
    return this.startAttempt(false)
  }

  private endSession() {
    clearTimeout(this.reconnectTimer)
    this.sessionId++
  }

  private startAttempt(isAutomatic: boolean) {
    this.setState(CONNECTING)
    let abandon!: () => void
    // The executor runs `runAttempt` at once, before `this.attempt` is set below. That works
    // because it awaits the driver before it first clears the field.
    const outcome = new Promise((resolve, reject) => {
      abandon = () => reject(outdatedSession())
      this.runAttempt(this.profile!, this.sessionId, isAutomatic).then(resolve, reject)
    })
    this.attempt = { outcome, abandon }
    return outcome
  }

  private async runAttempt(profile: WatchConnectParams, sessionId: number, isAutomatic: boolean) {
    const ensureCurrent = () => {
      if (sessionId !== this.sessionId)
        throw outdatedSession()
    }
    try {
      const driver = await this.getManager(profile)
      ensureCurrent()
      // Before `connectDevice`, so that events during the attempt are heard; Bluetooth going off
      // then ends the session.
      this.slot.listen(driver, { bleConnectState: event => this.onLinkChange(event), bleState: isReady => this.onAdapterChange(isReady) })
      const result = await driver.connectDevice({ ...profile, sessionId })
      ensureCurrent()
      this.attempt = undefined
      this.reconnectAttempts = 0
      this.lastResult = result
      this.setState(CONNECTED)
      if (isAutomatic)
        bluetoothLogger.success('手表自动重连成功', this.logContext())
      return result
    }
    catch (error) {
      // An attempt of an ended session changes nothing here: whoever ended it has set the state,
      // and a reconnect would bring back an unwanted link.
      if (sessionId === this.sessionId) {
        this.attempt = undefined
        if (isAutomatic)
          this.scheduleReconnect()
        else
          this.setState(WAITING)
      }
      throw error
    }
  }

  private scheduleReconnect() {
    this.setState(RE_CONNECT)
    const nextAttempt = this.reconnectAttempts + 1
    // The first attempt takes index 0 and waits 1000 ms; the sixth takes min(6, 5) - 1 = 4 and
    // waits 15,000 ms, as do later ones.
    const reconnectDelayMs = RECONNECT_DELAYS_MS[Math.min(nextAttempt, RECONNECT_DELAYS_MS.length) - 1]
    bluetoothLogger.warn('手表自动重连等待中', this.logContext({ nextAttempt, reconnectDelayMs }))
    clearTimeout(this.reconnectTimer)
    this.reconnectTimer = setTimeout(() => {
      this.reconnectAttempts++
      bluetoothLogger.log('开始手表自动重连', this.logContext())
      // A failure is dealt with in `runAttempt`, which plans the next try; the empty catch keeps
      // the rejection from going unhandled.
      this.startAttempt(true).catch(() => {})
    }, reconnectDelayMs)
  }

  /**
   * A connected event is just logged: the state follows when `connectDevice` resolves. A loss
   * counts in CONNECTED alone, so a second drop event starts no second timer and a loss during an
   * attempt is left to that attempt.
   */
  private onLinkChange({ state, deviceId, source }: WatchLinkEvent) {
    if (state === CONNECTED && this.state !== CONNECTED) {
      bluetoothLogger.success('蓝牙物理链路已连接', this.logContext({ ...stateChange(this.state, state), connectionDeviceId: deviceId, source }))
    }
    else if (state === WAITING && this.state === CONNECTED) {
      bluetoothLogger.error('手表连接意外断开', this.logContext({ reason: 'ble-disconnected' }))
      this.scheduleReconnect()
    }
  }

  private onAdapterChange(isReady: unknown) {
    if (isReady) {
      // Not during a disconnect, which would wait for its end and connect again.
      if (this.profile && !this.disconnecting && (this.state === WAITING || this.state === RE_CONNECT))
        this.connect(this.profile).catch(() => {})
      return
    }
    // Bluetooth is off: the timer goes and a running attempt is void, but the profile stays, so
    // that `connect` can resume when the adapter returns.
    this.endSession()
    this.attempt = undefined
    if (this.state !== IN_DISCONNECTING && this.state !== WAITING)
      this.setState(WAITING)
  }

  /**
   * The first caller's reason holds for callers that join. Starting from a resolved promise sets
   * `disconnecting` before any step runs. A refusal of `assertCanDisconnect` skips `endLink`, so
   * state, profile and link stay as they were.
   */
  private sharedDisconnect(reason: string) {
    return this.disconnecting ??= Promise.resolve()
      .then(() => this.slot.driver?.assertCanDisconnect?.({ reason }))
      .then(() => this.endLink(reason))
      .finally(() => this.disconnecting = undefined)
  }

  private async endLink(reason: string) {
    try {
      this.setState(IN_DISCONNECTING)
      this.endSession()
      // At once, so that whoever waits for the attempt is free for the next one.
      this.attempt?.abandon()
      this.slot.stopListening()
      const driver = await this.slot.release(reason)
      // Without a driver the value is undefined, so the adapter is destroyed then too; an explicit
      // false spares it.
      if (driver?.usesSharedAdapter !== false)
        await safely('销毁蓝牙适配器失败', this.logContext({ reason }), this.hooks.destroyAdapter)
    }
    finally {
      this.profile = this.lastResult = this.attempt = undefined
      this.reconnectAttempts = 0
      this.setState(WAITING)
    }
  }

  private setState(state: WatchConnectState) {
    const previous = this.state
    this.state = state
    this.hooks.syncState(state)
    if (state !== CONNECTED)
      bluetoothLogger.success(`连接状态变为：${describeConnectState(state)}`, this.logContext(stateChange(previous, state)))
  }

  private logContext(extra: object = {}) {
    const { state, sessionId, profile, reconnectAttempts } = this
    return { state, stateDesc: describeConnectState(state), sessionId, deviceType: profile?.deviceType, deviceId: profile?.deviceId, reconnectAttempts, ...extra }
  }
}

function stateChange(previousState: WatchConnectState, state: WatchConnectState) {
  return { state, stateDesc: describeConnectState(state), previousState, previousStateDesc: describeConnectState(previousState) }
}
