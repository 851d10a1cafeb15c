/*
 * Owns the one link from the first request to its end: it connects, runs discovery and
 * subscription, times the whole out, and reconnects after a drop. `connect` resets whatever was
 * there, then `establish` goes through its steps while the caller's promise waits in
 * `connectWaiter`. Endings such as a disconnect, a failure, a timeout, a drop or a lost adapter
 * run through `reset`, which moves `attemptId` on. Since a wait can outlive its attempt, code that
 * resumes asks `isCurrent` before it touches the session; the physical closing is left to
 * `LinkCloser`.
 */
import type { BleManager } from './BleManager'
import type { FullProfile } from './profile'
import type { BleConnectionProfile, BleConnectResult } from './types'
import type { LinkChange } from '#phone/ble'
import { WatchConnectState } from '@/domain/watch/connectState'
import { isIOS } from '@/utils/tools/system'
import { withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { bluetoothLogger } from '../logger'
import { guardEnvironment } from './environmentGuard'
import { bleCodeOf, BleError, BleErrorCode } from './errors'
import { LinkCloser } from './LinkCloser'
import { normalizeProfile } from './profile'

export interface ResetOptions {
  emitBleConnectState?: boolean
  preserveConnectProfile?: boolean
  /** What a pending connect and the waiting writes fail with. */
  connectWaiterError?: BleError
}

const OPERATION = 'connectBleDevice'
/** Some phones never answer when the size stays as it was. */
const MTU_TIMEOUT = 2000

export class BleConnectionManager {
  private readonly closer: LinkCloser
  /**
   * Set from `connect` until the attempt is confirmed or reset, so its absence on a live link
   * means that the connect has succeeded.
   */
  private connectWaiter?: { resolve: (result: BleConnectResult) => void, reject: (error: BleError) => void }
  private connectConfirmTimer?: ReturnType<typeof setTimeout>
  private reconnectTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly manager: BleManager) {
    this.closer = new LinkCloser(manager)
  }

  private get session() {
    return this.manager.ctx.connectionSession
  }

  /** Resolves, and emits CONNECTED, once the discovery and the subscription that the profile asks for are done. */
  connect(options: BleConnectionProfile) {
    const { session } = this
    const profile = normalizeProfile(options)
    // Repeating a connect to the same device is no drop for the app, so WAITING is emitted only
    // when another device's link is left.
    const leavesOtherDevice = !!session.deviceId && session.deviceId !== profile.deviceId
    this.reset({ emitBleConnectState: leavesOtherDevice, connectWaiterError: new BleError(BleErrorCode.CONNECT_SUPERSEDED, OPERATION) })
    this.closer.closeLeftOver()
    session.profile = profile
    // Taken after the reset, which moves `attemptId`; taken before, the new attempt would count as
    // outdated at once.
    const isCurrent = this.watchAttempt()
    return new Promise<BleConnectResult>((resolve, reject) => {
      this.connectWaiter = { resolve, reject }
      this.establish(profile, isCurrent).catch(failure => this.giveUp(failure, isCurrent))
    })
  }

  /** The session ends at once; the promise waits for the physical link to go. */
  async disconnect() {
    this.manager.scan.halt()
    this.reset({ preserveConnectProfile: true }, 'disconnectBleDevice')
    await this.closer.disconnectPromise
  }

  cancelAutoReconnect() {
    clearTimeout(this.reconnectTimer)
  }

  /** Returns a test for whether the attempt, or the link it made, is still the current one. */
  watchAttempt() {
    const { attemptId } = this.session
    return () => attemptId === this.session.attemptId
  }

  reset({ emitBleConnectState = true, preserveConnectProfile = false, connectWaiterError }: ResetOptions = {}, source = 'resetInternalState') {
    const { session, manager } = this
    // Read before they are overwritten: the closing below needs them. The id comes from the
    // profile since `session.deviceId` is still empty while connecting.
    const { status, profile: { deviceId } } = session
    session.attemptId++
    session.status = 'idle'
    session.deviceId = ''
    if (!preserveConnectProfile)
      session.profile = normalizeProfile()
    clearTimeout(this.connectConfirmTimer)
    this.cancelAutoReconnect()
    this.connectWaiter?.reject(connectWaiterError ?? new BleError(BleErrorCode.NO_CONNECTION, 'resetInternalState'))
    this.connectWaiter = undefined
    manager.gatt.reset()
    manager.writer.reset(connectWaiterError)
    if (status === 'idle')
      return
    this.closer.close(deviceId, status === 'connected')
    if (emitBleConnectState)
      manager.emit('bleConnectState', { state: WatchConnectState.WAITING, deviceId, source })
  }

  onLinkChange({ deviceId, connected }: LinkChange) {
    if (connected)
      return
    // While connecting, the session has no device yet: a report then is a late one about the link before.
    if (deviceId === this.session.deviceId) {
      // This and the waiter are read before the reset, which clears the one and replaces the
      // other.
      const { profile } = this.session
      const wasConfirmed = !this.connectWaiter
      this.reset({}, 'onConnectionStateChange')
      // A listener may already have started a connect of its own during the reset; its waiter then
      // rules out the automatic one.
      if (wasConfirmed && profile.autoReconnect && !this.connectWaiter)
        this.autoReconnect(profile, profile.reconnectTimes)
    }
    this.closer.onGone(deviceId)
  }

  /** The adapter was closed or, with an error, switched off. Not every phone then reports the end of its links. */
  onAdapterLost(error?: BleError) {
    if (this.session.status !== 'idle') {
      if (error && this.connectWaiter)
        this.manager.emit('error', error)
      this.reset({ connectWaiterError: error }, 'onAdapterLost')
    }
    this.cancelAutoReconnect()
    this.closer.onGone()
  }

  private async establish(profile: FullProfile, isCurrent: () => boolean) {
    const { manager, session } = this
    const { deviceId } = profile
    await Promise.all([this.closer.disconnectPromise?.catch(() => {}), manager.scan.stopped()])
    const isOpen = isCurrent() && await manager.initBluetooth()
    if (!isCurrent())
      return
    if (!isOpen)
      throw manager.announce(new BleError(BleErrorCode.INITIALIZATION_FAIL, OPERATION))

    // Set only now: a reset during the waits above finds the session idle and has no link to
    // close.
    session.status = 'connecting'
    // Runs over discovery and subscription too, which the system's own connect timeout doesn't
    // cover.
    this.connectConfirmTimer = setTimeout(() => this.timeOut(deviceId), profile.timeout)
    await phone.connect(deviceId, profile.timeout)
    if (!isCurrent())
      return this.closeLateLink(deviceId)
    // Must come before the discovery and the subscription, as calls on the link are refused unless
    // the status is 'connected'.
    session.status = 'connected'
    session.deviceId = deviceId

    if (profile.mtu && !isIOS())
      await this.askForMtu(deviceId, profile.mtu)
    if (isCurrent() && profile.autoScanServices)
      await manager.scanServices()
    if (isCurrent() && profile.autoScanServices && profile.autoSubscriptionNotify)
      await manager.subscriptionNotify()
    if (!isCurrent())
      return

    clearTimeout(this.connectConfirmTimer)
    this.connectWaiter?.resolve({ deviceId })
    this.connectWaiter = undefined
    manager.emit('bleConnectState', { state: WatchConnectState.CONNECTED, deviceId, source: OPERATION })
  }

  private async askForMtu(deviceId: string, mtu: number) {
    await withTimeout(phone.setMtu(deviceId, mtu), MTU_TIMEOUT, () => new BleError(BleErrorCode.OPERATE_TIME_OUT, 'setMtu'))
      .catch(error => bluetoothLogger.warn('设置MTU失败，继续使用系统默认值', { mtu, error }))
  }

  private closeLateLink(deviceId: string) {
    // A newer attempt for the same device may own this link by now, so it is closed only when the
    // session is idle or meant for another device.
    const { status, profile } = this.session
    if (status === 'idle' || profile.deviceId !== deviceId)
      phone.disconnect(deviceId).catch(() => {})
  }

  /** A `BleError` has been through the guard and was emitted; a failure of the system keeps its number. */
  private async giveUp(failure: unknown, isCurrent: () => boolean) {
    const error = failure instanceof BleError
      ? failure
      : await guardEnvironment(this.manager, new BleError(bleCodeOf(failure) ?? BleErrorCode.CONNECTION_FAIL, OPERATION, { cause: failure }), isCurrent)
    // The guard may have taken time, and a newer attempt must not be reset for an older one's
    // failure. The profile stays, or `autoReconnect` would take the failed try for a call-off.
    if (isCurrent())
      this.reset({ connectWaiterError: error, emitBleConnectState: false, preserveConnectProfile: true })
  }

  private timeOut(deviceId: string) {
    const error = new BleError(BleErrorCode.CONNECT_TIMEOUT, 'autoReconnectBleDevice', { message: `等待蓝牙连接就绪确认超时：${deviceId}` })
    this.reset({ connectWaiterError: this.manager.announce(error), preserveConnectProfile: true }, 'connectConfirmTimeout')
  }

  private autoReconnect(profile: FullProfile, triesLeft: number) {
    // With `reconnectTimes` 2, tries run with 2 and then 1 left, and the second failure ends the
    // series.
    if (triesLeft <= 0)
      return
    this.reconnectTimer = setTimeout(() => this.connect(profile).catch((error: BleError) => {
      // A plain reset rejects with NO_CONNECTION, a reset to the default profile changes the
      // device, and a newer connect leaves its waiter; each means that the series is over.
      const wasCalledOff = error.code === BleErrorCode.NO_CONNECTION || this.session.profile.deviceId !== profile.deviceId || this.connectWaiter
      if (!wasCalledOff)
        this.autoReconnect(profile, triesLeft - 1)
    }), profile.reconnectInterval)
  }
}
