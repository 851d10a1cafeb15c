/*
 * Drives one Veepoo watch over a link that the app opens itself and the vendor's SDK then talks
 * through. `connectDevice` opens the link and hands out a promise; the core then runs
 * `initialise`, whose handshake subscribes to the SDK and settles that promise before the set-up
 * goes on. SDK notifications pass through the current `monitor` and out as `bleData` events, where
 * the transport picks out the answers to its commands. Queue, reconnecting, reports and ECG are
 * left to the core and the two sessions, whose functions the class offers as its own.
 */
import type { BleConnectionProfile, BleDataEvent } from '../ble/types'
import type { ConnectDeviceParams, WatchLinkEvent, WatchManager } from '../driver/contract'
import type { InitRun } from '../driver/options'
import type { OtaStartOptions, OtaStopOptions } from '../driver/ota'
import type { VeepooChannel, VeepooRequest } from './VeepooCommandTransport'
import type { VeepooNotification } from '#phone/veepoo'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { silenceVeepooLogger, veepooSdkBridge } from '#phone/veepoo'
import { CommonBle } from '../ble/CommonBle'
import { onScanStateChange, watchLinkProfile } from '../driver/bleDriver'
import { DriverCore } from '../driver/DriverCore'
import { otaEngine } from '../driver/ota'
import { PendingConnect } from '../driver/PendingConnect'
import { safely } from '../driver/safely'
import { bluetoothLogger } from '../logger'
import { deviceReportController } from '../report'
import { isAcknowledged, isPasswordCheckPassed, ofType } from './answers'
import { dispatchVeepooCommand, veepooCommandText } from './commands'
import { runSdkHandshake, sendWeather, setUpWatch } from './initialise'
import { exchange, veepooDeviceMethods } from './settings'
import { VeepooCommandTransport } from './VeepooCommandTransport'
import { VeepooEcgSession } from './VeepooEcgSession'
import { VeepooReportSession } from './VeepooReportSession'

/** Discovery and subscription are left to the SDK. */
const veepooConnectProfile: BleConnectionProfile = { ...watchLinkProfile, autoScanServices: false, autoSubscriptionNotify: false, mtu: 247 }

const RESET_PRIORITY = 10

const texts = {
  newLink: '设备已建立新连接',
  linkDropped: '设备蓝牙连接已断开',
  queueCleared: '设备命令队列已清空',
  linkOutdated: '设备连接已失效',
  initCancelled: '设备初始化失败',
  initFailed: '设备初始化失败',
  ecgTeardownFailed: '设备断连前清理心电会话失败',
  destroyed: '设备Manager 已销毁：',
  detachFailed: '销毁设备Manager 时解绑监听失败',
  abortFailed: '销毁设备Manager 时终止上报失败',
  queueDestroyFailed: '销毁设备Manager 时清理任务队列失败',
}

// eslint-disable-next-line ts/no-unsafe-declaration-merging -- the constructor adds them
export interface VeepooWatchManager extends ReturnType<typeof veepooDeviceMethods> {}

/** The X5 and the ET620. The app makes the link, and the vendor's SDK speaks over it. */
// eslint-disable-next-line ts/no-unsafe-declaration-merging
export class VeepooWatchManager extends CommonBle implements WatchManager, VeepooChannel {
  /**
   * Nothing in this class fills it in, so the messages fall back to a general name while it is
   * empty.
   */
  deviceType = ''

  private firmwareVersion = ''
  /** The one listener given to the SDK that still counts: none can be taken back. */
  private monitor?: (notification?: VeepooNotification) => void
  /**
   * Tells the newest attempt from those it has replaced; only its identity is compared.
   */
  private lastConnect?: Promise<unknown>
  private readonly pendingConnect = new PendingConnect<{ deviceId: string, readyAt: number }>()
  private readonly ecg: VeepooEcgSession = new VeepooEcgSession(this)
  private readonly reportController = deviceReportController.createDeviceController((manager: VeepooChannel) => new VeepooReportSession(manager))

