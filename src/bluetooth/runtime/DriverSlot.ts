import type { WatchKind, WatchManager } from '../driver/contract'
import { safely } from '../driver/safely'

const REQUIRED_METHODS = ['connectDevice', 'close', 'destroy', 'on', 'off'] as const

const SWITCH_TEXTS = { before: '切换设备时执行旧设备断连前清理失败', close: '切换设备时断开旧设备失败' }
const DISCONNECT_TEXTS = { before: '主动断开前清理设备失败', close: '主动断开设备失败' }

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
    this.stopListening()
    await safely(texts.before, context, () => driver.beforeDisconnect?.({ reason }))
    await safely(texts.close, context, () => driver.close())
    await safely('销毁设备 Manager 失败', context, () => driver.destroy({ reason }))
    this.held = undefined
    return driver
  }
}
