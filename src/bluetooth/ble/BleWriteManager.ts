/*
 * Queues writes and sends them over the current link. The end of a write or of a pause starts the
 * next: `runNext` takes the head of the queue, and `carryOut` readies the link, splits the bytes
 * and sends the pieces with retries. `running` is both the lock of the queue and a token, since a
 * write goes on only while it is still the one held there. A reset takes that place away, so work
 * under way finds itself overtaken and ends.
 */
import type { BleManager } from './BleManager'
import type { WriteOptions } from './types'
import { sleep, withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { hexToBytes } from '../hex'
import { BleError, BleErrorCode } from './errors'
import { isPositive } from './profile'

interface PendingWrite {
  options: WriteOptions
  resolve: () => void
  reject: (error: unknown) => void
}

const OPERATION = 'writeData'
/** What fits into one packet without a larger MTU. */
const DEFAULT_CHUNK_SIZE = 20
/** A write that the system never answers would hold up the queue for as long as the link stands. */
const ATTEMPT_TIMEOUT = 10000

/** Writes one at a time, in the order of the calls, with a pause after each. Only urgent writes go ahead and skip it. */
export class BleWriteManager {
  writeDelay = 1000
  /**
   * Counts the repeats after the first attempt, so a piece is tried up to 6 times.
   */
  retryTimes = 5
  retryDelay = 1000

  private writeQueue: PendingWrite[] = []
  private running?: PendingWrite
  private pauseTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly manager: BleManager) {}

  write(options: WriteOptions) {
    return new Promise<void>((resolve, reject) => {
      // An urgent write goes behind the urgent ones already waiting: with A1 and 03 queued, A2
      // gets place 1 and the order becomes A1, A2, 03.
      const place = options.urgent ? this.writeQueue.filter(waiting => waiting.options.urgent).length : this.writeQueue.length
      this.writeQueue.splice(place, 0, { options, resolve, reject })
      void this.runNext()
    })
  }

  /** What was meant for one link never reaches the next. */
  reset(reason?: BleError) {
    // The running write is rejected too. When its work ends later, settling the promise again has
    // no effect.
    const writes = this.running ? [this.running, ...this.writeQueue] : this.writeQueue
    clearTimeout(this.pauseTimer)
    this.writeQueue = []
    this.running = this.pauseTimer = undefined
    writes.forEach(write => write.reject(reason ?? new BleError(BleErrorCode.DEVICE_NOT_CONNECTED, OPERATION)))
  }

  private async runNext() {
    const [write] = this.writeQueue
    // Looking at the head is enough, because urgent writes stand first. A call that comes too
    // early just returns, as the end of the running write or the pause timer calls again.
    if (!write || this.running || (this.pauseTimer && !write.options.urgent))
      return
    this.running = this.writeQueue.shift()
    const isCurrent = () => this.running === write
    try {
      await this.carryOut(write.options, isCurrent)
      // The pause must be set before the queue moves on below, or the next write would go out at
      // once.
      if (isCurrent() && !write.options.urgent)
        this.pause()
      write.resolve()
    }
    catch (error) {
      write.reject(error)
    }
    // After a reset a newer write may hold the place, which must not be cleared for it.
    if (isCurrent()) {
      this.running = undefined
      void this.runNext()
    }
  }

  private pause() {
    this.pauseTimer = setTimeout(() => {
      this.pauseTimer = undefined
      void this.runNext()
    }, this.writeDelay)
  }

  private async carryOut(options: WriteOptions, isCurrent: () => boolean) {
    const { manager } = this
    const { ctx, gatt } = manager
    if (!ctx.bluetoothState && !await manager.initBluetooth())
      throw manager.announce(new BleError(BleErrorCode.INITIALIZATION_FAIL, OPERATION))
    gatt.requireLink(OPERATION)
    const { profile } = ctx.connectionSession
    const serviceId = options.serviceId || profile.serviceId
    const writeCharacteristicId = options.characteristicId || profile.writeCharacteristicId
    await manager.ensureBleReadyForWrite({ serviceId, writeCharacteristicId })
    // The link may have been lost during the wait above, and this write must not go to a new one.
    if (!isCurrent())
      return
    const { address, properties } = gatt.locate(OPERATION, serviceId, writeCharacteristicId)
    // The app runtime reports no `writeNoResponse`, so there the system chooses: a type that the device lacks would fail.
    const writeType = options.writeType ?? (properties.writeNoResponse ? properties.write ? 'write' : 'writeNoResponse' : undefined)
    for (const piece of this.piecesOf(options))
      await gatt.onLink(BleErrorCode.WRITE_FAILED, OPERATION, () => this.withRetries(() => phone.write(address, piece, writeType), isCurrent))
  }

  private piecesOf({ hexValue = '', chunked, chunkSize }: WriteOptions) {
    const unreadable = (cause?: unknown) => this.manager.announce(new BleError(BleErrorCode.DATA_CONVERSION_FAILED, OPERATION, { cause }))
    let bytes: Uint8Array
    try {
      bytes = hexToBytes(hexValue)
    }
    catch (cause) {
      throw unreadable(cause)
    }
    // Without this check an empty value would give no pieces, and the write would resolve with
    // nothing sent.
    if (!bytes.length)
      throw unreadable()
    // 5 bytes with a chunk size of 2 give 3 pieces, from 0, 2 and 4, the last with one byte.
    const size = !chunked ? bytes.length : isPositive(chunkSize) ? chunkSize : DEFAULT_CHUNK_SIZE
    return Array.from({ length: Math.ceil(bytes.length / size) }, (_, index) => bytes.subarray(index * size, (index + 1) * size))
  }

  private async withRetries(attempt: () => Promise<void>, isCurrent: () => boolean) {
    // A write that has lost its place leaves the loop without an error, as `reset` has already
    // rejected its promise.
    for (let retries = 0; isCurrent(); retries++) {
      try {
        return await withTimeout(attempt(), ATTEMPT_TIMEOUT, () => new BleError(BleErrorCode.OPERATE_TIME_OUT, OPERATION))
      }
      catch (failure) {
        if (retries >= this.retryTimes)
          throw failure
        await sleep(this.retryDelay)
      }
    }
  }
}
