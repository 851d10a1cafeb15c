/*
 * Runs a scale's life from discovery to disconnection on top of a replaceable Bluetooth adapter.
 * Advertisements come in through the adapter's listener, are matched to a protocol class and
 * handed to the caller as devices; connecting one mounts a protocol instance, which then receives
 * the link-up and the incoming data by device id. The protocol manager is the shared record of
 * what is mounted, and a counter of stops lets waiting work notice that it was called off. `init`
 * has to succeed before a discovery or a connection, since both are refused while Bluetooth counts
 * as off.
 */
import type { ScaleProtocol } from '../protocol/ScaleProtocol'
import type { ScaleErrorCode } from '../vocabulary/errors'
import type { ScaleBusinessConfig, ScaleOperation, ScaleSdkConfig } from './config'
import type { ScaleDevice, ScaleNativeDevice, ScaleProtocolClass } from './device'
import type { CharacteristicValue, FerloNative, FerloNativeListener, HttpRequest } from './FerloNative'
import type { ScaleBleEventListener, ScaleDeviceEventListener } from './listeners'
import { ScaleTransferType } from '../vocabulary/codes'
import { ScaleSdkError, toScaleSdkError } from '../vocabulary/errors'
import { scaleHttp } from '../vocabulary/http'
import { delayMs } from '../vocabulary/platformCall'
import { writeScaleLog } from '../vocabulary/ScaleSdkComponent'
import { defaultConfig, defaultOperation } from './config'
import { buildScaleDevice, findProtocol } from './device'
import { ScaleProtocolManager } from './ScaleProtocolManager'

/** A phone needs a moment between the end of a discovery and what comes next. */
const AFTER_DISCOVERY = 200
/**
 * Milliseconds left after each closing in `stop`, and once between the end of the discovery and
 * the first of them.
 */
const BETWEEN_CLOSINGS = 100
const CALLED_OFF = '已停止'

interface FerloApiOptions {
  bleNative?: FerloNative
  config?: Partial<ScaleSdkConfig>
  operation?: Partial<ScaleOperation>
}

interface ScaleReadyState {
  available: boolean
  discovering: boolean
  bleEnableState: boolean
}

/** Finds scales, connects them, and gives each the protocol that it speaks. All failures also reach `onError`. */
export class FerloApi {
  static getStaticConfig(): ScaleSdkConfig {
    return { ...defaultConfig(), protocols: this.getProtocols() }
  }

  static getStaticOperation() {
    return defaultOperation()
  }

  /** None: whoever builds the API names the families that it is to find. */
  static getProtocols(): ScaleProtocolClass[] {
    return []
  }

  readonly logContextId = 'Ferlo'
  readonly version = '4.11.2'
  /** Follows the phone's Bluetooth once `init` has succeeded. */
  bleEnableState = false
  bleScannerState = false
  readonly protocolManager = new ScaleProtocolManager()
  /**
   * Belongs to this instance and is changed in place, so protocols that were handed it see later
   * settings too. Its list of protocols is empty until the caller supplies one.
   */
  readonly config = FerloApi.getStaticConfig()
  readonly operation = FerloApi.getStaticOperation()
  bleNative?: FerloNative
  bleEventListener?: ScaleBleEventListener
  initReturnValue?: ScaleReadyState
  /** To be replaced by the caller, as `onError`. */
  onReady: (state: ScaleReadyState) => void = () => {}
  onError: (error: unknown) => void = () => {}

  /** Counts the calls of `stop`: what was under way at one of them must end without a discovery or a link. */
  private stops = 0
  /**
   * Protocols whose connect has not finished. `stop` needs them because their links may still come
   * up after they are unmounted.
   */
  private readonly connecting = new Set<ScaleProtocol>()

