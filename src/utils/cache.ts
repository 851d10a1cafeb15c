import type { UserProfile } from '@/domain/account/user'
import type { BedDeviceEntry, IotDeviceEntry, WatchDeviceEntry } from '@/domain/devices/deviceList'
import type { AppMenuItem, HomeBanner } from '@/domain/home/home'
import type { Steward } from '@/domain/membership/butler'
import type { SignServiceOffer } from '@/domain/services/signService'
import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import type { EstimateRecords, MonitorRecords, NormalRanges, WatchSummary } from '@/domain/vitals/healthIndex'
import { StorageCache } from './StorageCache'

/** Every key of the cache. Unlike plain storage, it keeps the values of different users apart. */
export interface CachedValues {
  'user-info': UserProfile
  'auth-id': string
  /** The phone's own id for the Bluetooth device with this MAC address. */
  [key: `device_mac_${string}`]: string
  /** What the user calls his family, by their user ids. */
  'family-names': Record<number, string>
  'sign-recode-count': number
  'msgUnReadCount': number
  /** The list that the page of abnormal readings is about to show. */
  'health-exception-data': ExceptionPoint[]
  /** When the last successful report of the watch's readings ended. */
  'REPORT_TIME': number
  /** For one watch: the offset from which a data type is not yet uploaded whole. */
  [key: `watch-report-gaps__${string}`]: Record<string, number>
  /** For one watch: it is newly bound and has not been cleared yet. */
  [key: `watch-clearing-owed__${string}`]: true
  /** Why this phone can't use his watch, as the user has read it. */
  'told-objection': string
  /** When he last paid for anything, and for two minutes what that was: see `features/pay/recentPayments`. */
  'last-payment': number
  [key: `may-be-paid__${string}`]: true
  /** When a default feature was last sent to a Huawei watch: its name, then the watch's address. */
  [key: `${string}_last_time`]: number

  // What the list of devices last showed
  'wearable-device-list': WatchDeviceEntry[]
  'health-iot-device-list': IotDeviceEntry[]
  'health-care-device-list': BedDeviceEntry[]

  // What the home tab last showed, for the next start
  'home-butler': Steward | undefined
  'home-menu': { title: string, tools: AppMenuItem[] }
  'home-services': SignServiceOffer[]
  'home-banners': HomeBanner[]

  /** On the mine tab. */
  'rights-card-names': string[]
  /** Of a block for which the tabs would keep room. */
  [key: `was-empty__${string}`]: boolean

  // What the health tab last showed of the user himself, for the next start
  'device-card-info': WatchSummary
  'health-info': { healthLevel: number, star: number }
  'health-monitor': MonitorRecords
  'intelligent-reason': EstimateRecords
  'health-monitor-view-type': string[]
  'intelligent-view-type': string[]
  'health-normal-ranges': NormalRanges
  /** How many plan cards there were, and the first one's height in px. */
  'health-plans-place': { count: number, height: number }
  'health-tips': string[]
  'ai-search-suggest': string[]
}

export const appCache = StorageCache.getInstance<CachedValues>()

// An expired session fails an upload and signs out at once, while the phone holds the only copy of the readings.
// Likewise, only the phone knows of a day that a report has missed, and of a watch that is still to be cleared or half upgraded.
// And it still gets notifications for whoever has left.
appCache.setClearWhitelist({ exact: ['unsent-watch-uploads', 'watch-report-gaps', 'watch-clearing-owed', 'stranded-watch', 'push-user'] })
