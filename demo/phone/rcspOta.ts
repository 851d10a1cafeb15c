// The library that decides the course of an upgrade of an X5 or ET620.
import type * as Real from '@/platform/rcspOta'
import { offerPlugin } from './plugin'

export * from '@/platform/rcspOta'

const LINK_END_MS = 6000
const AFTER_LINK_END_MS = 300
const RECONNECT_TIMEOUT_MS = 80_000
const ANSWER_TIMEOUT_MS = 20_000
const REBOOT_MS = 100
/**
 * Progress stops here while blocks are sent; 100 is reported after the device has confirmed the
 * firmware.
 */
const HELD_PROGRESS = 99.9
const [BOOT_LOADER, FIRMWARE] = [0, 1]
const [COMPLETE, BOOT_LOADER_TAKEN] = [0, 128]

const failures = {
  noData: [-1, '固件数据为空'],
  offline: [-2, '设备已断开'],
  refused: [-3, '设备拒绝升级'],
  silent: [-4, '等待设备命令超时'],
  damaged: [-5, '设备校验固件失败'],
  reconnect: [-6, '回连设备超时'],
} as const

/**
 * One upgrade, driven by the device's answers and block requests. callbacks is set exactly while
 * it runs, message once a reconnect is planned, and isAway while that reconnect is awaited. A
 * single timer serves all waits, so starting one cancels the one before.
 */
class Course implements Real.OtaCourse {
  private info?: Real.UpgradeInfo
  private config!: Real.OtaConfig
  private callbacks?: Real.OtaCallbacks
  private timer?: ReturnType<typeof setTimeout>
  private message?: Real.ReconnectMessage
  private isAway = false

  constructor(private readonly operations: Real.OtaOperations) {}

  isOTA = () => !!this.callbacks

  startOTA(config: Real.OtaConfig, callbacks: Real.OtaCallbacks) {
    this.config = config
    this.callbacks = callbacks
    // These two checks fail before onStartOTA, so the app hears nothing but onError.
    if (!config.updateFileData.length)
      return this.fail('noData')
    if (!this.operations.isDeviceConnected())
      return this.fail('offline')
    callbacks.onStartOTA()
    this.operations.readUpgradeFileFlag(this.hear(({ offset, len }) => {
      // The device names the part of the file it wants to inspect: offset 100 and len 50 give
      // bytes 100 to 149. Two zeros mean it wants none, and it gets the communication way as a
      // single byte.
      const bytes = offset || len ? config.updateFileData.slice(offset, offset + len) : Uint8Array.of(config.communicationWay)
      this.operations.inquiryDeviceCanOTA(bytes, this.hear(result => result ? this.fail('refused') : this.choose()))
    }))
  }

  /**
   * Only a running upgrade of a device with double backup can be cancelled. True means that the
   * exit was requested; onCancelOTA follows when the device answers.
   */
  cancelOTA() {
    if (!this.isOTA() || !this.info?.isSupportDoubleBackup)
      return false
    this.operations.exitUpdateMode(this.hear(() => this.end()?.onCancelOTA()))
    return true
  }

  release() {
    this.end()
  }

  onDeviceInit(info: Real.UpgradeInfo | undefined, isInit: boolean) {
    // The info is kept even when no upgrade runs, because choose needs it later.
    this.info = info
    if (!this.isOTA() || !this.isAway)
      return
    this.isAway = false
    this.message = undefined
    if (!isInit)
      return this.fail('offline')
    // Back from the reconnect, a device that no longer demands an upgrade is finished. Otherwise
    // the firmware itself follows, with its progress starting from 0.
    if (!info?.isMandatoryUpgrade)
      return this.end()?.onStopOTA()
    this.callbacks!.onProgress(FIRMWARE, 0)
    this.enterUpdateMode()
  }

  /**
   * A lost link is a failure unless a reconnect is planned. If it is, the loss shortens the
   * remaining wait to 300 ms; once the app has been asked to reconnect, that timeout keeps
   * running.
   */
  onDeviceDisconnect() {
    if (!this.message)
      return this.fail('offline')
    if (!this.isAway)
      this.wait(AFTER_LINK_END_MS, () => this.askForReconnect())
  }