  private readonly bleNativeListener: Partial<FerloNativeListener> = {
    onNativeBluetoothEnableChange: available => this.onBleEnableChange(available),
    onNativeBleDeviceFound: device => this.onDeviceFound(device),
    onNativeConnected: deviceId => void this.onConnected(deviceId),
    // The device is looked up before `onDisconnected` unmounts it. An id with no protocol gives
    // null, and the listener then gets an empty device id.
    onNativeDisconnected: deviceId => this.onDisconnected(this.getConnectedDevice(deviceId)),
    onNativeConnectOverTime: (deviceId) => {
      // Unmounted before the listener is told, so a caller that reconnects from within the
      // callback gets a new protocol and not this one.
      this.unmountProtocol(deviceId)
      this.bleEventListener?.onConnectOverTime?.({ deviceId })
    },
    onNativeCharacteristicValueChange: value => void this.onCharacteristicValueChange(value),
    onError: cause => this._onError(new ScaleSdkError('BLE_NATIVE_ERROR', cause)),
  }

  constructor({ bleNative, config, operation }: FerloApiOptions = {}) {
    // The adapter goes first so that the two calls below can pass their settings on to it, and the
    // config precedes the operation, which copies it.
    this.setBleNative(bleNative)
    this.setConfig(config)
    this.setOperation(operation)
  }

  /**
   * Without an argument the present adapter stays and merely gets the listener again, which is
   * what `init()` relies on when it is called bare.
   */
  setBleNative(bleNative = this.bleNative) {
    this.bleNative = bleNative
    bleNative?.setListener(this.bleNativeListener)
  }

  setConfig(config?: Partial<ScaleSdkConfig>) {
    Object.assign(this.config, config)
    this.bleNative?.setConfig(this.config)
  }

  setOperation(operation?: Partial<ScaleOperation>) {
    Object.assign(this.operation, operation)
    // A copy of the config as it stands now, with the operation's own config laid over it.
    this.operation.config = { ...this.config, ...operation?.config }
    this.bleNative?.setOperation(this.operation)
  }

  /** Comes before `init`. */
  setBleEventListener(listener: ScaleBleEventListener) {
    // Takes the place of the earlier listener as a whole: handlers that the new one leaves out are
    // no longer called.
    this.bleEventListener = listener
    this.bleNative?.setListener(this.bleNativeListener)
  }

  readonly init = this.withErrorCode('init', 'INIT_FAILED', async (bleNative?: FerloNative, config?: Partial<ScaleSdkConfig>) => {
    this.setBleNative(bleNative)
    this.setConfig(config)
    await this.adapter.init()
    if (this.config.useSdk)
      await this.fetchSdkConfig()
    // Read after the request, because Bluetooth may have been switched while it ran.
    const { available, discovering } = this.adapter.bleState
    this.bleEnableState = available
    this.initReturnValue = { available, discovering, bleEnableState: available }
    this.onReady(this.initReturnValue)
    return this.initReturnValue
  })

  /** What the vendor's cloud knows of our app id and of its models. */
  readonly fetchSdkConfig = this.withErrorCode('fetchSdkConfig', 'FETCH_SDK_INFO_FAILED', async () => {
    const { appId, sdkUrl } = this.config
    const request: HttpRequest = { data: { app_id: appId }, method: 'GET', url: sdkUrl }
    const answer = await (this.adapter.useDefaultHttpRequest ? this.sendHttpRequest(request) : this.adapter.sendHttpRequest(request))
    // Compared as text, so 20000 passes as a number or a string. A missing answer fails as well,
    // and whatever came is thrown to become the cause of the error.
    if (String(answer?.code) !== '20000')
      throw answer
    this.setConfig({ sdkConfig: answer.data as ScaleBusinessConfig })
  })

  readonly startBleDeviceDiscovery = this.withErrorCode('startBleDeviceDiscovery', 'START_BLEDEVICE_DISCOVERY_FAILED', async ({ force = false } = {}) => {
    // Taken before the first wait; taken later, it would miss a `stop` that came in between.
    const isWanted = this.watchStop()
    await this.checkBleStatus()
    // A discovery that already runs is ended and begun anew, with 200 ms between the two.
    if (this.bleScannerState) {
      await this.adapter.stopScan()
      await delayMs(AFTER_DISCOVERY)
    }
    await this.adapter.startScan({ force })
    // A `stop` during the start saw `bleScannerState` still false and left the phone alone, so the
    // discovery that has just begun must be ended here.
    if (!isWanted()) {
      await this.adapter.stopScan()
      throw new Error(CALLED_OFF)
    }
    this.bleScannerState = true
    this.bleEventListener?.onStartDiscoveryDevice?.()
  })

