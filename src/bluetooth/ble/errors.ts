/** 10000 to 10013 are the system's own numbers, which its failures carry as `errCode`. */
export const BleErrorCode = {
  ADAPTER_NOT_INIT: 10000,
  NO_DEVICE: 10002,
  CONNECTION_FAIL: 10003,
  NO_SERVICE: 10004,
  CHARACTERISTIC_NOT_FOUND: 10005,
  NO_CONNECTION: 10006,
  PROPERTY_NOT_SUPPORTED: 10007,
  SYSTEM_ERROR: 10008,
  SYSTEM_NOT_SUPPORTED: 10009,
  ALREADY_CONNECTED: 10010,
  OPERATE_TIME_OUT: 10012,
  INVALID_DATA: 10013,
  SYSTEM_PLUGIN_ERROR: 20003,
  INVALID_PARAMETER: 20004,
  INITIALIZATION_FAIL: 20005,
  SCAN_START_FAILED: 20101,
  SCAN_STOP_FAILED: 20102,
  SCAN_RESULT_FORMAT_FAILED: 20104,
  SCAN_TIMEOUT: 20105,
  CONNECT_TIMEOUT: 20202,
  DEVICE_NOT_CONNECTED: 20203,
  INVALID_RANDOM_DEVICE_ID: 20204,
  DISCONNECT_FAILED: 20205,
  CONNECT_SUPERSEDED: 20206,
  SCAN_SERVICES_FAILED: 20301,
  SET_CUR_SERVICE_FAILED: 20302,
  GET_CHARACTERISTIC_FAILED: 20303,
  NOTIFY_FAILED: 20304,
  WRITE_FAILED: 20401,
  READ_FAILED: 20402,
  DATA_CONVERSION_FAILED: 20501,
  BLE_ENV_OK: 20600,
  SYS_BLE_SWITCH_OFF: 20601,
  SYS_LOCATION_SWITCH_OFF: 20602,
  MP_WX_BLE_DENIED: 20603,
  MP_WX_LOCATION_DENIED: 20604,
  MP_SCOPE_BLE_DENIED: 20605,
  MP_SCOPE_LOCATION_DENIED: 20606,
  APP_BLE_DENIED: 20607,
  APP_LOCATION_DENIED: 20608,
  SYS_BLE_MISSING: 20609,
} as const

/**
 * The default message of a `BleError` and the text of a probe's result. A number without an entry,
 * such as 20002, gives undefined at run time although the type promises a string.
 */
