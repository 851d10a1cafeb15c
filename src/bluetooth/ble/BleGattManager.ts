/*
 * Discovers the services and characteristics of the linked device and resolves the app's ids
 * against them. `scanServices` fills `characteristicsMap`, and `locate`, `validateIds` and
 * `characteristicsOf` answer from it without asking the system. Calls to the system go through
 * `onLink`, which demands a connected session and rejects an answer that comes after the link has
 * gone. `reset` empties the map when the session ends, so writes and subscriptions first make sure
 * that a discovery has been done. `onValueChange` passes the device's values on as events.
 */
import type { BleManager } from './BleManager'
import type { BleConnectionProfile, CharacteristicIds, NotifyOptions } from './types'
import type { Characteristic, ValueChange } from '#phone/ble'
import { sleep } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { bytesToHex } from '../hex'
import { guardEnvironment } from './environmentGuard'
import { bleCodeOf, BleError, BleErrorCode } from './errors'
import { fullUuid } from './uuid'

/** Right after a connect, Android answers with no services for a moment. */
const EMPTY_DISCOVERY_RETRIES = 6
/**
 * Six pauses of 500 ms between seven asks: an empty answer is final after 3000 ms plus the time of
 * the calls.
 */
const EMPTY_DISCOVERY_DELAY = 500

/** The system may say "none" with a failure in place of an empty list. */
const noneOn = (code: number) => (failure: unknown) => bleCodeOf(failure) === code ? [] : Promise.reject(failure)

/** The services of the connected device. The current ids are those of the session's profile. */
export class BleGattManager {
  /** By the service's full UUID; the records hold the UUIDs as the system wrote them. */
  private characteristicsMap = new Map<string, { uuid: string, characteristics: Characteristic[] }>()
  private gattScanPromise?: Promise<void>

  constructor(private readonly manager: BleManager) {}

  private get session() {
    return this.manager.ctx.connectionSession
  }

  reset() {
    this.characteristicsMap = new Map()
    this.gattScanPromise = undefined
  }

  requireLink(operation: string) {
    if (this.session.status !== 'connected')
      throw this.manager.announce(new BleError(BleErrorCode.DEVICE_NOT_CONNECTED, operation))
  }

  /** Makes a call on the link. It fails, whatever the system answered, when that link is gone by then. */
  async onLink<Result>(code: number, operation: string, call: (deviceId: string) => Promise<Result>, message?: string) {
    this.requireLink(operation)
    // Taken before the call, so that the test below compares with the link on which the call was
    // made.
    const isCurrent = this.manager.connection.watchAttempt()
    const result = await call(this.session.deviceId).catch(async (cause) => {
      throw await guardEnvironment(this.manager, new BleError(code, operation, { message, cause }), isCurrent)
    })
    if (!isCurrent())
      throw new BleError(BleErrorCode.DEVICE_NOT_CONNECTED, operation)
    return result
  }

  characteristicsOf(serviceId: string) {
    return this.characteristicsMap.get(fullUuid(serviceId))?.characteristics ?? []
  }

  /** What the system needs to reach a characteristic, and what that can do. */
  locate(operation: string, serviceId: string, characteristicId: string) {
    const refuse = (code: number, message?: string) => this.manager.announce(new BleError(code, operation, { message }))
    if (!serviceId || !characteristicId)
      throw refuse(BleErrorCode.INVALID_PARAMETER, serviceId ? 'Characteristic ID 不能为空' : 'Service ID 不能为空')
    const service = this.characteristicsMap.get(fullUuid(serviceId))
    const characteristic = this.find(serviceId, characteristicId)
    if (!service || !characteristic)
      throw refuse(service ? BleErrorCode.CHARACTERISTIC_NOT_FOUND : BleErrorCode.NO_SERVICE)
    // The system gets the UUIDs in its own spelling, not in the full form used as key.
    return { address: { deviceId: this.session.deviceId, serviceId: service.uuid, characteristicId: characteristic.uuid }, properties: characteristic.properties }
  }

  /** The first problem with the current ids, or with those given in their place. */
  validateIds(operation: string, ids: BleConnectionProfile = {}) {
    const { profile } = this.session
    const serviceId = ids.serviceId || profile.serviceId
    const writeId = ids.writeCharacteristicId || profile.writeCharacteristicId
    // False when automatic subscription is off, and the notify id then isn't checked at all.
    const notifyId = (ids.autoSubscriptionNotify ?? profile.autoSubscriptionNotify) && (ids.notifyCharacteristicId || profile.notifyCharacteristicId)
    const problem = (code: number, message: string) => new BleError(code, operation, { message })
    if (!serviceId && (writeId || notifyId))
      return problem(BleErrorCode.INVALID_PARAMETER, '已配置写/通知特征但缺少 serviceId')
    // Nothing further is looked up without a write id; a notify id is then checked by `locate`
    // when the subscription is made.
    if (!serviceId || !writeId)
      return undefined
    if (!this.characteristicsMap.has(fullUuid(serviceId)))
      return problem(BleErrorCode.NO_SERVICE, '当前连接设备不包含目标服务，请确认已连接正确设备')
    if (!this.find(serviceId, writeId))
      return problem(BleErrorCode.CHARACTERISTIC_NOT_FOUND, '目标服务中未找到写特征值，请检查 writeCharacteristicId 或设备固件')
    if (notifyId && !this.find(serviceId, notifyId))
      return problem(BleErrorCode.CHARACTERISTIC_NOT_FOUND, '目标服务中未找到通知特征值，请检查 notifyCharacteristicId')
  }