  readonly stopBleDeviceDiscovery = this.withErrorCode('stopBleDeviceDiscovery', 'STOP_BLEDEVICE_DISCOVERY_FAILED', async () => {
    if (this.bleScannerState)
      await this.adapter.stopScan()
    // Reached only if the phone did stop; after a failure the flag stays true and another call
    // tries again. The listener is told even when no discovery was running.
    this.bleScannerState = false
    this.bleEventListener?.onStopDiscoveryDevice?.()
  })

  /** Resolves with the scale's protocol, also when the attempt has timed out: only the listener hears of that, and of the link. */
  readonly createBleConnection = this.withErrorCode('createBleConnection', 'CREATE_CONNECTION_FAILED', async (device: ScaleDevice, listener: ScaleDeviceEventListener, options: Partial<ScaleOperation> = {}) => {
    const isWanted = this.watchStop()
    await this.checkBleStatus()
    if (this.config.useSdk && !this.config.sdkConfig)
      await this.fetchSdkConfig()

    const { deviceId, transferType } = device
    const mounted = this.protocolManager.getProtocol(deviceId)
    // A second connect to a mounted scale makes no new protocol: it announces the connection and
    // prepares again, and the listener and options given this time go unused.
    if (mounted) {
      this.log('设备已经连接', deviceId)
      void this.onConnected(deviceId)
      return mounted
    }
    if (!transferType)
      throw new ScaleSdkError('CREATE_CONNECTION_FAILED', '协议缺少transferType')

    // Mounted before the phone is asked, because `onConnected` ignores a link whose device has no
    // protocol yet.
    const protocol = this.prepareProtocol(device, options, listener)
    this.connecting.add(protocol)
    try {
      await (transferType === ScaleTransferType.BLE ? this.connect(device, isWanted) : this.listen(device))
    }
    catch (error) {
      // The id may by now belong to a later attempt, for instance after a time-out and a retry, so
      // only this attempt's own protocol is removed.
      if (this.protocolManager.getProtocol(deviceId) === protocol)
        this.unmountProtocol(deviceId)
      throw error
    }
    finally {
      this.connecting.delete(protocol)
    }
    return protocol
  })

  readonly closeBleConnection = this.withErrorCode('closeBleConnection', 'CLOSE_CONNECTION_FAILED', async (device: ScaleDevice) => {
    const protocol = this.protocolManager.getProtocol(device.deviceId)
    // For a BLE scale the protocol stays mounted until the phone reports the disconnection. A
    // broadcast scale has no link to report on, so its protocol is closed and the disconnection
    // announced right here.
    if (protocol && device.transferType === ScaleTransferType.BLE) {
      await this.adapter.closeBleConnection(device)
    }
    else if (protocol) {
      await protocol.close()
      this.onDisconnected(device)
    }
    return device
  })

  /** Ends the discovery, every link, and whatever is on the way to either. */
  readonly stop = this.withErrorCode('stop', 'STOP_BLE_FAILED', async () => {
    // Raised before anything is awaited, so work that resumes during the waits below already finds
    // itself called off.
    this.stops++
    // A link that comes up all the same finds no protocol, and so starts no measurement.
    const underWay = [...this.connecting].map(({ bleDevice }) => bleDevice)
    // These are out of the manager from here on, so the last loop misses them and they need the
    // closing of their own below.
    underWay.forEach(({ deviceId }) => this.unmountProtocol(deviceId))
    await this.stopBleDeviceDiscovery()
    await delayMs(BETWEEN_CLOSINGS)
    for (const device of underWay)
      await this.adapter.closeBleConnection(device)
    // Goes over a copy, since closing a scale takes its protocol out of the manager.
    for (const { bleDevice } of [...this.protocolManager.values()]) {
      await this.closeBleConnection(bleDevice)
      await delayMs(BETWEEN_CLOSINGS)
    }
  })

