import type { CharacteristicAddress } from '#phone/ble'
import { BleErrorCode } from '@/bluetooth/ble/errors'
import { toast } from '@/utils/toast'
import { isIOS, systemName } from '@/utils/tools/system'
import { write } from '#phone/ble'

/** What a write adds to its bytes. */
const WRITE_HEADER_SIZE = 3
const LARGEST_PAYLOAD = 244
const IOS_PAYLOAD = 185
const UNKNOWN_MTU_PAYLOAD = 23
const WRITE_TIMEOUT_MS = 5000
const MAX_RESENDS = 10
const FIRST_RESEND_DELAY_MS = 50
const IOS_INTERVAL_MS = 30
const PROGRESS_STEP = 500

interface SendItem {
  address: CharacteristicAddress
  data: Uint8Array
}

type Outcome = 'sent' | 'no answer' | { failure: any }

const codeOf = (failure: any): number | undefined => failure?.errCode ?? failure?.errorCode
/** The system names a link that breaks under a write otherwise than one that was gone before. */
const isLinkGone = (failure: unknown) => [BleErrorCode.CONNECTION_FAIL, BleErrorCode.NO_CONNECTION].includes(codeOf(failure) as never)

/**
 * All that RCSP sends to a watch, in packets that fit the link and strictly one after the other. No one hears of a packet
 * that is given up: the protocol above notices the gap.
 */
export class BleDataSender {
  private readonly mtus = new Map<string, number>()
  /** Another list takes its place when it is given up, so that whoever still works on the old one stops. */
  private queue: SendItem[] = []
  private isSending = false
  private endPause = () => {}
  private dropCount = 0
  private sentCount = 0
  private loggedPayload = 0
  private startTime = 0

  setMtu(deviceId: string, mtu: number) {
    this.mtus.set(deviceId, mtu)
  }

  resetStats() {
    this.dropCount = this.sentCount = this.loggedPayload = 0
    this.startTime = Date.now()
  }

  /** False for no bytes. It doesn't wait for the writes. */
  sendData(deviceId: string, serviceId: string, characteristicId: string, bytes: Uint8Array) {
    const address = { deviceId, serviceId: serviceId.toUpperCase(), characteristicId: characteristicId.toUpperCase() }
    const payload = this.payloadSize(deviceId)
    for (let start = 0; start < bytes.length; start += payload)
      this.queue.push({ address, data: bytes.slice(start, start + payload) })
    if (bytes.length && !this.isSending)
      void this.work(this.queue)
    return bytes.length > 0
  }

  /** Gives up all that still waits. */
  clear() {
    this.queue = []
    this.isSending = false
    this.endPause()
  }

  private payloadSize(deviceId: string) {
    const mtu = this.mtus.get(deviceId)
    const payload = isIOS() ? IOS_PAYLOAD : mtu ? Math.min(mtu - WRITE_HEADER_SIZE, LARGEST_PAYLOAD) : UNKNOWN_MTU_PAYLOAD
    if (payload !== this.loggedPayload)
      console.log(`[OTA发送] 单包payload=${payload} 平台=${systemName() || 'android'} 协商MTU=${mtu ?? 'unknown'}`)
    return this.loggedPayload = payload
  }

  private async work(queue: SendItem[]) {
    this.isSending = true
    for (let item = queue.shift(); item; item = queue.shift()) {
      await (isIOS() ? this.submit(item, queue) : this.writePacket(item, queue))
      if (this.queue !== queue)
        return
    }
    this.isSending = false
  }

  private async writePacket(item: SendItem, queue: SendItem[]) {
    const { length } = item.data
    for (let resends = 0; ; resends++) {
      const startedAt = Date.now()
      const outcome = await this.writeOnce(item)
      if (this.queue !== queue)
        return
      if (outcome === 'sent')
        return this.countSent()
      if (outcome === 'no answer')
        return this.drop(`写包无回调超时，放弃该包`, length)
      this.logFailure(outcome.failure, length, Date.now() - startedAt, resends)
      if (isLinkGone(outcome.failure))
        return this.stop(outcome.failure)
      if (resends === MAX_RESENDS)
        return this.drop(`重试${MAX_RESENDS}次仍失败，放弃该包`, length)
      const delay = FIRST_RESEND_DELAY_MS * 2 ** resends
      console.debug(`重发数据 retryNum = ${resends + 1} 退避 ${delay}ms`)
      await this.pause(delay).over
      if (this.queue !== queue)
        return
    }
  }

  private async writeOnce({ address, data }: SendItem): Promise<Outcome> {
    const written = write(address, data, 'writeNoResponse').then(() => 'sent' as const, failure => ({ failure }))
    const limit = this.pause(WRITE_TIMEOUT_MS)
    const outcome = await Promise.race([written, limit.over.then(() => 'no answer' as const)])
    limit.end()
    return outcome
  }

  /** iOS answers too late to wait for it. By then the next packets are on their way, so none can be sent again. */
  private async submit({ address, data }: SendItem, queue: SendItem[]) {
    const startedAt = Date.now()
    write(address, data).catch((failure) => {
      if (this.queue !== queue)
        return
      this.logFailure(failure, data.length, Date.now() - startedAt, 0)
      isLinkGone(failure) ? this.stop(failure) : this.drop('iOS 开环写失败，无法按序重发', data.length)
    })
    this.countSent()
    await this.pause(IOS_INTERVAL_MS).over
  }

  private stop(failure: unknown) {
    console.error('[OTA发送] 设备已断开，停止发送队列')
    if (codeOf(failure) === BleErrorCode.CONNECTION_FAIL)
      toast('设备已断开')
    this.dropCount++
    this.clear()
  }

  private drop(reason: string, length: number) {
    this.dropCount++
    console.error(`[OTA发送] ${reason} -> 数据流已损坏！累计丢包=${this.dropCount} len=${length}`)
  }

  private logFailure(failure: unknown, length: number, elapsed: number, resends: number) {
    console.log(`[OTA写完成] fail ${elapsed}ms len=${length} err=${JSON.stringify(failure)}`)
    console.error(`发送数据失败：->\terr=${JSON.stringify(failure)} retryNum = ${resends}`)
  }

  private countSent() {
    if (++this.sentCount % PROGRESS_STEP)
      return
    const seconds = this.startTime ? (Date.now() - this.startTime) / 1000 : 0
    const rate = seconds ? (this.sentCount / seconds).toFixed(1) : '0'
    console.log(`[OTA发送进度] 已发=${this.sentCount}包 丢包=${this.dropCount} 队列剩余=${this.queue.length} 耗时=${seconds.toFixed(1)}s 速率=${rate}包/s`)
  }

  private pause(ms: number) {
    let end = () => {}
    const over = new Promise<void>((resolve) => {
      const timer = setTimeout(resolve, ms)
      end = () => {
        clearTimeout(timer)
        resolve()
      }
    })
    this.endPause = end
    return { over, end }
  }
}
