/*
 * Runs ECG rounds on an X3 watch and passes its notifications on to the subscribed handlers.
 * Starts, stops and teardowns queue up, and each start first tears down what went before. It then
 * listens to the watch, claims a command scope, turns the notifications on and writes the start
 * command. The round lasts until the app stops it or the watch reports an end or a failure; the
 * store's collecting flag is lowered on each of these ways out. Only the last two reach the
 * handlers.
 */
import type { BleDataEvent } from '../ble/types'
import type { CommandScope } from '../commands'
import type { EcgOperations, EcgSessionHandlers } from '../driver/ecg'
import type { X3WatchManager } from './X3WatchManager'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { createEcgError, normalizeEcgWaveform } from '../driver/ecg'
import { safely } from '../driver/safely'
import { bluetoothLogger } from '../logger'
import { buildX3EcgSwitch } from './protocol/builders'
import { COMMANDS, ECG_NOTIFICATIONS } from './protocol/characteristics'
import { readX3EcgNotification } from './protocol/ecgNotification'

const SAMPLE_RATE = 250

function setCollecting(isEcgCollecting: boolean) {
  useWatchStatusStore().updateStatus({ isEcgCollecting })
}

export class X3EcgSession implements EcgOperations {
  private handlers: EcgSessionHandlers = {}
  private commandScope?: CommandScope
  private isSubscribed = false
  /** The start command has gone out. */
  private isStarted = false
  /** The watch has reported the start of this round. */
  private hasDeviceStarted = false
  private lastProgress = 0
  private startedAt = 0
  /**
   * The tail of the queue. It never rejects, so a failed operation does not block those behind it.
   */
  private lastOperation = Promise.resolve()

  constructor(private readonly manager: X3WatchManager) {}

  subscribeEcg(handlers: EcgSessionHandlers = {}) {
    this.handlers = handlers
  }

  /**
   * The handlers are read at the call, not in its turn: the teardown in between, or one queued
   * earlier, empties them. The start time is taken here too, so the logged duration includes the
   * wait.
   */
  startEcg() {
    const { handlers } = this
    const startedAt = Date.now()
    return this.inTurn(async () => {
      await this.teardown()
      this.handlers = handlers
      await this.start(startedAt)
    })
  }

  stopEcg() {
    return this.inTurn(() => this.stop())
  }

  teardownEcg() {
    return this.inTurn(() => this.teardown())
  }

  /**
   * Works at once, outside the queue, and writes nothing to the watch. To stop a running
   * measurement, teardownEcg has to be used.
   */
  resetEcgSession() {
    this.manager.off('bleData', this.onNotification)
    this.leaveRound()
    this.isSubscribed = false
    this.lastProgress = this.startedAt = 0
    this.cancelScope('ECG会话已重置')
    this.handlers = {}
  }

  /**
   * A start or a stop can wait a second for its write. A page that is left meanwhile must still stop the watch,
   * and its late teardown must not end the round of the next page.
   */
  private inTurn(operation: () => Promise<void>) {
    const turn = this.lastOperation.then(operation)
    this.lastOperation = turn.catch(() => {})
    // The caller gets the uncaught promise and so still learns of a failure.
    return turn
  }

  private async start(startedAt: number) {
    this.manager.on('bleData', this.onNotification)
    // With rejectOnConflict the start is refused, not queued, while something else such as a
    // report holds the watch.
    const scope = this.commandScope = this.manager.createCommandScope({ name: 'ecg', rejectOnConflict: true })
    try {
      // Set before the wait, so that a teardown turns the notifications off even if turning them
      // on failed midway.
      this.isSubscribed = true
      await this.manager.setCharacteristicNotifyState({ ...ECG_NOTIFICATIONS, state: true })
      await this.switchWatch('启动ECG采集', true, scope)
    }
    catch (error) {
      // The listener and isSubscribed stay as they are after a failure; the teardown at the head
      // of the next start clears them.
      this.cancelScope('ECG启动失败')
      bluetoothLogger.error('X3 心电采集启动失败', { durationMs: Date.now() - startedAt, error })
      throw error
    }
    this.isStarted = true
    this.startedAt = startedAt
    setCollecting(true)
    bluetoothLogger.success('X3 心电采集启动成功', { durationMs: Date.now() - startedAt })
  }

