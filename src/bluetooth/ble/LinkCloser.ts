import type { BleManager } from './BleManager'
import { withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { bleCodeOf, BleError, BleErrorCode } from './errors'

const DISCONNECT_TIMEOUT = 5000
const ADAPTER_NOT_AVAILABLE = 10001
const NOTHING_TO_CLOSE: unknown[] = [BleErrorCode.ADAPTER_NOT_INIT, ADAPTER_NOT_AVAILABLE, BleErrorCode.NO_DEVICE, BleErrorCode.NO_CONNECTION]

/** Closes the physical link that the app has given up. While it stands, the device neither advertises nor takes a new one. */
export class LinkCloser {
  /** The closing under way. A connect waits for it, so there is never a second. */
  disconnectPromise?: Promise<void>
  private disconnectWaiter?: { deviceId: string, resolve: () => void }
  /** The device whose link the system has refused to close. */
  private leftOver?: string

  constructor(private readonly manager: BleManager) {}

  close(deviceId: string, stands: boolean) {
    this.disconnectPromise = this.closeNow(deviceId, stands).finally(() => this.disconnectPromise = this.disconnectWaiter = undefined)
    // A failure is emitted, and most callers don't wait.
    this.disconnectPromise.catch(() => {})
  }

  /** Before a connect, which would fail with "already connected". */
  closeLeftOver() {
    if (this.leftOver && !this.disconnectPromise)
      this.close(this.leftOver, true)
  }

  /** Without a device: all links are gone. */
  onGone(deviceId?: string) {
    if (!deviceId || deviceId === this.leftOver)
      this.leftOver = undefined
    if (!deviceId || deviceId === this.disconnectWaiter?.deviceId)
      this.disconnectWaiter?.resolve()
  }

  private async closeNow(deviceId: string, stands: boolean) {
    const failed = (message: string, cause: unknown) => this.manager.announce(new BleError(BleErrorCode.DISCONNECT_FAILED, 'closeBleDeviceConnection', { message, cause }))
    const gone = new Promise<void>(resolve => this.disconnectWaiter = { deviceId, resolve })
    // The system says nothing about a link that never stood.
    const closed = phone.disconnect(deviceId).then(() => stands ? gone : undefined)
    const timedOut = new Error('等待蓝牙物理断开超时')
    try {
      await withTimeout(Promise.race([gone, closed]), DISCONNECT_TIMEOUT, () => timedOut)
    }
    catch (failure) {
      if (failure === timedOut) {
        await this.manager.closeBluetooth({ resetState: false, treatNotInitAsSuccess: false, emitError: false })
          .catch(cause => Promise.reject(failed('蓝牙物理断开超时且关闭适配器失败', cause)))
      }
      else if (stands && !NOTHING_TO_CLOSE.includes(bleCodeOf(failure))) {
        this.leftOver = deviceId
        throw failed('关闭蓝牙物理连接失败', failure)
      }
    }
  }
}
