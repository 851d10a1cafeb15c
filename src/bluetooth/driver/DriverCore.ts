import type { CommandScope, ScopeOptions } from '../commands'
import type { ConnectDeviceParams, Ending, WatchLinkEvent } from './contract'
import type { DriverOptions, ExecuteOptions } from './options'
import type { WatchReportOptions } from '@/domain/watch/uploads'
import { WatchConnectState } from '@/domain/watch/connectState'
import { appCache } from '@/utils/cache'
import { toast } from '@/utils/toast'
import { bleCodeOf, BleErrorCode, isEnvironmentCode } from '../ble/errors'
import { CommandErrorCode, DeviceCommandQueue } from '../commands'
import { bluetoothLogger } from '../logger'
import { isClearingOwed, settleClearing } from '../owedClearings'
import { createAbortError } from '../report'
import { STRANDED_ADVICE, strandedWatch } from '../strandedWatches'
import { initialiseDevice } from './initialise'
import { safely } from './safely'

/** What all drivers do alike. Its operations are bound, so that a driver can offer them as its own: `destroy = this.core.destroy`. */
export class DriverCore<Command extends object> {
  /** Raised by every link event, disconnect and destruction: work that began under an older number stops. */
  connectionGeneration = 0
  /** Open during the initialisation. Besides its own commands, only those of a clearing join it: a page's wait for its end. */
  deviceInitScope?: CommandScope<Command>
  readonly commandQueue: DeviceCommandQueue<Command>

  private readonly listeners: [event: any, listener: (payload: any) => void][]
  /** The address of the watch at the other end. While pairing it is unknown: the system's id may be all there is. */
  private address?: string
  private isEnding = false
  private clearing?: Promise<void>

  constructor(readonly options: DriverOptions<Command>) {
    const { owner, transport, interCommandDelayMs, listeners } = options
    this.commandQueue = new DeviceCommandQueue({ owner, interCommandDelayMs, executor: (command, context) => transport.execute({ ...command, ...context }) })
    this.listeners = Object.entries({ bleConnectState: (event: WatchLinkEvent) => this.onLinkChange(event), ...listeners })
  }

  /** Every `connectDevice` calls it, with its own parameters, before it makes the link. */
  initListeners = ({ deviceId, isPairing }: ConnectDeviceParams) => {
    if (!isPairing)
      this.address = deviceId
    this.detachListeners()
    this.listeners.forEach(([event, listener]) => this.options.link.on(event, listener))
  }

  /** Silent for what a dialog explains (Bluetooth off, no permission), and when the app itself has called the connection off. */
  toastConnectFailure = (failure: unknown, { code = bleCodeOf(failure), silentCode = BleErrorCode.INITIALIZATION_FAIL }: { code?: number, silentCode?: number } = {}) => {
    if (!this.isEnding && code !== silentCode && !isEnvironmentCode(code))
      toast(strandedWatch(this.address ?? '') ? STRANDED_ADVICE : '连接失败，设备请靠近手机')
  }

  executeCommand = <Result = unknown>(options: ExecuteOptions<Command>) => {
    const { name, timeout, priority, expectedErrorCodes, logContext, scope, ...fields } = options
    const command = fields as Command
    const { name: usualName, ...description } = this.options.describeCommand(command, name)
    return this.commandQueue.enqueue<Result>({
      name: name || usualName,
      timeout,
      priority,
      expectedErrorCodes,
      scope,
      logContext: { ...logContext, ...description, request: logContext?.request ?? description.request },
      command: this.options.completeCommand?.(command) ?? command,
    })
  }

  createCommandScope = (options: ScopeOptions) => this.commandQueue.createScope(options)

  clearCommandQueue = (message = this.options.texts.queueCleared, code?: number) => this.commandQueue.clear(message, code)

  /** Runs by itself on every new link. Rejects when it fails; the weather and the report follow without being awaited. */
  initialise = (link?: WatchLinkEvent): Promise<void> => initialiseDevice(this, link)

