/*
 * Drives a Huawei watch for the app by joining the kit's link, the command transport and the
 * reports through one driver core. A connect goes through the link; when that is up, the core runs
 * the initialisation, which reads the battery, sends the user's data and turns on the default
 * features, and only then does the connect resolve. A pairing resolves at link-up and initialises
 * once the watch is bound. The watch of the last connect is compared with the cached profile
 * before user data is written or a report is run, so the profile must be current by then.
 */
import type { ConnectDeviceParams, Ending, WatchManager } from '../driver/contract'
import type { InitRun } from '../driver/options'
import type { ExecuteHuaweiCommand, HuaweiCommand } from './HuaweiCommandTransport'
import type { HuaweiReportingManager } from './report/executeTasks'
import type { HuaweiReportParams } from './report/plan'
import type { UserProfile } from '@/domain/account/user'
import type { WatchReportOptions, WatchReportParams } from '@/domain/watch/uploads'
import type { HuaweiKitResult, WearKitEvent } from '#phone/huaweiWear'
import { isMale } from '@/domain/account/user'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { isAndroid } from '@/utils/tools/system'
import { attachBleEnvironmentPrompt } from '../ble/environmentPrompt'
import { BleErrorCode } from '../ble/errors'
import { UNBIND_REASON } from '../driver/contract'
import { DriverCore } from '../driver/DriverCore'
import { driverTexts } from '../driver/texts'
import { bluetoothLogger } from '../logger'
import { createAbortError, deviceReportController } from '../report'
import { openDefaultFeatures } from './defaultFeatures'
import { guideAfterFailure } from './guidePages'
import { HuaweiCommandTransport } from './HuaweiCommandTransport'
import { HuaweiSettings } from './HuaweiSettings'
import { HuaweiReportSession } from './report/HuaweiReportSession'
import { WearKitLink } from './WearKitLink'

/**
 * Goes to the core as the pause between two commands; on iOS it is 0.
 */
const ANDROID_COMMAND_DELAY_MS = 200
const CONNECTED = { state: WatchConnectState.CONNECTED }

const texts = driverTexts('Huawei', {
  newLink: '华为设备已建立新连接',
  linkDropped: '华为设备已断开',
  queueCleared: '华为设备命令队列已清空',
  linkOutdated: '华为设备连接已失效',
  initCancelled: '华为设备初始化失败',
  initFailed: '华为设备业务初始化失败',
  detachFailed: '销毁 Huawei Manager 时解绑厂商监听失败',
})

const cachedUser = (): Partial<UserProfile> => appCache.get('user-info') || {}

/**
 * Belongs to the module and not to an instance, so it outlives a manager that is destroyed and
 * replaced.
 */
const reports = deviceReportController.createDeviceController<HuaweiReportParams, HuaweiReportingManager>(manager => new HuaweiReportSession(manager))

/** Speaks to its watch through the wear kit alone, and so only on Android and iOS. */
export class HuaweiWatchManager extends HuaweiSettings implements WatchManager {
  private static instance?: HuaweiWatchManager

  deviceType = ''
  readonly usesSharedAdapter = false

  private readonly link = new WearKitLink()
  /**
   * The order of these fields matters, as they are set from top to bottom: `createCore` reads
   * `link`, and the functions below are taken from `core`. Moved up, either would find undefined.
   */
  private readonly core: DriverCore<HuaweiCommand> = this.createCore()
  /** The watch of the last connect: its address or, in a pairing on iOS, the system's id. */
  private deviceId = ''
  private isPairing = false
  private hasCompletedPairing = false

  executeCommand: ExecuteHuaweiCommand = this.core.executeCommand
  abortReport = this.core.abortReport
  beforeDisconnect = this.core.beforeDisconnect
  destroy = this.core.destroy
  on = (event: WearKitEvent, listener: (payload: any) => void) => this.link.on(event, listener)
  /**
   * The link keeps its handles by listener alone, so the event is not needed here.
   */
  off = (_event: WearKitEvent, listener: (payload: any) => void) => this.link.off(listener)

  constructor() {
    // Returning before `super()` is allowed because an object is returned. It also keeps the
    // fields from being set up, so a repeated `new` makes no second link or core.
    if (HuaweiWatchManager.instance)
      return HuaweiWatchManager.instance
    super()
    HuaweiWatchManager.instance = this
    attachBleEnvironmentPrompt(this)
  }

  /** A watch that is no longer the account's always goes: its attempts to reconnect would keep the next watch out. */
  assertCanDisconnect({ reason = 'active-disconnect' }: Ending = {}) {
    // A watch in a pairing is not in the account yet, so the flag is needed to give it the same
    // protection as the account's own.
    if (reason !== UNBIND_REASON && (this.isPairing || this.isWatchOf(cachedUser())))
      this.link.assertCanDisconnect(reason)
  }

  /** By now the account may name another watch than the one that is linked, or none. */
  close(identify?: string) {
    return this.link.close(identify || this.deviceId || cachedUser().bluetooth || '')
  }

