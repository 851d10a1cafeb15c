// The words that the scales, the vendor's cloud and the SDK's callers share.

export enum ScaleDeviceType {
  NORMAL_BLE_SCALE = 'normal_ble_scale',
  WSP_NORMAL_SCALE = 'wsp_normal_scale',
  NON_WSP_DUAL_MODE_SCALE = 'non_wsp_dual_mode_scale',
  OTM_BROADCAST_SCALE = 'otm_broadcast_scale',
  OTO_BROADCAST_SCALE = 'oto_broadcast_scale',
  WSP_DUAL_MODE_SCALE = 'wsp_dual_mode_scale',
  WSP_EIGHT_DUAL_MODE_SCALE = 'wsp_eight_dual_mode_scale',
  CP30A_HEIGHT_WEIGHT_SCALE = 'CP30A_height_weight_scale',
  CP30B_HEIGHT_WEIGHT_SCALE = 'CP30B_height_weight_scale',
  CP30C_HEIGHT_WEIGHT_SCALE = 'CP30C_height_weight_scale',
  CP30D_HEIGHT_WEIGHT_SCALE = 'CP30D_height_weight_scale',
  CP30H_HEIGHT_WEIGHT_SCALE = 'CP30H_height_weight_scale',
  SHARE_SCALE_CL = 'share_scale_cl',
  SHARE_SCALE = 'share_scale',
  FASCIA_GUN = 'fascia_gun',
  FASCIA_GUN_SMART = 'fascia_gun_smart',
  WSP_HAND_HEIGHT_SCALE = 'wsp_hand_height_scale',
  SPHYGMOMANOMETER = 'sphygmomanometer',
  THERMOMETER = 'thermometer',
  BLE_KITCHEN_SCALE = 'ble_kitchen_scale',
  SINGLE_BLE_EIGHT_SCALE = 'single_ble_eight_scale',
  ROPE = 'rope',
  OLD_NORMAL_BLE_SCALE = 'old_normal_ble_scale',
  SINGLE_BLE_USER_EIGHT_SCALE = 'single_ble_user_eight_scale',
  MEDISANS_SCALE = 'medisans_scale',
  WEIGHT_FAT_BROADCAST_SCALE = 'weight_fat_broadcast_scale',
  NECK_MASSAGER = 'neck_massager',
}

export enum ScaleAction {
  NOT_SET = 'not_set',
  MEASURE = 'measure',
  MEASURE_WEIGHT = 'measure_weight',
  MEASURE_WEIGHT_AND_GET_USERINFO = 'measure_weight_and_get_userinfo',
  SET_WIFI = 'set_wifi',
  SET_SCAN_CODE = 'set_scan_code',
  MES_CALIBRATION = 'mes_calibration',
  MES_REVIEW = 'mes_review',
  MES_PARTIAL = 'mes_partial',
  MES_MODULE_TEST = 'mes_module_test',
  MES_MODEL_PRODUCT = 'mes_model_product',
  MES_READ_SN = 'mes_read_sn',
  MES_SLEEP = 'mes_sleep',
  SP_SYNC_CURRENT_DATA = 'sp_sync_current_data',
  SP_SYNC_HISTORY_DATA = 'sp_sync_history_data',
  FG_ADJUST_SETTING = 'fg_adjust_setting',
}

export enum ScaleUnit {
  KG = 'kg',
  LB = 'lb',
  JIN = 'jin',
  ST = 'st',
  STLB = 'stlb',
  MMHG = 'mmHg',
  KPA = 'kPa',
  G = 'g',
  ML = 'ml',
  LBOZ = 'lb:oz',
  OZ = 'oz',
  FLOZ = 'fl.oz',
  MILKML = 'milkml',
  UNSET = 'unset',
}

/** A scale is connected, or it tells everything in its advertisements. */
export enum ScaleTransferType { BLE = 'ble', BROADCAST = 'broadcast' }

/** As the app and the vendor's cloud number it. Towards a scale a man is 0: see `scaleSexOf`. */
export enum ScaleGender { MALE = 1, FEMALE = 0 }

export enum ScaleHeightUnit { CM = 'cm', FT = 'ft', IN = 'in', FTIN = 'ft:in' }

export enum ScaleLanguage { ZH = 'zh', EN = 'en' }

/** What can be done to the user slots of a scale. */
export enum ScaleUserOperation {
  REGISTER = 1,
  VISIT_OR_UPDATE = 2,
  DELETE_WITH_KEY = 3,
  DELETE_ALL = 4,
  DIRECT_ACCESS = 5,
}

export const ScaleUserResult = { SUCCESS: 1, VISIT_FAIL: 4, REGISTER_FAIL: 4, DELETE_FAIL: 5 } as const

/** An operation and its result. */
export const ScaleUserResultKey = {
  REGISTER_SUCCESS: '1-1',
  REGISTER_FAIL: '1-4',
  VISIT_SUCCESS: '2-1',
  VISIT_FAIL: '2-4',
  DELETE_WITH_KEY_SUCCESS: '3-1',
  DELETE_WITH_KEY_FAIL: '3-5',
  DELETE_ALL_SUCCESS: '4-1',
  DELETE_ALL_FAIL: '4-5',
} as const

/** The kinds of control values that a scale reports. */
export enum ScaleControlType { BUZZER = 'Buzzer' }
