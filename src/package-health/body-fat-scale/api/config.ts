import type { ScaleProtocolClass } from './device'
import { scaleCloudUrl, scaleSettings } from '../settings'
import { ScaleAction, ScaleUnit } from '../vocabulary/codes'

/** Of the vendor's cloud, for our app id. */
export interface ScaleBusinessConfig {
  business_models: {
    internal_model: string
    dis_model: string
    method: number
    body_index_flag: number
    added_index_flag: number
  }[]
  business_info: {
    default_model: string
    default_method: number
    default_index_flag: number
    default_added_flag: number
    docker_secret_key: string
  }
}

/** One record for the whole SDK: the adapter and every protocol see its changes. */
export interface ScaleSdkConfig {
  appId: string
  appType: string
  /** Without it a measurement brings the weight only, through `onGetRawScaleData`. */
  useServerAlgorithm: boolean
  useNewAlgorithm: boolean
  useTeenagerAlgorithm: boolean
  /** For the vendor's partners. */
  usePartnerAlgorithm: boolean
  sdkUrl: string
  algorithmUrl: string
  newAlgorithmUrl: string
  eightAlgorithmUrl: string
  teenagerAlgorithmUrl: string
  uploadStoredDataUrl: string
  registerDeviceUrl: string
  useUploadStoredData: boolean
  autoStopDiscovery: boolean
  /** In ms. */
  connectOverTime: number
  /** Takes names and algorithms of the models from `sdkConfig`. */
  useSdk: boolean
  logTime: boolean
  logger: { log: (...details: unknown[]) => void }
  protocols: ScaleProtocolClass[]
  /** Asks a family's rule for the common advertisement, where it has one. */
  useDeviceCommonScanRule: boolean
  sdkConfig?: ScaleBusinessConfig
}

export interface ScaleUser {
  /** In cm. */
  height: number
  /** 1, "1" and "male" are a man. */
  gender: number | string
  /** Such as "1958-02-17". */
  birthday: string
  /** An athlete. */
  isSport?: boolean
  age?: number
  /** A fixed number of the vendor's algorithm. */
  method?: number
  bodyShape?: number
  personGoal?: number
  fatherHeight?: number
  motherHeight?: number
}

/** What to do on a connection, and for whom. A protocol writes the user slot that it has chosen back into it. */
export interface ScaleOperation {
  action: `${ScaleAction}`
  user: ScaleUser | null
  unit: `${ScaleUnit}`
  /** The consent code of the user slot. */
  userKey: number
  config: Partial<ScaleSdkConfig>
  wifiSsid: string
  wifiPwd: string
  dataServerUrl?: string
  otaServerUrl?: string
  encryptKey?: string
  /** The fitting value of the previous measurement. */
  hmac?: string
  userIndex?: number
  isRegisterUser?: boolean
  isUpdateUser?: boolean
  deletedUserIndexArr?: number[]
  userDirectAccess?: boolean
  /** Of the impedances. */
  offset?: number
  weightG?: number
  userGroup?: number
  syncMethod?: number
}

export function defaultConfig(): Omit<ScaleSdkConfig, 'protocols'> {
  return {
    appId: '',
    appType: 'xcx_third',
    useServerAlgorithm: true,
    useNewAlgorithm: true,
    useTeenagerAlgorithm: false,
    usePartnerAlgorithm: false,
    sdkUrl: scaleCloudUrl('third/get_business_models'),
    algorithmUrl: scaleCloudUrl('calcs/measure'),
    newAlgorithmUrl: scaleCloudUrl('calc_measurements/calc_additional'),
    eightAlgorithmUrl: scaleCloudUrl('calc_measurements/calc_eight'),
    teenagerAlgorithmUrl: scaleCloudUrl('calc_measurements/measure_younger_report'),
    uploadStoredDataUrl: scaleCloudUrl('calc_measurements/stored'),
    registerDeviceUrl: scaleCloudUrl('sdk/register_device'),
    useUploadStoredData: false,
    autoStopDiscovery: true,
    connectOverTime: 15_000,
    useSdk: false,
    logTime: false,
    logger: console,
    useDeviceCommonScanRule: false,
  }
}

export function defaultOperation(): ScaleOperation {
  return {
    action: ScaleAction.MEASURE_WEIGHT,
    user: null,
    unit: ScaleUnit.KG,
    userKey: scaleSettings.userKey,
    config: {},
    wifiSsid: '',
    wifiPwd: '',
  }
}