  switchService({ serviceId, writeCharacteristicId = '', notifyCharacteristicId = '', readCharacteristicId = '' }: CharacteristicIds) {
    if (!serviceId || !this.characteristicsMap.has(fullUuid(serviceId)))
      throw this.manager.announce(new BleError(BleErrorCode.SET_CUR_SERVICE_FAILED, 'switchService'))
    // Ids left out are cleared, not carried over. A reconnect after a drop takes its profile from
    // the session and so uses the switched ids.
    this.session.profile = { ...this.session.profile, serviceId, writeCharacteristicId, notifyCharacteristicId, readCharacteristicId }
  }

  /** Discovers every service, not only the profile's: a watch's battery may lie in another. */
  scanServices(): Promise<void> {
    // Clears the field only while it still holds this run: after a reset, a newer discovery may be
    // stored there, and the end of the old one must not erase it.
    const scanning: Promise<void> = this.gattScanPromise ?? this.discover().finally(() => this.gattScanPromise === scanning && (this.gattScanPromise = undefined))
    return this.gattScanPromise = scanning
  }

  async ensureReadyForWrite(ids: CharacteristicIds = {}) {
    // `validateIds` looks into the map, so on an empty one every service would seem to be missing.
    await this.ensureDiscovered()
    const problem = this.validateIds('writeData', ids)
    if (problem)
      throw this.manager.announce(problem)
  }

  askCharacteristics(deviceId: string, serviceId: string) {
    // During a first discovery the map doesn't hold the service yet, but the id that `discover`
    // gives is already in the system's spelling.
    const reportedId = this.characteristicsMap.get(fullUuid(serviceId))?.uuid ?? serviceId
    return this.onLink(BleErrorCode.GET_CHARACTERISTIC_FAILED, 'getCharacteristicsFromDevice', () => phone.getCharacteristics(deviceId, reportedId).catch(noneOn(BleErrorCode.CHARACTERISTIC_NOT_FOUND)))
  }

  async setNotifyState({ state = true, serviceId, characteristicId }: NotifyOptions) {
    const operation = 'setCharacteristicNotifyState'
    // Checked before the discovery, whose own check would name 'scanServices' as the failed
    // operation.
    this.requireLink(operation)
    await this.ensureDiscovered()
    const { profile } = this.session
    const { address } = this.locate(operation, serviceId || profile.serviceId, characteristicId || profile.notifyCharacteristicId)
    await this.onLink(BleErrorCode.NOTIFY_FAILED, operation, () => phone.setNotify(address, state))
  }

  onValueChange(change: ValueChange) {
    if (change.deviceId === this.session.deviceId)
      this.manager.emit('bleData', { ...change, serviceId: fullUuid(change.serviceId), characteristicId: fullUuid(change.characteristicId), hexValue: bytesToHex(change.value) })
  }

  /**
   * Both ids are brought to the full form, so that a short 2A19 matches its long spelling.
   */
  private find(serviceId: string, characteristicId: string) {
    return this.characteristicsOf(serviceId).find(({ uuid }) => fullUuid(uuid) === fullUuid(characteristicId))
  }

  private ensureDiscovered() {
    // With services at hand, this waits only for a rescan under way, or not at all; with an empty
    // map it joins or starts a discovery.
    return this.characteristicsMap.size ? this.gattScanPromise : this.scanServices()
  }

  private async discover() {
    const services = await this.onLink(BleErrorCode.SCAN_SERVICES_FAILED, 'scanServices', deviceId => this.listServices(deviceId))
    // Filled aside, so that a rescan leaves the former map in use until the new one is complete,
    // and also when one of its calls fails.
    const found: typeof this.characteristicsMap = new Map()
    for (const { uuid } of services)
      found.set(fullUuid(uuid), { uuid, characteristics: await this.askCharacteristics(this.session.deviceId, uuid) })
    // Stored before the check, which reads it; the services thus stay known until a reset even
    // when the profile's ids don't match.
    this.characteristicsMap = found
    const problem = this.validateIds('scanServices')
    if (problem)
      throw this.manager.announce(problem)
  }

  private async listServices(deviceId: string) {
    const ask = () => phone.getServices(deviceId).catch(noneOn(BleErrorCode.NO_SERVICE))
    let services = await ask()
    for (let retry = 0; !services.length && retry < EMPTY_DISCOVERY_RETRIES; retry++) {
      await sleep(EMPTY_DISCOVERY_DELAY)
      services = await ask()
    }
    return services
  }
}