  /** Only another `init` makes the SDK hear of the phone's Bluetooth again. */
  async releaseBleSource() {
    this.bleNative?.release().catch(error => this.log('释放蓝牙资源失败', error))
  }

  /**
   * Gives undefined without an adapter, where calls that go through `adapter` throw.
   */
  async getBluetoothAdapterState() {
    return this.bleNative?.getBluetoothAdapterState()
  }

  async checkBleStatus() {
    if (!this.bleEnableState)
      throw new ScaleSdkError('BLE_STATUS_DISABLED')
  }

  /** For what a protocol can do beside measuring, such as "doSetWifi". Without that scale or method it does nothing. */
  callProtocolMethod(deviceId: string, name: string, args: unknown[] = []): unknown {
    return this.findMethod(deviceId, name)?.(...args)
  }

  async callProtocolMethodAsync(deviceId: string, name: string, args: unknown[] = []): Promise<any> {
    // Looked up at once but called later with its own `this`, which `findMethod` has bound.
    const method = this.findMethod(deviceId, name)
    if (!method)
      throw new Error(`protocol method ${name} on deviceId: ${deviceId} not exist`)
    return method(...args)
  }

  /**
   * Means mounted, not linked: a device is returned from the moment its connection is being
   * prepared, and null once it is unmounted.
   */
  getConnectedDevice(deviceId: string) {
    return this.protocolManager.getProtocol(deviceId)?.bleDevice ?? null
  }

  unmountProtocol(deviceId: string) {
    this.log('unmountProtocol', deviceId)
    this.protocolManager.removeProtocol(deviceId)
  }

  getWhatProtocolToApply(nativeDevice: ScaleNativeDevice) {
    return findProtocol(nativeDevice, this.config.protocols, this.config.useDeviceCommonScanRule)
  }

  prepareProtocol(bleDevice: ScaleDevice, options: Partial<ScaleOperation>, listener: ScaleDeviceEventListener) {
    const { adapter: bleNative, config, operation } = this
    // Options of this one connection win over the API's operation and leave that object unchanged.
    const protocol = new bleDevice.Protocol({ bleNative, config, operation: { ...operation, ...options }, bleDevice, listener })
    this.protocolManager.setProtocol(protocol)
    return protocol
  }

  async sendHttpRequest({ url, data, method = 'GET', dataType = 'json' }: HttpRequest) {
    try {
      const answer = await scaleHttp.ajaxPromise({ url, data: data as Record<string, unknown>, type: method, responseType: dataType as XMLHttpRequestResponseType })
      // A body that came as text is parsed here; text that is no JSON fails like a failed request.
      return typeof answer === 'string' ? JSON.parse(answer) : answer
    }
    catch (error) {
      this.log('请求失败', error)
      throw error
    }
  }

  log(...details: unknown[]) {
    writeScaleLog(this, ...details)
  }

  onDeviceFound(nativeDevice: ScaleNativeDevice) {
    const { deviceId, manufacturer: data } = nativeDevice
    if (!this.bleEnableState)
      return this.log('当前已经停止扫描，还是收到了一些数据回调')
    // A mounted broadcast scale sends its measurements within its advertisements, so these go to
    // the protocol as data, with empty ids, and are not reported as a new find.
    if (this.getConnectedDevice(deviceId)?.transferType === ScaleTransferType.BROADCAST)
      return void this.onCharacteristicValueChange({ deviceId, serviceId: '', characteristicId: '', data })
    const Protocol = this.getWhatProtocolToApply(nativeDevice)
    const device = Protocol && buildScaleDevice(nativeDevice, Protocol)
    // A device that no family accepts, or that ends up without a name, is passed over in silence.
    if (device?.name)
      this.bleEventListener?.onBleDeviceFound?.({ ...device, ...this.displayNameOf(device) })
  }