export const BleErrorText: Record<number, string> = {
  [BleErrorCode.ADAPTER_NOT_INIT]: '蓝牙适配器未初始化',
  [BleErrorCode.NO_DEVICE]: '没有找到指定设备',
  [BleErrorCode.CONNECTION_FAIL]: '连接失败',
  [BleErrorCode.NO_SERVICE]: '没有找到指定服务',
  [BleErrorCode.CHARACTERISTIC_NOT_FOUND]: '未找到特征值',
  [BleErrorCode.NO_CONNECTION]: '当前连接已断开',
  [BleErrorCode.PROPERTY_NOT_SUPPORTED]: '当前特征值不支持此操作',
  [BleErrorCode.SYSTEM_ERROR]: '系统错误',
  [BleErrorCode.SYSTEM_NOT_SUPPORTED]: '系统版本不支持',
  [BleErrorCode.ALREADY_CONNECTED]: '已连接',
  [BleErrorCode.OPERATE_TIME_OUT]: '操作超时',
  [BleErrorCode.INVALID_DATA]: '连接 deviceId 为空或者是格式不正确',
  [BleErrorCode.SYSTEM_PLUGIN_ERROR]: '插件内部系统错误',
  [BleErrorCode.INVALID_PARAMETER]: '无效参数',
  [BleErrorCode.INITIALIZATION_FAIL]: '初始化失败',
  [BleErrorCode.SCAN_START_FAILED]: '扫描启动失败',
  [BleErrorCode.SCAN_STOP_FAILED]: '扫描停止失败',
  [BleErrorCode.SCAN_RESULT_FORMAT_FAILED]: '扫描结果格式化失败',
  [BleErrorCode.SCAN_TIMEOUT]: '扫描超时',
  [BleErrorCode.CONNECT_TIMEOUT]: '连接超时',
  [BleErrorCode.DEVICE_NOT_CONNECTED]: '设备未连接',
  [BleErrorCode.INVALID_RANDOM_DEVICE_ID]: '无效的蓝牙虚拟MAC地址',
  [BleErrorCode.DISCONNECT_FAILED]: '断开连接失败',
  [BleErrorCode.CONNECT_SUPERSEDED]: '连接请求已被新的连接取代',
  [BleErrorCode.SCAN_SERVICES_FAILED]: '扫描服务失败',
  [BleErrorCode.SET_CUR_SERVICE_FAILED]: '设置当前服务失败',
  [BleErrorCode.GET_CHARACTERISTIC_FAILED]: '获取特征值失败',
  [BleErrorCode.NOTIFY_FAILED]: '订阅通知失败',
  [BleErrorCode.WRITE_FAILED]: '写入数据失败',
  [BleErrorCode.READ_FAILED]: '读取数据失败',
  [BleErrorCode.DATA_CONVERSION_FAILED]: '数据转换失败',
  [BleErrorCode.BLE_ENV_OK]: '蓝牙环境校验通过',
  [BleErrorCode.SYS_BLE_SWITCH_OFF]: '手机蓝牙未开启，请先打开手机蓝牙',
  [BleErrorCode.SYS_LOCATION_SWITCH_OFF]: '手机定位未开启，请先打开手机定位',
  [BleErrorCode.MP_WX_BLE_DENIED]: '请允许“微信”获取蓝牙权限',
  [BleErrorCode.MP_WX_LOCATION_DENIED]: '请允许“微信”获取定位权限',
  [BleErrorCode.MP_SCOPE_BLE_DENIED]: '小程序蓝牙权限未开启，请前往开启',
  [BleErrorCode.MP_SCOPE_LOCATION_DENIED]: '小程序定位权限未开启，请前往开启',
  [BleErrorCode.APP_BLE_DENIED]: '未授权蓝牙权限，请允许APP获取蓝牙权限',
  [BleErrorCode.APP_LOCATION_DENIED]: '未授权定位权限，请允许APP获取定位权限',
  [BleErrorCode.SYS_BLE_MISSING]: '当前系统暂不支持蓝牙设备',
}

/**
 * Handlers branch on `code`, while `message` is the text that the dialog shows. `operation` names
 * the call that failed, and `cause` keeps the underlying failure.
 */
export class BleError extends Error {
  override readonly name = 'BleError'
  override readonly cause?: unknown

  /**
   * The last argument may be left out: `new BleError(10006, 'connect')` takes its message,
   * '当前连接已断开', from the table.
   */
  constructor(readonly code: number, readonly operation: string, { message, cause }: { message?: string, cause?: unknown } = {}) {
    // `||` lets an empty message fall through as well. A code without a text, such as 20002, ends
    // at the general one unless the caller passes its own.
    super(message || BleErrorText[code] || '蓝牙插件执行失败')
    this.cause = cause
  }
}

/** The number of a `BleError` or of a failure of the system. */
export function bleCodeOf(failure: unknown) {
  // The fallback to an empty object matters because destructuring null or undefined would throw.
  // The cast checks nothing; a failure with neither field gives undefined.
  const { code, errCode } = (failure ?? {}) as { code?: number, errCode?: number }
  // `code` wins when both are present: `{ code: 20105, errCode: 10003 }` gives 20105, and `{
  // errCode: 10003 }` alone gives 10003. With `??` a code of 0 is kept.
  return code ?? errCode
}

/** A switch that is off, or a permission or Bluetooth itself that is missing: the user learns of it in a dialog. */
export function isEnvironmentCode(code: number | undefined) {
  // Relies on the numbering: 20601 to 20609 are all faults of the environment, and BLE_ENV_OK
  // (20600) lies just below. A new code placed inside this range counts as one too, and one placed
  // after 20609 does not.
  return code !== undefined && code >= BleErrorCode.SYS_BLE_SWITCH_OFF && code <= BleErrorCode.SYS_BLE_MISSING
}
