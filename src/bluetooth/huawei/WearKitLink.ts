import type { WatchLinkEvent } from '../driver/contract'
import type { HuaweiKitFailure, HuaweiKitResult, WearKitEvent, WearKitFields } from '#phone/huaweiWear'
import { toast } from '@/utils/toast'
import { isAndroid } from '@/utils/tools/system'
import { createWearKit } from '#phone/huaweiWear'
import { PendingConnect } from '../driver/PendingConnect'
import { bluetoothLogger } from '../logger'
import { isWithin } from './isWithin'

type Listener = (payload: any) => void

const CONNECT_TIMEOUT_MS = 20_000
const KIT_START_MS = 2000

/** The wear kit's link to the watch: its events, and the connect that waits for it. */
export class WearKitLink {
  readonly huaweiWearKit = createWearKit()

  private readonly handleMap = new Map<Listener, { event: WearKitEvent, handleId: number }>()
  private readonly pending = new PendingConnect<Pick<WatchLinkEvent, 'state'>>()
  /** Runs from the start of a connect until the link is up. */
  private connectTimer?: ReturnType<typeof setTimeout>
  private androidConnectStart = 0
  private request?: object

  on(event: WearKitEvent, listener: Listener) {
    this.off(listener)
    const handleId = this.huaweiWearKit?.on(event, listener)
    if (handleId)
      this.handleMap.set(listener, { event, handleId })
    return handleId
  }

  off(listener: Listener) {
    const handle = this.handleMap.get(listener)
    this.handleMap.delete(listener)
    if (handle)
      this.huaweiWearKit?.off(handle.event, handle.handleId)
  }

  /** The promise stays open once the link is up: the driver ends it with `resolve` or `fail`. */
  connect(request: WearKitFields['connectDevice'], onFailure: (code?: number) => void) {
    const outcome = this.pending.open()
    this.request = request
    this.stopTimer()
    this.connectTimer = setTimeout(() => {
      this.fail(new Error('华为手表连接超时'))
      toast('连接超时，请重试')
    }, CONNECT_TIMEOUT_MS)
    this.androidConnectStart = isAndroid() ? Date.now() : 0

    const error = (failure: HuaweiKitFailure) => {
      bluetoothLogger.error('华为设备连接失败', { error: failure })
      // The failure of a connect that was replaced or called off concerns no one.
      if (this.request !== request)
        return
      this.fail(failure)
      onFailure(failure?.resultCode ?? failure?.code)
    }
    try {
      this.huaweiWearKit!.connectDevice({ ...request, success() {}, error })
    }
    catch (failure) {
      error(failure as HuaweiKitFailure)
    }
    return outcome
  }

  onLinkUp() {
    this.stopTimer()
  }

  /** While its timer runs, a connect may still succeed. */
  onLinkDown() {
    if (this.connectTimer === undefined)
      this.fail(new Error('华为设备在初始化期间断开连接'))
  }

  resolve(result: Pick<WatchLinkEvent, 'state'>) {
    this.stopTimer()
    this.pending.resolve(result)
  }

  fail(error: unknown) {
    this.stopTimer()
    this.pending.reject(error)
  }

  /** The kit's start can send the app to the background for a moment, and the disconnect for that must not cut the fresh link. */
  assertCanDisconnect(reason: string) {
    if (!isWithin(KIT_START_MS, this.androidConnectStart))
      return
    const error = new Error('Huawei SDK 初始化重启保护期内不允许断开连接')
    bluetoothLogger.error('Huawei SDK 初始化导致 App 重启，拒绝 onHide 触发的断开', { error, reason })
    throw error
  }

  async close(identify: string) {
    this.callOff('调用 close 方法，华为手表连接已取消')
    const kit = this.huaweiWearKit
    if (!kit)
      return
    try {
      const result = await new Promise<HuaweiKitResult>((success, error) => kit.disconnectDevice({ identify, success, error }))
      bluetoothLogger.success('华为蓝牙连接断开成功', { resultCode: result?.resultCode })
      return result
    }
    catch (error) {
      bluetoothLogger.error('断开连接失败', { error })
      throw error
    }
  }

  destroy(message: string) {
    this.callOff(message)
    for (const listener of [...this.handleMap.keys()])
      this.off(listener)
  }

  private callOff(message: string) {
    this.request = undefined
    this.fail(new Error(message))
  }

  private stopTimer() {
    clearTimeout(this.connectTimer)
    this.connectTimer = undefined
  }
}
