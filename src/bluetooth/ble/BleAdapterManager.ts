import type { BleManager } from './BleManager'
import type { AdapterState } from '#phone/ble'
import { withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { checkBleEnvironment, lacksBlePermission } from './environment'
import { reportEnvironmentFault } from './environmentGuard'
import { bleCodeOf, BleError, BleErrorCode } from './errors'

export interface CloseOptions {
  resetState?: boolean
  treatNotInitAsSuccess?: boolean
  emitError?: boolean
}

const CLOSE_TIMEOUT = 10000

export class BleAdapterManager {
  private initializationPromise?: Promise<boolean>
  private adapterClosePromise?: Promise<true>
  private areListenersAdded = false
  /** What the listeners of "bleState" believe. The system also reports when only the discovery has started or stopped. */
  private knownAvailable?: boolean

  constructor(private readonly manager: BleManager) {}

  /** False when the adapter can't be used; the user has then been told why. */
  async open(): Promise<boolean> {
    // Not a part of the opening, for which a closing waits: the user may take any time to answer.
    if (lacksBlePermission() && !await this.obtainPermission())
      return false
    if (this.adapterClosePromise)
      await this.adapterClosePromise.catch(() => {})
    if (this.manager.ctx.bluetoothState && phone.isAdapterOpen())
      return true
    return this.initializationPromise ??= this.openNow().finally(() => this.initializationPromise = undefined)
  }

  /** Resets before it closes, so that what is asked for meanwhile survives, and opens the adapter again. */
  close({ resetState = true, treatNotInitAsSuccess = true, emitError = true }: CloseOptions = {}): Promise<true> {
    this.manager.scan.halt()
    this.manager.cancelAutoReconnect()
    if (resetState)
      this.manager.resetInternalState()
    return this.adapterClosePromise ??= this.closeNow(treatNotInitAsSuccess)
      .catch(error => Promise.reject(emitError ? this.manager.announce(error) : error))
      .finally(() => this.adapterClosePromise = undefined)
  }

  private async obtainPermission() {
    const failure = await checkBleEnvironment().then(() => undefined, cause => cause)
    if (!lacksBlePermission())
      return true
    await reportEnvironmentFault(this.manager, 'initBluetooth', failure)
    return false
  }

  private async openNow() {
    const { ctx } = this.manager
    // Before the opening, which fails while Bluetooth is off: the app must hear when it is switched on.
    this.addListeners()
    let cause: unknown
    try {
      await phone.openAdapter()
      ctx.bluetoothState = (await phone.getAdapterState()).available
    }
    catch (failure) {
      cause = failure
      ctx.bluetoothState = false
    }
    if (!ctx.bluetoothState) {
      await reportEnvironmentFault(this.manager, 'initBluetooth', cause)
      return false
    }
    this.knownAvailable ??= true
    return true
  }

  private async closeNow(treatNotInitAsSuccess: boolean) {
    const { ctx, connection } = this.manager
    const failed = (details: { message?: string, cause?: unknown }) => new BleError(BleErrorCode.SYSTEM_ERROR, 'closeBluetooth', details)
    const closing = Promise.resolve(this.initializationPromise).then(phone.closeAdapter).catch((cause) => {
      const wasClosed = !ctx.bluetoothState || (treatNotInitAsSuccess && bleCodeOf(cause) === BleErrorCode.ADAPTER_NOT_INIT)
      if (!wasClosed)
        throw failed({ cause })
    })
    await withTimeout(closing, CLOSE_TIMEOUT, () => failed({ message: '关闭蓝牙适配器超时' }))
    ctx.bluetoothState = false
    this.knownAvailable = undefined
    connection.onAdapterLost()
    return true as const
  }

  private addListeners() {
    if (this.areListenersAdded)
      return
    const { scan, connection, gatt } = this.manager
    phone.onAdapterState(state => this.onStateChange(state))
    phone.onDevicesFound(devices => scan.onScanResult(devices))
    phone.onLinkChange(change => connection.onLinkChange(change))
    phone.onValueChange(change => gatt.onValueChange(change))
    this.areListenersAdded = true
  }

  private onStateChange({ available }: AdapterState) {
    const { manager } = this
    if (this.adapterClosePromise)
      return
    manager.ctx.bluetoothState = available
    if (available === this.knownAvailable)
      return
    this.knownAvailable = available
    manager.emit('bleState', available)
    if (!available) {
      manager.scan.halt()
      manager.connection.onAdapterLost(new BleError(BleErrorCode.SYS_BLE_SWITCH_OFF, 'onBluetoothStateChange'))
    }
  }
}