  /** Joins a clearing that is under way. One that fails is logged, and stays owed. */
  clearIfOwed = async () => {
    if (this.address && isClearingOwed(this.address))
      await (this.clearing ??= this.clear(this.address).finally(() => this.clearing = undefined))
  }

  /** The account may have another watch or user by now, while the old link is still up: its readings must not go there. */
  reportData = async (options: WatchReportOptions = {}) => {
    const { id, bluetooth, deviceType } = appCache.get('user-info') || {}
    this.address ||= bluetooth ?? undefined
    if (bluetooth && bluetooth.toUpperCase() !== this.address?.toUpperCase())
      throw createAbortError('已连接的手表不是当前绑定的手表')
    if (this.options.clearHistory && this.address && isClearingOwed(this.address))
      throw createAbortError('绑表后的设备历史数据尚未清理')
    return this.options.report.run({ ...options, userId: id, deviceId: bluetooth ?? undefined, deviceType: deviceType ?? undefined })
  }

  abortReport = (reason?: string) => this.options.report.abort(reason)

  beforeDisconnect = async ({ reason = 'active-disconnect' }: Ending = {}) => {
    const { ecg, texts } = this.options
    this.isEnding = true
    this.connectionGeneration++
    if (ecg)
      await safely(texts.ecgTeardownFailed, { reason }, () => ecg.teardownEcg())
    await this.abortReport(reason)
  }

  destroy = async ({ reason = 'manager-destroy' }: Ending = {}) => {
    const { ecg, texts, transport, onDestroy } = this.options
    this.isEnding = true
    this.connectionGeneration++
    await safely(texts.detachFailed, { reason }, () => {
      onDestroy?.(reason)
      this.detachListeners()
    })
    await safely(texts.abortFailed, { reason }, () => this.abortReport(reason))
    await safely(texts.queueDestroyFailed, { reason }, () => {
      ecg?.resetEcgSession()
      this.commandQueue.destroy(texts.destroyed + reason)
      transport.destroy()
    })
  }

  private async clear(deviceId: string) {
    try {
      // An initialisation waits for the clearing, whose commands must therefore not wait for its end.
      await this.options.clearHistory?.(options => this.executeCommand({ ...options, scope: this.deviceInitScope?.isClosed ? undefined : this.deviceInitScope }))
      settleClearing(deviceId)
      bluetoothLogger.success('绑表后的设备历史数据清理完成', { deviceId })
    }
    catch (error) {
      bluetoothLogger.error('绑表后的设备历史数据清理失败', { deviceId, error })
    }
  }

  private detachListeners() {
    this.listeners.forEach(([event, listener]) => this.options.link.off(event, listener))
  }

  private onLinkChange(event: WatchLinkEvent) {
    const { ignoresLink, dropsOnAnyState } = this.options
    if (ignoresLink?.())
      return
    if (event.state === WatchConnectState.CONNECTED)
      this.onLinkUp(event)
    else if (dropsOnAnyState || event.state === WatchConnectState.WAITING || event.state === WatchConnectState.IN_DISCONNECTING)
      this.onLinkDown(event)
  }

  private onLinkUp(event: WatchLinkEvent) {
    const { texts, onLinkUp } = this.options
    this.connectionGeneration++
    // A link that comes up while the driver is on its way out is closed in a moment.
    if (this.isEnding || !this.commandQueue.nextGeneration(texts.newLink) || onLinkUp?.(event) === false)
      return
    // Its failure is logged already.
    this.initialise(event).catch(() => {})
  }

  private onLinkDown(event: WatchLinkEvent) {
    const { texts, ecg, reportDropReason, onLinkDown } = this.options
    this.connectionGeneration++
    void this.abortReport(reportDropReason?.() ?? texts.linkDropped)
    ecg?.resetEcgSession()
    this.clearCommandQueue(texts.linkDropped, CommandErrorCode.DISCONNECTED)
    onLinkDown?.(event)
  }
}
