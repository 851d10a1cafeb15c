import type { ScaleOperation } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { ScaleBleEventListener, ScaleDeviceEventListener } from '../api/listeners'
import type { ScaleProtocol } from '../protocol/ScaleProtocol'
import { withTimeout } from '@/utils/tools/timing'
import { FerloScaleApi } from '../FerloScaleApi'
import { scaleSettings } from '../settings'
import { ScaleSdkError } from '../vocabulary/errors'

export interface ScaleBleHooks extends Pick<ScaleBleEventListener, 'onBluetoothEnableChange' | 'onStartDiscoveryDevice' | 'onStopDiscoveryDevice' | 'onConnected' | 'onDisconnected'> {
  onReady?: (state: { bleEnableState: boolean }) => void
  /** With all that this discovery has found. */
  onBleDeviceFound?: (device: ScaleDevice, devices: ScaleDevice[]) => void
  /** Names no link when the discovery has taken too long. */
  onConnectOverTime?: (link?: { deviceId: string }) => void
  /** This search has failed: the SDK did not start, refused to search or to connect, or the scale did not get ready. */
  onFail?: (error: unknown) => void
}

export type ScaleDeviceHooks = Pick<ScaleDeviceEventListener, 'onGetUnsteadyWeight' | 'onStartFetchScaleData' | 'onGetScaleData' | 'onFetchScaleDataFail' | 'onGetNormalBleScaleStoredData'>

export type ScaleConnectOptions = Partial<Pick<ScaleOperation, 'user' | 'unit' | 'hmac'>>

type SdkOptions = ConstructorParameters<typeof FerloScaleApi>[0]

/** A phone leaves a call unanswered now and then. */
const LONGEST_STOP = 5000

const nothing = () => new Promise<never>(() => {})
const isPrepareFailure = (error: unknown) => error instanceof ScaleSdkError && error.detail.code === 'PROTOCOL_PREPARE_FAILED'

/** Ends discovery and links. Never rejects. */
const endWork = (api: FerloScaleApi) => withTimeout(api.stop(), LONGEST_STOP, () => new Error('停止扫描超时')).catch(error => console.error('停止扫描失败', error))

/**
 * Holds the one SDK, and lets it make one connection at a time. Each search has an SDK of its own,
 * so that nothing of an earlier one is taken for its outcome: neither a late answer nor a link that closes.
 */
export class ScaleBleCore {
  private api?: FerloScaleApi
  private options: SdkOptions
  private ready: Promise<unknown> = Promise.resolve()
  /** Settles when the former SDKs have let go of the phone's Bluetooth. */
  private closed: Promise<unknown> = Promise.resolve()
  private hasSearched = false
  private isConnecting = false
  private isConnected = false
  private readonly devices = new Map<string, ScaleDevice>()
  /** The fitting value of the last result. */
  private lastHmac = ''
  private scanTimer?: ReturnType<typeof setTimeout>
  private bleHooks: ScaleBleHooks = {}
  private deviceHooks: ScaleDeviceHooks = {}

  private readonly bleListener: ScaleBleEventListener = {
    onBluetoothEnableChange: (change) => {
      console.log('蓝牙开关状态变化', change.available)
      this.bleHooks.onBluetoothEnableChange?.(change)
    },
    onStartDiscoveryDevice: () => {
      console.log('蓝牙扫描启动，开始扫描设备')
      this.devices.clear()
      this.bleHooks.onStartDiscoveryDevice?.()
    },
    onStopDiscoveryDevice: () => {
      console.log('蓝牙扫描停止，停止扫描设备')
      this.clearScanTimeout()
      this.bleHooks.onStopDiscoveryDevice?.()
    },
    onBleDeviceFound: (device) => {
      console.log('蓝牙扫描到的设备', device)
      if (device.deviceId)
        this.devices.set(device.deviceId, device)
      this.bleHooks.onBleDeviceFound?.(device, this.getDeviceList())
    },
    onConnected: (link) => {
      console.log('设备连接成功', link)
      this.clearScanTimeout()
      this.isConnecting = false
      this.isConnected = true
      this.bleHooks.onConnected?.(link)
    },
    onDisconnected: (link) => {
      // Another device's link, such as the watch's.
      if (!link.deviceId)
        return
      console.log('设备断开连接', link)
      this.isConnecting = this.isConnected = false
      this.bleHooks.onDisconnected?.(link)
    },
    onConnectOverTime: (link) => {
      console.log('设备连接超时', link)
      this.isConnecting = false
      this.bleHooks.onConnectOverTime?.(link)
    },
  }

