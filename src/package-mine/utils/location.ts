import type { CoordinateType, LocationResult } from '#phone/location'
import { sleep } from '@/utils/tools/timing'
import { requestPosition } from '#phone/location'
import { isLocationServiceOff, openLocationSettings } from '#phone/permissions'

/** What a trial request has found out. */
export enum LocationStatusCode {
  /** Or at least, whatever is missing is not the permission. */
  AUTHORIZED,
  /** Not granted, but not refused by the user either. */
  UNAUTHORIZED,
  /** Only the system settings can change it. */
  DENIED,
  /** The phone's own location switch is off, or the host app may not locate. */
  BLOCKED,
}

export const LOCATION_CONFIG = {
  /** Of the map service. */
  amapKey: import.meta.env.VITE_MAP_SERVICE_KEY,
  locationType: 'gcj02' as CoordinateType,
  /** In milliseconds. */
  timeout: 10_000,
}

/** Ready for a dialog. */
export interface LocationMessage {
  title: string
  content: string
  buttonText: string
}

const unable = (content: string, buttonText: string): LocationMessage => ({ title: '无法获取定位', content, buttonText })

export const LOCATION_MESSAGES = {
  SYSTEM_LOCATION_OFF: unable('当前手机定位未开启；为了快速获取位置，请前往"手机-设置"里开启手机定位', '好的'),
  WECHAT_LOCATION_DENIED: unable('当前手机未授权微信定位权限；为了快速获取位置，请允许"微信"获取定位权限', '授权'),
  MINI_PROGRAM_LOCATION_DENIED: unable('小程序定位权限未开启，请前往开启', '授权'),
  APP_LOCATION_DENIED: unable('App定位权限未开启，请前往设置页开启', '去设置'),
  H5_LOCATION_DENIED: unable('浏览器定位权限未开启，请允许浏览器获取定位权限', '好的'),
  LOCATION_SUCCESS: { title: '定位成功', content: '已获取到位置信息', buttonText: '确定' },
  LOCATION_FAILED: { title: '定位失败', content: '定位失败，请检查定位服务', buttonText: '重试' },
} satisfies Record<string, LocationMessage>

const { LOCATION_SUCCESS, LOCATION_FAILED, APP_LOCATION_DENIED, SYSTEM_LOCATION_OFF, WECHAT_LOCATION_DENIED } = LOCATION_MESSAGES

export type LocationEventType = 'authorized' | 'app_location_unauthorized' | 'app_location_denied' | 'system_location_off' | 'wechat_location_denied'
  | 'location_success' | 'location_fail' | 'setting_success' | 'setting_fail'

export interface LocationStatusEvent {
  message: LocationMessage
  type: LocationEventType
  /** A permission that was looked up, or how a fix went. */
  status?: LocationStatusCode | 'success' | 'fail'
  /** How a question to the user went. */
  success?: boolean
}

const SETTINGS_VISIT_MS = 1000

type Listener = (event: LocationStatusEvent) => void

export interface LocationFix extends LocationResult {
  message: LocationMessage
}

const errorText = (failure: unknown) => (failure as { errMsg?: string } | undefined)?.errMsg ?? ''

/** The user has to let the app locate before that helps. A phone that finds no satellite has nothing to do with it. */
export const isPermissionMissing = (failure: unknown) => /auth|denied|permission|权限/i.test(errorText(failure))

/** The text for the user, with the event that bears it. */
function reasonOf(failure: unknown) {
  return isPermissionMissing(failure)
    ? { message: APP_LOCATION_DENIED, type: 'app_location_denied' as const }
    : { message: LOCATION_FAILED, type: 'location_fail' as const }
}

const ask = ({ locationType, timeout } = LOCATION_CONFIG) => requestPosition({ type: locationType, isHighAccuracy: true, highAccuracyExpireTime: 4000, timeout })

/** A trial request: on phones there is no other way to know. Never rejects. */
export async function checkAppLocationAuth({ locationType = LOCATION_CONFIG.locationType, onStatusChange }: { locationType?: CoordinateType, onStatusChange?: Listener } = {}) {
  const found = await ask({ ...LOCATION_CONFIG, locationType }).then(
    () => ({ status: LocationStatusCode.AUTHORIZED, message: LOCATION_SUCCESS, type: 'authorized' as const }),
    (failure) => {
      if (errorText(failure).includes('cancel'))
        return { status: LocationStatusCode.DENIED, message: APP_LOCATION_DENIED, type: 'app_location_denied' as const }
      return isPermissionMissing(failure)
        ? { status: LocationStatusCode.UNAUTHORIZED, message: APP_LOCATION_DENIED, type: 'app_location_unauthorized' as const }
        : { status: LocationStatusCode.AUTHORIZED, ...reasonOf(failure) }
    },
  )
  onStatusChange?.(found)
  return found
}

interface Options extends Partial<typeof LOCATION_CONFIG> {
  onStatusChange?: Listener
  /** Hears why the position is needed. */
  onAuthDesc?: (text: string) => void
}

