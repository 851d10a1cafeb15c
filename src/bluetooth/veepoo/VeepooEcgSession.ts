/*
 * Runs one ECG measurement at a time on a Veepoo watch. A start opens a round, which ties the
 * measurement to its listener and its command scope, and then sends the start command. A stop
 * silences the measurement, sends the stop command within the same scope and releases the round. A
 * reset releases it without a command.
 */
import type { CommandScope } from '../commands'
import type { EcgOperations, EcgSessionHandlers } from '../driver/ecg'
import type { VeepooChannel } from './VeepooCommandTransport'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { veepooSdkBridge } from '#phone/veepoo'
import { bluetoothLogger } from '../logger'
import { EcgMeasurement } from './EcgMeasurement'

/**
 * `scope` is missing until the watch has been claimed, and `stopped` until someone asks for a
 * stop.
 */
interface Round {
  measurement: EcgMeasurement
  stopListening: () => void
  scope?: CommandScope
  stopped?: Promise<void>
}

const setCollecting = (isEcgCollecting: boolean) => useWatchStatusStore().updateStatus({ isEcgCollecting })

/** Starts and stops the measurements of one driver. While one runs, the watch takes no other command. */
export class VeepooEcgSession implements EcgOperations {
  handlers: EcgSessionHandlers = {}
  private round?: Round

  constructor(private readonly manager: VeepooChannel) {}

  subscribeEcg = (handlers: EcgSessionHandlers = {}) => {
    this.handlers = handlers
  }

  startEcg = async () => {
    // A loop, since another start may get in while this one waits.
    while (this.round)
      await this.stopEcg()
    const measurement = new EcgMeasurement(this)
    // Set before anything is awaited, so that another start finds this round. Listening begins
    // before the command, so that no early notification is missed.
    const round: Round = this.round = { measurement, stopListening: this.manager.onNotification(measurement.hear) }
    bluetoothLogger.log('设备心电：已监听主测量数据', { notifySource: 'bleData' })
    try {
      veepooSdkBridge.notifyECG(measurement.hear)
      // Throws while other work holds the watch. The round is then released without a stop
      // command, as none was started.
      round.scope = this.manager.createCommandScope({ name: 'ecg', rejectOnConflict: true })
      await this.send('start_ecg', round)
    }
    catch (error) {
      this.release(round, 'ECG启动失败')
      bluetoothLogger.error('心电测量启动失败', { durationMs: measurement.durationMs, error })
      throw error
    }
    // A stop or reset may have come while the start command was awaited, and the store must not be
    // set back to collecting.
    if (!measurement.isOver)
      setCollecting(true)
    bluetoothLogger.success('心电测量启动成功', { durationMs: measurement.durationMs })
  }

  /** Joins a stop that is under way, so that no teardown cancels its command. Never rejects. */
  stopEcg = async () => {
    if (this.round)
      await (this.round.stopped ??= this.stop(this.round))
  }

  teardownEcg = async () => {
    await this.stopEcg()
    this.resetEcgSession()
  }

  resetEcgSession = () => {
    this.handlers = {}
    if (this.round)
      this.release(this.round, 'ECG会话已重置')
  }

  private send(instruction: 'start_ecg' | 'stop_ecg', { scope }: Round) {
    return this.manager.executeCommand({ instruction, scope, logContext: { isEcg: true } })
  }

  private async stop(round: Round) {
    const { measurement } = round
    const summary = { durationMs: measurement.durationMs, wearFailCount: measurement.wearFailCount }
    // Ended before the command is awaited, so that what the watch still sends meanwhile reaches no
    // handler.
    measurement.end()
    setCollecting(false)
    try {
      await this.send('stop_ecg', round)
      bluetoothLogger.success('心电停止测量', summary)
    }
    catch (error) {
      bluetoothLogger.error('设备停止心电测量失败', { ...summary, error })
    }
    // Also after a failed stop: a round left in place would keep `startEcg` in its loop.
    this.release(round)
  }

  private release(round: Round, reason?: string) {
    round.measurement.end()
    round.stopListening()
    round.scope?.cancel(reason)
    // A reset can free the place for a new round while the start of the old one is still pending.
    // When that start then fails, it must not clear the new round.
    if (this.round !== round)
      return
    this.round = undefined
    setCollecting(false)
  }
}
