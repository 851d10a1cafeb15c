/*
 * Holds the one connector in use, builds it when a kind of watch is asked for and ends it on a
 * switch or a disconnect. Switches and tear-downs run through a queue of promises, `lastWork`, so
 * a driver is built after the previous one has gone through its closing steps. A caller asks for
 * the driver with `get`, attaches its callbacks with `listen` and ends it with `release`.
 */
import type { WatchKind, WatchManager } from '../driver/contract'
import { withTimeout } from '@/utils/tools/timing'
import { safely } from '../driver/safely'

const REQUIRED_METHODS = ['connectDevice', 'close', 'destroy', 'on', 'off'] as const

const SWITCH_TEXTS = { before: '切换设备时执行旧设备断连前清理失败', close: '切换设备时断开旧设备失败' }
const DISCONNECT_TEXTS = { before: '主动断开前清理设备失败', close: '主动断开设备失败' }

/** Longer than a slow closing of the link. A vendor's kit that never answers must not keep every later connection out. */
const STEP_TIMEOUT_MS = 20_000

export interface DriverSlotHooks {
  createConnector: (kind: WatchKind) => WatchManager | undefined
  logContext: (reason: string) => object
}

export const isSameKind = (one: WatchKind, other: WatchKind) => one.watchType === other.watchType && one.deviceType === other.deviceType

/** Holds the one driver. A switch never overlaps another, nor the clean-up of a disconnect. */
export class DriverSlot {
  private held?: { driver: WatchManager, kind: WatchKind }
  private lastWork?: Promise<unknown>
  private detach?: () => void

  constructor(private readonly hooks: DriverSlotHooks) {}

  get driver() {
    return this.held?.driver
  }

  /** The driver for this kind of watch; one of another kind has to go. */
  async get(kind: WatchKind) {
    // The shortcut counts while nothing is queued: with a tear-down under way, the held driver may
    // fit and still be about to go. Queued callers check again in `switchTo`, so two requests for
    // one new kind share one driver.
    return (this.lastWork ? undefined : this.fitting(kind)) ?? this.inTurn(() => this.switchTo(kind))
  }

  /** Gives the driver that it has ended, if there was one. */
  release(reason: string) {
    return this.inTurn(() => this.tearDown(reason, DISCONNECT_TEXTS))
  }

  /** Replaces the earlier listeners. */
  listen(driver: WatchManager, listeners: Record<Parameters<WatchManager['on']>[0], (payload: any) => void>) {
    this.stopListening()
    const entries = Object.entries(listeners) as Parameters<WatchManager['on']>[]
    entries.forEach(entry => driver.on(...entry))
    this.detach = () => entries.forEach(entry => driver.off(...entry))
  }

  stopListening() {
    const { detach } = this
    this.detach = undefined
    detach?.()
  }

  private fitting(kind: WatchKind) {
    return this.held && isSameKind(this.held.kind, kind) ? this.held.driver : undefined
  }

  private inTurn<Result>(work: () => Promise<Result>) {
    const result = Promise.resolve(this.lastWork).then(work)
    // Swallows a failure, so that the next job runs after a rejected one, while the caller still
    // gets the rejection through `result`. A job queued meanwhile has replaced `lastWork`, which
    // must then stay.
    const settled: Promise<void> = result.catch(() => {}).then(() => {
      if (this.lastWork === settled)
        this.lastWork = undefined
    })
    this.lastWork = settled
    return result
  }

  private async switchTo({ watchType, deviceType }: WatchKind) {
    const kind = { watchType, deviceType }
    const fitting = this.fitting(kind)
    if (fitting)
      return fitting
    // Stands before the tear-down and outside `safely`: a refusal rejects the request and leaves
    // the old driver held with its listeners.
    await this.driver?.assertCanDisconnect?.({ reason: 'switch-manager' })
    await this.tearDown('switch-manager', SWITCH_TEXTS)

    const driver = this.hooks.createConnector(kind)
    if (!driver)
      throw new Error('设备管理器创建失败')
    if (REQUIRED_METHODS.some(method => typeof driver[method] !== 'function'))
      throw new Error('设备管理器未实现统一连接契约')
    this.held = { driver, kind }
    return driver
  }

  private async tearDown(reason: string, texts: typeof SWITCH_TEXTS) {
    const { driver } = this
    if (!driver)
      return
    const context = this.hooks.logContext(reason)
    const step = (failureText: string, work: () => unknown) =>
      safely(failureText, context, () => withTimeout(Promise.resolve(work()), STEP_TIMEOUT_MS, () => new Error('设备清理超时')))
    // First, so that the link going down in the steps below is not taken for a drop and answered
    // with a reconnect.
    this.stopListening()
    await step(texts.before, () => driver.beforeDisconnect?.({ reason }))
    await step(texts.close, () => driver.close())
    await step('销毁设备 Manager 失败', () => driver.destroy({ reason }))
    this.held = undefined
    return driver
  }
}