  /** Does nothing while there is an SDK. */
  init(options: SdkOptions = {}) {
    if (this.api)
      return
    // Its log would hold every frame, and in them the weight of whoever stands on the scale.
    const logger = { log: () => {} }
    const api = new FerloScaleApi({ appId: scaleSettings.appId, debug: false, logger, ...options })
    api.onReady = ({ bleEnableState }) => this.bleHooks.onReady?.({ bleEnableState })
    // The only failure that neither a call nor the listener tells of.
    api.onError = error => isPrepareFailure(error) && this.endSearch(api, hooks => hooks.onFail?.(error))
    api.setBleEventListener(this.bleListener)
    this.api = api
    this.options = options
    // A former SDK that is still closing would end the search of this one, too.
    this.ready = this.closed.then(() => api.init())
    this.ready.catch(() => {})
  }

  setBleHooks(hooks: ScaleBleHooks = {}) {
    Object.assign(this.bleHooks, hooks)
  }

  setDeviceHooks(hooks: ScaleDeviceHooks = {}) {
    Object.assign(this.deviceHooks, hooks)
  }

  clearBleHooks() {
    this.bleHooks = {}
  }

  clearDeviceHooks() {
    this.deviceHooks = {}
  }

  getDeviceList() {
    return [...this.devices.values()]
  }

  clearScanTimeout() {
    clearTimeout(this.scanTimer)
    this.scanTimer = undefined
  }

  /** The time, in ms, begins with the start of the SDK and ends with the discovery. Without one it is unlimited. */
  startBleDeviceDiscovery(timeout = 0) {
    if (this.api && this.hasSearched)
      this.renewSdk(this.api)
    const { api } = this
    if (!api)
      return
    this.clearScanTimeout()
    this.hasSearched = true
    const timer = this.scanTimer = timeout ? setTimeout(() => this.endSearch(api, hooks => hooks.onConnectOverTime?.()), timeout) : undefined
    this.ready
      .then(() => api === this.api && timer === this.scanTimer ? api.startBleDeviceDiscovery() : undefined)
      .catch(error => this.endSearch(api, hooks => hooks.onFail?.(error)))
  }

  /** Resolves when the SDK has let go of the phone's Bluetooth. Its closing of the link reaches no hook. */
  async stopBle() {
    if (this.api) {
      this.clearBleHooks()
      this.clearDeviceHooks()
      this.lastHmac = ''
      this.dropSdk(this.api)
    }
    await this.closed
  }

  restartDiscovery() {
    this.startBleDeviceDiscovery()
  }

  /** Never settles when it is refused. A failure reaches `onFail`, too. */
  createConnection(device: ScaleDevice, options: ScaleConnectOptions = {}): Promise<ScaleProtocol> {
    const { api } = this
    if (!api)
      return nothing()
    if (this.isConnecting || this.isConnected) {
      console.log('当前正在连接或已连接，忽略')
      return nothing()
    }
    this.isConnecting = true
    return api.createBleConnection(device, this.deviceListener(api), { ...options, hmac: options.hmac ?? this.lastHmac }).catch((error) => {
      console.error('创建连接失败', error)
      if (api === this.api)
        this.isConnecting = false
      void this.endSearch(api, hooks => hooks.onFail?.(error))
      throw error
    })
  }

  /** The records arrive as `onGetNormalBleScaleStoredData`. */
  callReadStoredData(deviceId: string) {
    if (deviceId)
      this.api?.callProtocolMethodAsync(deviceId, 'doReadStoredData').catch(error => console.error('读取存储数据失败', error))
  }

  private deviceListener(api: FerloScaleApi): ScaleDeviceEventListener {
    const hooks = () => api === this.api ? this.deviceHooks : {}
    return {
      onGetUnsteadyWeight: reading => hooks().onGetUnsteadyWeight?.(reading),
      onStartFetchScaleData: request => hooks().onStartFetchScaleData?.(request),
      onGetScaleData: (result) => {
        console.log('获取稳定数据')
        if (api === this.api)
          this.lastHmac = result.measure.hmac || this.lastHmac
        hooks().onGetScaleData?.(result)
      },
      onFetchScaleDataFail: (error) => {
        console.error('请求算法失败', error)
        hooks().onFetchScaleDataFail?.(error)
      },
      onGetNormalBleScaleStoredData: record => hooks().onGetNormalBleScaleStoredData?.(record),
    }
  }

  /** Closes what this search has opened, and then tells why. The SDK stays, to tell when Bluetooth is switched on. */
  private async endSearch(api: FerloScaleApi, tell: (hooks: ScaleBleHooks) => void) {
    if (api !== this.api)
      return
    this.clearScanTimeout()
    await endWork(api)
    if (api === this.api)
      tell(this.bleHooks)
  }

  private dropSdk(api: FerloScaleApi) {
    this.clearScanTimeout()
    this.api = undefined
    this.hasSearched = this.isConnecting = this.isConnected = false
    this.devices.clear()
    api.setBleEventListener({})
    this.closed = this.closed.then(() => endWork(api)).then(() => api.releaseBleSource())
  }

  private renewSdk(api: FerloScaleApi) {
    this.dropSdk(api)
    this.init(this.options)
  }
}

export const scaleBleCore = new ScaleBleCore()