  gainFileBlock(offset: number, length: number) {
    if (!this.isOTA())
      return
    // Each request from the device restarts the 20 seconds it has for the next one.
    this.expectAnswer()
    // Offset 0 with length 0 means that the device wants no more blocks, so its verdict is due.
    if (!offset && !length)
      return this.operations.queryUpdateResult(this.hear(result => this.judge(result)))
    this.operations.receiveFileBlock(offset, length, this.config.updateFileData.slice(offset, offset + length), { onResult() {}, onError() {} })
  }

  notifyUpgradeSize(total: number, current: number) {
    // 500 of 1000 bytes give 50, and 1000 of 1000 give 99.9.
    this.callbacks?.onProgress(this.info?.isNeedBootLoader ? BOOT_LOADER : FIRMWARE, Math.min(HELD_PROGRESS, 100 * current / total))
  }

  /**
   * A device without double backup that needs its boot loader starts requesting blocks after the
   * MTU change. With double backup, or when the upgrade is mandatory, it enters update mode at
   * once. Any other device must first change its way of communicating and be reconnected.
   */
  private choose() {
    const { isSupportDoubleBackup, isNeedBootLoader, isMandatoryUpgrade } = this.info!
    if (!isSupportDoubleBackup && isNeedBootLoader) {
      this.operations.changeReceiveMtu()
      this.expectAnswer()
    }
    else if (isSupportDoubleBackup || isMandatoryUpgrade) {
      this.enterUpdateMode()
    }
    else {
      this.prepareReconnect()
    }
  }

  private enterUpdateMode() {
    this.operations.enterUpdateMode(this.hear(result => result ? this.fail('refused') : this.expectAnswer()))
  }

  private judge(result: number) {
    if (result === BOOT_LOADER_TAKEN)
      return this.prepareReconnect()
    if (result !== COMPLETE)
      return this.fail('damaged')
    this.operations.rebootDevice()
    // end clears the timer, so if this runs, the callbacks are still set.
    this.wait(REBOOT_MS, () => {
      this.callbacks!.onProgress(FIRMWARE, 100)
      this.end()!.onStopOTA()
    })
  }

  private prepareReconnect() {
    // The local constant and this.message are one object, so an answer that arrives later still
    // changes what onNeedReconnect is given.
    const message: Real.ReconnectMessage = this.message = { isSupportNewReconnectADV: false }
    // Covers a link that doesn't drop by itself: after 6 seconds the app is asked to reconnect
    // anyway.
    this.wait(LINK_END_MS, () => this.askForReconnect())
    this.operations.changeCommunicationWay(this.config.communicationWay, this.config.isSupportNewRebootWay, {
      onResult: result => message.isSupportNewReconnectADV = result !== 0,
      onError() {},
    })
  }

  private askForReconnect() {
    this.isAway = true
    this.wait(RECONNECT_TIMEOUT_MS, () => this.fail('reconnect'))
    this.callbacks!.onNeedReconnect(this.message!)
  }

  private expectAnswer() {
    this.wait(ANSWER_TIMEOUT_MS, () => this.fail('silent'))
  }

  private wait(ms: number, run: () => void) {
    clearTimeout(this.timer)
    this.timer = setTimeout(run, ms)
  }

  /**
   * Wraps an answer handler so that results arriving after the end are ignored. An error ends the
   * upgrade with the operation's own code and message.
   */
  private hear<Result>(onResult: (result: Result) => void): Real.OtaResult<Result> {
    return {
      onResult: result => void (this.isOTA() && onResult(result)),
      onError: (code, message) => this.end()?.onError(code, message),
    }
  }

  private fail(reason: keyof typeof failures) {
    const [code, message] = failures[reason]
    this.end()?.onError(code, message)
  }

  /**
   * Clears the callbacks before handing them back, so a final call goes out at most once, and
   * isOTA is already false while it runs.
   */
  private end() {
    clearTimeout(this.timer)
    const { callbacks } = this
    this.callbacks = undefined
    return callbacks
  }
}

const library: Real.RcspOtaLibrary = { setLogger: () => {}, createCourse: operations => new Course(operations) }

offerPlugin('RcspOta', library)