  /** Resolves after the initialisation; in a pairing, as soon as the link is up. */
  async connectDevice({ deviceId, sessionId, deviceName, deviceType, uuid, isPairing = false }: ConnectDeviceParams) {
    // Both checks come before anything is stored, so a refused call leaves the state of the
    // current connect as it was.
    if (!this.link.huaweiWearKit)
      throw new Error('当前平台不支持华为手环设备')
    if (!deviceId) {
      bluetoothLogger.error('connectDevice 中止：设备标识为空', { deviceId, sessionId })
      throw new Error('设备标识不能为空，无法重新连接')
    }
    const { watchName, imei } = cachedUser()
    const name = deviceName || watchName || ''
    this.deviceId = deviceId
    // A reconnect repeats the parameters of the pairing, long after that has ended.
    this.isPairing = isPairing && !this.hasCompletedPairing
    this.core.initListeners({ deviceId, isPairing })

    // Android is given `deviceId`; elsewhere the first of `uuid`, the profile's `imei` and
    // `deviceId` that is not empty is used.
    return this.link.connect({ deviceName: name, identify: isAndroid() ? deviceId : uuid || imei || deviceId }, (code) => {
      // A guide page takes the place of the toast, so the user never gets both for one failure. An
      // invalid parameter is kept from him.
      if (!guideAfterFailure(code, name, deviceType))
        this.core.toastConnectFailure({ code }, { silentCode: BleErrorCode.INVALID_PARAMETER })
    })
  }

  /** For the pairing page, once the watch is bound to the account. */
  completePairing() {
    // Both flags change before the initialisation: the first makes this link count as a normal
    // one, the second keeps later reconnects from setting the first again.
    this.isPairing = false
    this.hasCompletedPairing = true
    // The cached profile must name this watch by now, or `requireWearer` ends the run with an
    // abort error.
    return this.core.initialise()
  }

  async reportData(options?: WatchReportOptions) {
    // Without a connection the call resolves with nothing and leaves a log entry, while a watch
    // that is not the account's makes it reject.
    if (!useWatchStatusStore().isConnected)
      return void bluetoothLogger.error('当前设备未连接，无法上报数据，请检查设备连接状态')
    this.requireWearer()
    return this.core.reportData(options)
  }

  unbindDevice(identify: string) {
    bluetoothLogger.log('开始解绑设备', { identify })
    return this.send('解绑华为设备', { method: 'unbindDevice', params: { identify } })
  }

  /**
   * Runs while the fields are still being set, so only `link` may be read directly. What the
   * callbacks use is looked up when they are called.
   */
  private createCore() {
    const { link } = this
    const transport = new HuaweiCommandTransport(link.huaweiWearKit)
    return new DriverCore<HuaweiCommand>({
      owner: 'HUAWEI',
      texts,
      link: this,
      transport: { execute: command => transport.invoke(command), destroy: () => transport.destroy() },
      interCommandDelayMs: isAndroid() ? ANDROID_COMMAND_DELAY_MS : 0,
      describeCommand: ({ method, params = {} }, name) => ({ name: method || '华为设备指令', command: method, commandDesc: name || '未知指令', request: { method, params } }),
      onLinkDown: () => link.onLinkDown(),
      // The result tells the core whether to go on with the initialisation. In a pairing it does
      // not, so `onInitialised` would not end the connect and it is resolved here.
      onLinkUp: () => {
        link.onLinkUp()
        if (this.isPairing)
          link.resolve(CONNECTED)
        return !this.isPairing
      },
      initialise: run => this.initialise(run),
      onInitialised: () => link.resolve(CONNECTED),
      onInitFailed(error) {
        bluetoothLogger.error('华为设备初始化失败', { error })
        link.fail(error)
      },
      report: { run: params => this.runReport(params), abort: reports.abort, needsConnectedStatus: true, announcesItself: true },
      onDestroy: (reason) => {
        // An older manager that is destroyed late must not clear the instance that has replaced
        // it.
        if (HuaweiWatchManager.instance === this)
          HuaweiWatchManager.instance = undefined
        link.destroy(texts.destroyed + reason)
      },
    })
  }

  private isWatchOf({ bluetooth, imei }: Partial<UserProfile>) {
    // Both ids are tried, without regard to case, because the linked one may be an address or the
    // system's id. A missing id gives undefined and matches nothing.
    return [bluetooth, imei].some(id => id?.toUpperCase() === this.deviceId.toUpperCase())
  }

  /** The signed-in user, whose watch the linked one need not be: a refused disconnect lets a link outlive a sign-out, and a pairing comes before the binding. */
  private requireWearer() {
    const user = cachedUser()
    if (!this.isWatchOf(user))
      throw createAbortError('已连接的手表不是当前绑定的手表')
    return user
  }

  private async initialise({ execute, setPowerLevel }: InitRun<HuaweiCommand>) {
    // Taken before the first wait, so that a link made in the meantime shows as a different number
    // and stops the remaining features.
    const generation = this.core.connectionGeneration
    const { sex, height, weight, birthday, bluetooth } = this.requireWearer()

    const battery = await execute<HuaweiKitResult>({ name: '查询设备电量', method: 'getBatteryInfo' })
    // The text "85" gives 85; a missing or unreadable level gives 0, as NaN must not reach the
    // store.
    setPowerLevel(Number.parseInt(String(battery?.message)) || 0)
    await execute({ name: '同步设备用户信息', method: 'setDeviceUserInfo', params: { gender: sex, height, weight, birthday: birthday?.replace(/-/g, '') ?? '' } })
    // The account's address is passed and not `deviceId`, which can be the system's id after a
    // pairing on iOS.
    await openDefaultFeatures(bluetooth, { deviceType: this.deviceType, execute, isLinkCurrent: () => generation === this.core.connectionGeneration })
  }

  private async runReport({ deviceId: macId, ...params }: WatchReportParams) {
    // Checked again at the run itself, since the account can change after `reportData` has looked.
    const wearer = this.requireWearer()
    // The report takes the gender as 1 for male and 0 otherwise, while the watch was sent `sex`
    // unchanged.
    return reports.run({ ...params, macId, sn: wearer.deviceId ?? undefined, age: wearer.age, gender: isMale(wearer.sex) ? 1 : 0 }, this.core)
  }
}
