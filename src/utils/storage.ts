import type { PersonFacts } from '@/domain/membership/kin'
import type { BloodSugarTarget } from '@/domain/plans/plans'
import type { HealthFunctionItem } from '@/domain/vitals/healthIndex'
import type { BloodFatStandard } from '@/domain/vitals/vitalSigns'
import type { BluetoothLogRecord } from '@/domain/watch/bluetoothLog'
import type { UploadGroup } from '@/domain/watch/uploads'

export interface StrandedWatch {
  /** The system's id of the watch in its normal mode. */
  deviceId: string
  firmwareUrl: string
  /** Of the same firmware on the phone, in case its package can't be had again. */
  imagePath: string
  /** The ids of the other boot loaders that were in the air. */
  strangers: string[]
}

/** Every key of the phone's plain storage. Values keep their types: 1 and "1" are different things. */
interface StoredValues {
  // The session
  'token': string
  'tokenId': string
  'user-id': number
  'userId': number
  'butlerId': number
  'butler-id': number
  'sex': number
  'openID': string
  /** JSON text: read it with `readUserInfoBean`. */
  'userInfoBean': string

  // The user's feature switches
  'storeStatus': number
  'isOpenOneCardSolution': number
  'jfStatus': number
  'jfRuleStatus': number
  'aiButler': number
  'showBed': number
  'goodsType': string
  'shopUrl': string
  'shopAppId': string

  /** The user's own glucose targets. */
  'bloodSugerInfoList': BloodSugarTarget[]

  // Of the person whom the health tab shows
  'sugarMin': number | string
  'sugarMax': number | string
  'bloodFatStandardValue': BloodFatStandard
  'health-monitor-view-type': HealthFunctionItem[]
  'intelligent-view-type': HealthFunctionItem[]
  /** Whose the two lists above are. */
  'view-type-person': number

  /** The page of a tapped notification that waits for the app to be ready. */
  'jpushUrl': string
  /** For whom this phone gets notifications. He stays so after his sign-out, until someone else signs in. */
  'push-user': number
  'app-log-cache': BluetoothLogRecord[]
  /** The ET620's goals: the watch can't be asked for them. */
  'VPMovingDataCache': { targetSteps: number, targetSleep: number }
  // Shared with the SDK of the X5 and ET620, which links to a watch by itself for an upgrade
  'VPDevice': unknown
  'pairData': { isPair: boolean }
  'bleInfo': object
  'bleDate': { deviceId?: string }
  'JLBleConnected': boolean
  'getServiceStatus': boolean

  // What one page of the membership leaves for the page under it, which removes it
  /** The user has signed on the signature page, and the path of the picture. */
  'hasSig': boolean
  'sigUrl': string
  /** The person for whom rights are bought. */
  'messaegData': PersonFacts
  /** Both agreements on the rights were read and agreed to. This one stays. */
  'agreementRead': { isRead: boolean, checked: boolean, userAgreementRead: boolean, privacyAgreementRead: boolean }

  /** By user id. */
  [unsent: `unsent-watch-uploads__${number}`]: UploadGroup[]
  /** By the watch's address. */
  [stranded: `stranded-watch__${string}`]: StrandedWatch
  [askedOnce: `PERM_ASKED_${string}`]: boolean
}

export const storage = {
  /** The platform answers a missing key with the empty text; here that is `undefined`. */
  get<K extends keyof StoredValues>(key: K): StoredValues[K] | undefined {
    const value = uni.getStorageSync(key)
    return value === '' || value === null ? undefined : value
  },
  set<K extends keyof StoredValues>(key: K, value: StoredValues[K] | undefined) {
    uni.setStorageSync(key, value ?? '')
  },
  remove(key: keyof StoredValues) {
    uni.removeStorageSync(key)
  },
}

export function getStorageOr<K extends keyof StoredValues, Fallback>(key: K, fallback: Fallback) {
  return storage.get(key) ?? fallback
}