  /**
   * Stands below `ecg`, which is read right here, and above the fields taken from the core:
   * initialisers run from top to bottom. The arrow functions read `this` only when they are
   * called, by which time the manager is complete.
   */
  private readonly core: DriverCore<VeepooRequest> = new DriverCore<VeepooRequest>({
    owner: 'Veepoo',
    texts,
    link: this,
    listeners: { bleScanState: onScanStateChange },
    transport: new VeepooCommandTransport({ sendPacket: dispatchVeepooCommand, onNotification: listener => this.onNotification(listener) }),
    describeCommand: ({ instruction, params }) => ({ name: veepooCommandText(instruction), command: instruction, request: { instruction, params } }),
    ecg: this.ecg,
    // Read anew at each call, since an upgrade can begin or end while the link is up.
    ignoresLink: () => useWatchStatusStore().isupgrade,
    dropsOnAnyState: true,
    reportDropReason: () => `${this.deviceType || '维亿魄设备'}蓝牙连接已断开`,
    onLinkDown: event => this.onLinkDown(event),
    initialise: run => this.initialise(run),
    clearHistory: execute => this.clearDeviceHistoryData(execute),
    onInitFailed: error => this.giveUpLink(error),
    weather: { send: weather => sendWeather(this, weather), failureText: '设备获取位置或天气失败' },
    report: { run: params => this.reportController.run(params, this), abort: this.reportController.abort, needsConnectedStatus: true },
    onDestroy: (reason) => {
      this.pendingConnect.reject(new Error(`${this.deviceType || '维亿魄'} Manager 已销毁：${reason}`))
      this.forgetLink()
    },
  })

  /**
   * Fields, not methods: they are set on each instance and so take precedence over methods of the
   * same name from the base class.
   */
  executeCommand: VeepooChannel['executeCommand'] = this.core.executeCommand
  createCommandScope = this.core.createCommandScope
  clearIfOwed = this.core.clearIfOwed
  reportData = this.core.reportData
  abortReport = this.core.abortReport
  beforeDisconnect = this.core.beforeDisconnect
  destroy = this.core.destroy

  subscribeEcg = this.ecg.subscribeEcg
  startEcg = this.ecg.startEcg
  stopEcg = this.ecg.stopEcg
  teardownEcg = this.ecg.teardownEcg
  resetEcgSession = this.ecg.resetEcgSession

  startOta = (options: OtaStartOptions) => otaEngine('veepoo').start(options)
  stopOta = (options?: OtaStopOptions) => otaEngine('veepoo').stop(options)

  constructor() {
    super()
    // Runs after all field initialisers, so a settings method with the name of a field would
    // replace it.
    Object.assign(this, veepooDeviceMethods(this))
    // The app's own log has all the traffic.
    silenceVeepooLogger()
  }

  /** The link alone is not enough: it resolves when the watch has accepted the SDK. */
  connectDevice(params: ConnectDeviceParams) {
    // Opened before the address is checked, so even a call without one replaces the attempt that
    // is running.
    const ready = this.lastConnect = this.pendingConnect.open()
    if (!params.deviceId) {
      bluetoothLogger.error('设备连接中止：设备 MAC 为空')
      this.pendingConnect.reject(new Error('设备 MAC 地址不能为空，无法连接维亿魄设备'))
      return ready
    }
    // Listeners come before the link, so that none of its events is lost. A link that opens
    // settles nothing here: `initialise` does that later.
    this.core.initListeners(params)
    this.connect({ ...veepooConnectProfile, deviceId: params.deviceId }).catch((error) => {
      // An attempt that was replaced fails too, and must not take its successor with it.
      if (this.lastConnect !== ready)
        return
      this.core.toastConnectFailure(error)
      this.pendingConnect.reject(error)
    })
    return ready
  }

  /** The link's raw packets come under the same event; they have no `type`, so nothing takes them for an answer. */
  onNotification(listener: (notification: VeepooNotification) => void) {
    // Kept in a constant because `off` needs the very function that `on` was given.
    const hear = (event: object) => listener(event)
    this.on('bleData', hear)
    return () => this.off('bleData', hear)
  }