  private async stop() {
    if (!this.isStarted)
      return
    const context = { durationMs: Date.now() - this.startedAt, progress: this.lastProgress }
    // Comes before the stop is written: an end or a progress that arrives meanwhile finds both
    // flags down and is not passed on.
    this.leaveRound()
    await safely('X3 停止心电采集失败', context, async () => {
      await this.switchWatch('停止ECG采集', false, this.commandScope)
      bluetoothLogger.success('X3 心电采集停止成功', context)
    })
    this.closeScope()
  }

  private async teardown() {
    await this.stop()
    if (this.isSubscribed)
      await safely('X3 关闭心电通知失败', {}, () => this.manager.setCharacteristicNotifyState({ ...ECG_NOTIFICATIONS, state: false }))
    this.resetEcgSession()
  }

  private switchWatch(name: string, on: boolean, scope?: CommandScope) {
    return this.manager.executeCommand({ name, instruction: buildX3EcgSwitch(on), ...COMMANDS, scope, priority: 10, logContext: { isEcg: true } })
  }

  /**
   * An arrow property, so that on and off get the same function and this stays bound. Packets that
   * are no ECG notification fall through the switch.
   */
  private readonly onNotification = (packet: BleDataEvent) => {
    const notification = readX3EcgNotification(packet)
    switch (notification?.kind) {
      case 'start': return this.onStart()
      case 'progress': return this.onProgress(notification)
      case 'wave': return this.handlers.onWaveform?.(normalizeEcgWaveform({ deviceType: 'X3', samples: notification.samples, sampleRate: SAMPLE_RATE }))
      case 'end':
      case 'failure': return this.onEnd(notification.kind)
    }
  }

  private onStart() {
    // A repeated start must not set the progress back to 0 in mid-round.
    if (this.hasDeviceStarted)
      return
    this.hasDeviceStarted = true
    this.lastProgress = 0
    bluetoothLogger.log('X3心电设备开始本轮测量')
  }

  private onProgress({ bpm, progress }: { bpm: number, progress: number }) {
    if (!this.hasDeviceStarted)
      return bluetoothLogger.warn('X3心电忽略本轮开始前的迟到进度', { progress })
    // Equal values pass. After 30, a 20 or a 101 is dropped and a 50 goes through.
    if (progress > 100 || progress < this.lastProgress)
      return
    if (progress === 100 && this.lastProgress < 100)
      bluetoothLogger.success('心电测量完成', { progress })
    this.lastProgress = progress
    this.handlers.onProgress?.({ bpm, progress })
  }

  private onEnd(kind: 'end' | 'failure') {
    // Either flag will do, since the watch may report its start before the write of the command
    // has settled. With both down the round is over already, and a second end stays silent.
    if (!this.isStarted && !this.hasDeviceStarted)
      return
    const progress = this.lastProgress
    // The round is left and the scope released before the handlers are called, so they find the
    // watch free.
    this.leaveRound()
    this.closeScope()
    if (kind === 'end') {
      bluetoothLogger.log('X3 心电设备主动结束本轮测量', { progress })
      this.handlers.onEnd?.()
    }
    else {
      const error = createEcgError('ECG_MEASURE_FAILED')
      bluetoothLogger.warn('X3 心电设备上报测量失败', { progress, error })
      this.handlers.onError?.(error)
    }
  }

  private leaveRound() {
    this.isStarted = this.hasDeviceStarted = false
    setCollecting(false)
  }

  /**
   * If close throws, the scope is cancelled instead. Either way no scope is left to hold the
   * watch.
   */
  private closeScope() {
    try {
      this.commandScope?.close()
      this.commandScope = undefined
    }
    catch (error) {
      bluetoothLogger.warn('X3 心电设备结束时仍有未完成指令', { error })
      this.cancelScope('X3 心电设备已结束测量')
    }
  }

  private cancelScope(reason: string) {
    this.commandScope?.cancel(reason)
    this.commandScope = undefined
  }
}