  async onConnected(deviceId: string) {
    try {
      const protocol = this.protocolManager.getProtocol(deviceId)
      // The link of an attempt that was stopped or timed out ends here: no event, no preparation.
      if (!protocol)
        return
      // Told before the preparation, so a scale that fails to prepare has been announced as
      // connected and its failure reaches only `onError`.
      this.bleEventListener?.onConnected?.({ deviceId })
      await protocol.prepare().catch((error) => {
        throw new ScaleSdkError('PROTOCOL_PREPARE_FAILED', error)
      })
    }
    catch (error) {
      this._onError(toScaleSdkError(error))
    }
  }

  onDisconnected(device: ScaleDevice | null) {
    if (device)
      this.unmountProtocol(device.deviceId)
    this.bleEventListener?.onDisconnected?.({ deviceId: device?.deviceId ?? '' })
  }

  async onCharacteristicValueChange(value: CharacteristicValue) {
    const protocol = this.protocolManager.getProtocol(value.deviceId)
    if (!protocol)
      return this.log('收到非当前连接设备数据')
    await protocol.onGetData(value).catch(error => this._onError(error))
  }

  onBleEnableChange(available: boolean) {
    this.bleEnableState = available
    this.bleEventListener?.onBluetoothEnableChange?.({ available })
  }

  _onError(error: unknown) {
    // Looked up at each call, so a handler assigned after construction counts.
    this.onError(error)
  }

  private get adapter() {
    if (!this.bleNative)
      throw new Error('bleNative is missing')
    return this.bleNative
  }

  /** Tells whether `stop` has been called since. */
  private watchStop() {
    const { stops } = this
    // Compares counts and not a flag, so one `stop` calls off what began before it and leaves
    // later work alone.
    return () => stops === this.stops
  }

  private async connect(device: ScaleDevice, isWanted: () => boolean) {
    if (this.config.autoStopDiscovery && this.bleScannerState) {
      await this.stopBleDeviceDiscovery()
      await delayMs(AFTER_DISCOVERY)
    }
    // A stop during the pause, say 150 ms into the 200, means the phone is never asked to connect.
    if (isWanted())
      await this.adapter.createBleConnection(device, this.config.connectOverTime)
    // Asked again because a stop may have come while the phone was connecting; the link could be
    // up by now and has to be closed.
    if (!isWanted()) {
      await this.adapter.closeBleConnection(device)
      throw new Error(CALLED_OFF)
    }
  }

  private async listen({ deviceId, isCustomConnectCallBack }: ScaleDevice) {
    // Such a scale is heard only through advertisements, so a discovery must be running. No phone
    // event marks the connection, hence the direct call below.
    if (!this.bleScannerState)
      await this.startBleDeviceDiscovery()
    if (!isCustomConnectCallBack)
      await this.onConnected(deviceId)
  }

  private displayNameOf({ modelId }: ScaleDevice) {
    const { useSdk, sdkConfig } = this.config
    // With several entries for one model the last wins. An entry with an empty `dis_model` takes
    // the default name; no entry at all adds no display name.
    const model = useSdk && sdkConfig?.business_models.filter(({ internal_model }) => internal_model === modelId).pop()
    return model && { displayName: model.dis_model || sdkConfig!.business_info.default_model }
  }

  private findMethod(deviceId: string, name: string) {
    const protocol = this.protocolManager.getProtocol(deviceId) as unknown as Record<string, ((...args: unknown[]) => unknown) | undefined> | null
    return protocol?.[name]?.bind(protocol)
  }

  /**
   * Wraps a public call so that its failure is logged, sent to `onError` and thrown again. The
   * code is a fallback for errors that have none. A wrapped call within another reports at both
   * levels, as `fetchSdkConfig` does within `init`.
   */
  private withErrorCode<Args extends unknown[], Result>(name: string, code: ScaleErrorCode, run: (...args: Args) => Promise<Result>) {
    return async (...args: Args) => {
      this.log(`Calling [${name}] with`, ...args)
      try {
        // Awaited here, since a promise merely returned would reject outside the `try`.
        return await run(...args)
      }
      catch (cause) {
        const error = toScaleSdkError(cause, code)
        this.log(`Error occurred in [${name}]`, cause)
        this._onError(error)
        throw error
      }
    }
  }
}
