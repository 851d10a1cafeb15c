/*
 * Gives RCSP its way to connect: it takes over or makes a link, settles the MTU, turns on
 * notifications and tells the outcome through the held callbacks. Each call of connectDevice
 * starts a run, in which establish races against a promise that a lost link, forgetAll or a timer
 * can reject. The maps are keyed by the device id in upper case. An attempt counts only while it
 * is the one in the map, so a replaced one ends in silence.
 */
import type { ConnectCallbacks, RcspConnector, RcspDevice } from '#phone/rcsp'
import { BleErrorCode } from '@/bluetooth/ble/errors'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { isAndroid, isHarmonyOS } from '@/utils/tools/system'
import { sleep } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { CallbackHolder, toRcspFailure } from './callbacks'
import { NOTIFY_CHARACTERISTIC, RCSP_SERVICE } from './uuids'

const CONNECT_TIMEOUT_MS = 15_000
const CLOSE_DELAY_MS = 300
const NOTIFY_DELAY_MS = 500
const WANTED_MTU = 512
const IOS_MTU = 185
const FALLBACK_MTU = 20
/** Systems differ in how they say it. */
const ALREADY_CONNECTED = [-1, BleErrorCode.ALREADY_CONNECTED]

interface Attempt {
  device: RcspDevice
  fail: (failure: unknown) => void
}

const failure = (errCode: number, errMsg: string) => ({ errCode, errMsg })
const idOf = ({ deviceId }: RcspDevice) => deviceId.toUpperCase()

/** The way of the closed libraries to the phone's Bluetooth. A link that a vendor's SDK has made is taken over as it is. */
export class ConnectImpl extends CallbackHolder<ConnectCallbacks> implements RcspConnector {
  private isAvailable = false
  private readonly attempts = new Map<string, Attempt>()
  private readonly connected = new Map<string, RcspDevice>()
  private readonly mtus = new Map<string, number>()

  isBluetoothAdapterAvailable = () => this.isAvailable
  isConnecting = (device: RcspDevice) => this.attempts.has(idOf(device))
  isConnected = (device: RcspDevice) => this.connected.has(idOf(device))
  /**
   * The MTU is stored while the attempt still runs, but is given out here only once the device
   * counts as connected.
   */
  getMTU = (device: RcspDevice) => this.isConnected(device) ? this.mtus.get(idOf(device)) : undefined

  onBluetoothAdapterAvailable(isAvailable: boolean) {
    if (this.isAvailable === isAvailable)
      return
    this.isAvailable = isAvailable
    this.tell('onBluetoothAdapterAvailable', isAvailable)
  }

  connectDevice = (device: RcspDevice) => {
    // True only means that the attempt has begun. How it ends is told later by onConnectSuccess or
    // onConnectFailed.
    void this.run(device)
    return true
  }

  /** The system's report of the lost link does the rest. */
  disconnect = ({ deviceId }: RcspDevice) => void phone.disconnect(deviceId).catch(() => {})

  onLinkChange({ deviceId, connected }: phone.LinkChange) {
    if (connected)
      return
    const id = idOf({ deviceId })
    // Read before the entry is deleted, since only a device that was fully connected gets
    // onConnectDisconnect. One still on its way hears of the loss through its failed attempt.
    const device = this.connected.get(id)
    this.mtus.delete(id)
    this.connected.delete(id)
    this.attempts.get(id)?.fail(failure(BleErrorCode.CONNECTION_FAIL, 'connection fail'))
    if (device)
      this.tell('onConnectDisconnect', device)
  }

  /** The links themselves are closed by whoever ends the upgrade. */
  forgetAll() {
    // The attempts stay in the map for the moment. Each current run removes its own when the
    // rejection reaches it, and then reports the failure.
    this.attempts.forEach(({ fail }) => fail(failure(BleErrorCode.CONNECTION_FAIL, 'connection fail')))
    this.connected.clear()
    this.mtus.clear()
  }

  private async run(device: RcspDevice) {
    const id = idOf(device)
    let timer: ReturnType<typeof setTimeout> | undefined
    // A promise runs its function at once, so the entry is there for the next line to read. A
    // second run for the same device overwrites it, which makes the first one outdated.
    const broken = new Promise<never>((_, fail) => this.attempts.set(id, { device, fail }))
    const attempt = this.attempts.get(id)!
    const isCurrent = () => this.attempts.get(id) === attempt
    // Passed on as a function, so the 15 seconds start only when a link has to be made. A link
    // taken over has no timer here.
    const limit = () => timer = setTimeout(() => {
      console.log(`建连超时(JS兜底 ${CONNECT_TIMEOUT_MS}ms)，主动上报失败：${device.deviceId}`)
      attempt.fail(failure(BleErrorCode.CONNECTION_FAIL, 'connect timeout'))
    }, CONNECT_TIMEOUT_MS)

    // Success becomes undefined and any error an RCSP failure, so nothing is thrown past this
    // line. The race doesn't cancel establish when it loses, hence the isCurrent that establish
    // asks along the way.
    const outcome = await Promise.race([this.establish(device, limit, isCurrent), broken]).then(() => undefined, toRcspFailure)
    clearTimeout(timer)
    if (!isCurrent())
      return
    this.attempts.delete(id)
    if (outcome)
      return this.tell('onConnectFailed', device, outcome)
    this.connected.set(id, device)
    this.tell('onConnectSuccess', device)
  }