/** Leads from the permission to a fix, and tells of every step with a text for the user. */
export class LocationHelper {
  readonly config: typeof LOCATION_CONFIG & Options
  location: LocationFix | null = null
  address: string | null = null
  authDesc = ''
  systemLocationEnabled = true
  wechatLocationAuthorized = true
  lastMessage: LocationMessage | null = null
  lastStatus: LocationStatusEvent | null = null
  private hasLedToSettings = false

  constructor(options: Options = {}) {
    this.config = { ...LOCATION_CONFIG, ...options }
  }

  setAuthDesc(text: string) {
    this.authDesc = text
    this.config.onAuthDesc?.(text)
  }

  updateStatus(event: LocationStatusEvent) {
    this.lastStatus = event
    this.lastMessage = event.message ?? this.lastMessage
    this.config.onStatusChange?.(event)
  }

  async checkSystemLocation() {
    return this.systemLocationEnabled = !isLocationServiceOff()
  }

  /** No platform tells. */
  async checkWechatLocation() {
    return this.wechatLocationAuthorized = true
  }

  checkAuth() {
    return checkAppLocationAuth({ onStatusChange: event => this.updateStatus(event) })
  }

  async requestAuth() {
    return ask(this.config).then(() => this.tellOutcome(true), failure => this.tellOutcome(false, reasonOf(failure)))
  }

  /** The user has a second to grant what is missing. */
  async openSetting() {
    let isGranted = false
    if (await openLocationSettings()) {
      await sleep(SETTINGS_VISIT_MS)
      isGranted = (await checkAppLocationAuth()).status === LocationStatusCode.AUTHORIZED
    }
    const outcome = this.tellOutcome(isGranted)
    this.updateStatus({ ...outcome, type: isGranted ? 'setting_success' : 'setting_fail' })
    return outcome
  }

  /** Rejects with the `error` and a `message` for the user. */
  async getLocation(): Promise<LocationFix> {
    const succeeded = { status: 'success', message: LOCATION_SUCCESS, type: 'location_success' } as const
    try {
      const fix = { ...await ask(this.config), message: LOCATION_SUCCESS }
      this.updateStatus(succeeded)
      this.location = fix
      this.updateStatus(succeeded)
      return fix
    }
    catch (error) {
      console.error('获取定位失败:', error)
      const { message } = reasonOf(error)
      this.updateStatus({ status: 'fail', message, type: 'location_fail' })
      throw { error, message } // eslint-disable-line no-throw-literal
    }
  }

  /** The coordinates as text, latitude first. */
  async getAddress(latitude = this.location?.latitude, longitude = this.location?.longitude) {
    return this.address = `${latitude!.toFixed(6)},${longitude!.toFixed(6)}`
  }

  getStatus() {
    const { systemLocationEnabled, wechatLocationAuthorized, authDesc, lastMessage, lastStatus } = this
    return { systemLocationEnabled, wechatLocationAuthorized, hasLocation: !!this.location, hasAddress: !!this.address, authDesc, lastMessage, lastStatus }
  }

  getCurrentMessage() {
    return this.lastMessage ?? LOCATION_FAILED
  }

  /** Leads to the system settings by itself once: whoever comes back without a permission would be sent there again and again. */
  async init() {
    try {
      await this.checkPhone()
      await this.obtainPermission()
      const fix = await this.getLocation()
      return { ...fix, address: await this.getAddress(fix.latitude, fix.longitude), status: this.getStatus(), message: this.lastMessage }
    }
    catch (reason) {
      console.error('定位初始化失败:', reason)
      throw reason
    }
  }

  private async checkPhone() {
    if (!await this.checkSystemLocation()) {
      this.updateStatus({ status: LocationStatusCode.BLOCKED, message: SYSTEM_LOCATION_OFF, type: 'system_location_off' })
      throw new Error('系统定位未开启')
    }
    if (!await this.checkWechatLocation()) {
      this.updateStatus({ status: LocationStatusCode.BLOCKED, message: WECHAT_LOCATION_DENIED, type: 'wechat_location_denied' })
      throw new Error('微信应用定位权限未开启')
    }
  }

  private async obtainPermission() {
    const { status, message } = await this.checkAuth()
    if (status === LocationStatusCode.AUTHORIZED)
      return
    const isRefused = status === LocationStatusCode.DENIED
    if (isRefused && this.hasLedToSettings)
      throw new Error(message.content)
    this.hasLedToSettings ||= isRefused
    const outcome = await (isRefused ? this.openSetting() : this.requestAuth())
    if (!outcome.success)
      throw new Error(outcome.message.content)
  }

  private tellOutcome(success: boolean, reason: ReturnType<typeof reasonOf> = { message: APP_LOCATION_DENIED, type: 'app_location_denied' }) {
    const outcome = { success, ...success ? { message: LOCATION_SUCCESS, type: 'authorized' as const } : reason }
    this.updateStatus(outcome)
    return outcome
  }
}