  getFirmwareVersion() {
    return this.firmwareVersion
  }

  getOtaDeviceInfo() {
    return { deviceId: this.bleIns.ctx.connectionSession.deviceId, firmwareVersion: this.firmwareVersion }
  }

  /** These watches can only forget everything, their settings too. */
  clearDeviceHistoryData(execute = this.executeCommand) {
    // `execute` lets the core send the reset through an executor of its own; without one it takes
    // the normal queue.
    bluetoothLogger.log('设备开始清除设备历史数据')
    return exchange(execute, ['reset_device', '清除设备历史数据', ofType('RESET_DEVICE'), isAcknowledged, '设备恢复出厂设置失败'], undefined, RESET_PRIORITY)
  }

  async unbindDevice() {
    // The report ends first, so its reads don't compete with the reset. If the reset fails the
    // error goes to the caller, and the line about completed clearing is not logged.
    await this.abortReport(`解绑${this.deviceType || '维亿魄'}设备`)
    await this.clearDeviceHistoryData()
    bluetoothLogger.log('设备解绑前数据清理完成')
  }

  private async initialise(run: InitRun<VeepooRequest>) {
    const deviceId = await runSdkHandshake(run, this.bleIns.ctx.connectionSession.deviceId, () => this.subscribeAndReceiveData())
    // The caller is told as soon as the watch has accepted the SDK. Time, profile and weather
    // follow, and if they fail the link is given up although `connectDevice` has already
    // succeeded.
    this.pendingConnect.resolve({ deviceId, readyAt: Date.now() })
    await setUpWatch(run)
  }

  private subscribeAndReceiveData() {
    const monitor = (notification?: VeepooNotification) => {
      // The SDK goes on calling listeners from earlier links. Each compares itself with the
      // current one and falls silent once it has been replaced or forgotten.
      if (!notification || this.monitor !== monitor)
        return
      const { errMsg, errCode, code, type, dataType, content } = notification
      // An error is logged and still passed on; without a matching type no command takes it for
      // its answer.
      if (errMsg)
        bluetoothLogger.error('SDK Notify 监听返回异常', { errorCode: errCode ?? code, errorMessage: errMsg, notifyType: type ?? dataType })
      // The version is taken only from an accepted password check, so a watch that refuses leaves
      // it empty.
      if (isPasswordCheckPassed(notification) && content.VPDeviceVersion) {
        this.firmwareVersion = content.VPDeviceVersion
        bluetoothLogger.success('设备固件版本获取成功', { firmwareVersion: this.firmwareVersion })
      }
      this.emit('bleData', notification as BleDataEvent)
    }
    // `this.monitor` is set while the argument is evaluated, before the SDK gets the listener, so
    // even a notification sent at once passes the check above.
    veepooSdkBridge.notifyMonitor(this.monitor = monitor)
  }

  private onLinkDown({ state }: WatchLinkEvent) {
    // Done in any state, so that late notifications from the old link are ignored. The waiting
    // caller is rejected only in the two states below.
    this.forgetLink()
    if (state === WatchConnectState.WAITING || state === WatchConnectState.IN_DISCONNECTING)
      this.pendingConnect.reject(new Error(`${this.deviceType || '维亿魄设备'}在业务连接完成前已断开`))
  }

  /** A watch that already counted as connected comes back like after any other drop. */
  private giveUpLink(error: unknown) {
    // Comes first, so the caller learns the real cause and not the general message about a drop
    // that closing the link can bring.
    this.pendingConnect.reject(error)
    this.core.clearCommandQueue('设备连接初始化失败')
    useWatchStatusStore().updateStatus({ powerLevel: 0 })
    this.forgetLink()
    // Not awaited: the link closes in the background, and a failure there is caught instead of
    // becoming an unhandled rejection.
    void safely('设备初始化失败后断开连接失败', {}, () => this.close())
  }

  private forgetLink() {
    // With no current monitor every listener the SDK still holds is mute.
    this.monitor = undefined
    this.firmwareVersion = ''
  }
}