  private async establish(device: RcspDevice, limit: () => void, isCurrent: () => boolean) {
    if (!await this.isHeldBySystem(device)) {
      limit()
      await this.createConnection(device, isCurrent)
    }
    const mtu = await this.negotiateMtu(device.deviceId)
    // An unknown MTU is neither stored nor told, and the connection goes on without it. A known
    // one reaches RCSP before onConnectSuccess does.
    if (mtu && isCurrent()) {
      this.mtus.set(idOf(device), mtu)
      this.tell('onMTUChange', device, mtu)
    }
    await this.subscribe(device.deviceId)
  }

  private async isHeldBySystem(device: RcspDevice) {
    // A list that can't be read counts as empty, so the device is then connected anew unless this
    // class already holds it.
    const held = this.isConnected(device) || (await phone.getConnectedDevices().catch(() => [])).some(other => idOf(other) === idOf(device))
    if (held)
      console.log(`系统已连接，跳过 createBLEConnection 直接 MTU+服务发现：${device.deviceId}`)
    return held
  }

  private async createConnection({ deviceId }: RcspDevice, isCurrent: () => boolean) {
    // Whatever is left of an old link is closed first and given 300 ms. The attempt may have ended
    // in that time, and then no new link must be opened.
    await phone.disconnect(deviceId).catch(() => {})
    await sleep(CLOSE_DELAY_MS)
    if (!isCurrent())
      return
    await phone.connect(deviceId, CONNECT_TIMEOUT_MS).catch((error) => {
      console.log(`连接失败，${error.errCode}`)
      // A link that turns out to exist already is as good as a new one, other errors end the
      // attempt.
      if (!ALREADY_CONNECTED.includes(error.errCode))
        throw error
    })
  }

  private async negotiateMtu(deviceId: string) {
    if (!isAndroid() && !isHarmonyOS()) {
      console.log(`[OTA诊断] iOS 固定 MTU=${IOS_MTU} (应用层无法读取真实协商值)`)
      return IOS_MTU
    }
    const logged = (text: string) => (mtu: number | undefined) => {
      console.log(text, mtu)
      return mtu
    }
    try {
      const mtu = await phone.setMtu(deviceId, WANTED_MTU)
      // A call that succeeds without a number is followed by a reading, and if that fails too the
      // MTU stays unknown. When setMtu itself fails, the reading below falls back to 20 instead.
      return mtu
        ? logged('调节MTU成功，')(mtu)
        : await phone.getMtu(deviceId, 'writeNoResponse').then(logged('getBLEMTU 读取真实MTU：'), (error) => {
            console.log('getBLEMTU 读取失败：', error)
            return undefined
          })
    }
    catch {
      // The vendor's SDK may have settled it before, which can be done only once.
      return phone.getMtu(deviceId).then(logged('调节MTU成功，'), (error) => {
        console.log('调节MTU失败，使用默认MTU，', error)
        return FALLBACK_MTU
      })
    }
  }

  private async subscribe(deviceId: string) {
    const services = await phone.getServices(deviceId)
    // Both sides are brought to the full form, so a short and a long spelling of the same UUID
    // match. The phone's own spelling is what the later calls get.
    const service = services.find(({ uuid }) => fullUuid(uuid) === fullUuid(RCSP_SERVICE))
    if (!service)
      throw failure(BleErrorCode.NO_SERVICE, 'no service')
    const characteristics = await phone.getCharacteristics(deviceId, service.uuid)
    const characteristic = characteristics.find(({ uuid }) => fullUuid(uuid) === fullUuid(NOTIFY_CHARACTERISTIC))
    if (!characteristic)
      throw failure(BleErrorCode.CHARACTERISTIC_NOT_FOUND, 'no characteristic')
    // Without it the watch's silence ends the upgrade, so a refusal may as well go on.
    await phone.setNotify({ deviceId, serviceId: service.uuid, characteristicId: characteristic.uuid }, true).then(
      () => sleep(NOTIFY_DELAY_MS),
      error => console.log('使能通知失败', error),
    )
  }
}
