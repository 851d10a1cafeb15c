import { bluetoothLogger } from '@/bluetooth/logger'

type Listener = (reason?: string) => void

/** Tells a transport that no one waits for its command any more. */
export class CancellationToken {
  private listeners = new Set<Listener>()
  private cancellation?: { reason?: string }

  /** After the cancellation the listener is called at once. Returns the function that removes it. */
  onCancel(listener?: Listener) {
    if (typeof listener !== 'function')
      return () => {}
    if (this.cancellation)
      listener(this.cancellation.reason)
    else
      this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  cancel(reason?: string) {
    if (this.cancellation)
      return
    this.cancellation = { reason }
    const listeners = [...this.listeners]
    this.listeners.clear()
    for (const listener of listeners) {
      try {
        listener(reason)
      }
      catch (error) {
        bluetoothLogger.error('设备指令取消监听执行失败', { reason, error })
      }
    }
  }
}
