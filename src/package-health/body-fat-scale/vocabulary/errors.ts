const descriptions = {
  SUCCESS: '成功',
  UNKNOW_ERROR: '未知错误',
  GET_BLE_STATE_FAILED: '获取蓝牙状态失败',
  OPEN_BLE_ADAPTER_FAILED: '打开蓝牙适配器失败',
  CLOSE_BLE_ADAPTER_FAILED: '关闭蓝牙适配器失败',
  BLE_NATIVE_ERROR: '内部蓝牙能力提供模块发生错误',
  BLE_PROTOCOL_ERROR: '内部蓝牙协议错误',
  INIT_FAILED: '初始化失败',
  START_BLEDEVICE_DISCOVERY_FAILED: '启动蓝牙扫描失败',
  STOP_BLEDEVICE_DISCOVERY_FAILED: '停止蓝牙扫描发生错误',
  BLE_STATUS_DISABLED: '蓝牙未开启，不可进行相关蓝牙操作，请先开启蓝牙',
  ALREADY_CONNECTED: '在已经连接了设备的情况下，调用了连接设备，需要先断开连接再进行连接',
  STOP_DISCOVERY_CONNECT_BROADCAST_DEVICE: '当前正在连接蓝牙广播设备，不能停止蓝牙扫描，如果需要停止，则先调用断开连接，也可以直接调用stop',
  BLE_EVENT_LISTENER_NOT_SET: '未设置蓝牙事件监听器，不能进行蓝牙相关操作',
  BLE_INNER_ERROR: '蓝牙内部错误，具体请查看 extra 字段',
  FETCH_SDK_INFO_FAILED: '请求SDK配置信息失败，请检查下appid是否正确或网络是否正常。网络恢复后需要重新请求',
  WIFI_SSID_ERROR: 'wifi的ssid格式不对，请确认长度大于1且小于32',
  WIFI_PASSWORD_ERROR: 'wifi密码长度不能超过64',
  SET_WIFI_FAILED: '配网失败',
  CREATE_CONNECTION_FAILED: '创建连接失败',
  CLOSE_CONNECTION_FAILED: '关闭连接失败',
  STOP_BLE_FAILED: '停止蓝牙活动失败',
  GET_BLE_DEVICE_SERVICES_FAILED: '获取设备服务数据失败',
  GET_BLE_DEVICE_CHARACTERISTICS_FAILED: '获取设备特征值数据失败',
  SEND_MEASURE_DATA_FAILED: '发送测量数据失败',
  REGISTER_USER_FAILED: '注册用户失败',
  VISIT_USER_FAILED: '访问用户失败',
  CREATE_BLE_SERVER_FAILED: '创建蓝牙广播服务失败',
  PROTOCOL_PREPARE_FAILED: '协议初始化失败',
  WRITE_BLE_DEVICE_CHARACTERISTICS_FAILED: '写入特征值失败',
  NOTIFY_BLE_DEVICE_CHARACTERISTICS_FAILED: '使能特征值失败',
}

export type ScaleErrorCode = keyof typeof descriptions | 'DELETE_USER_FAILED'

interface ScaleErrorDetail {
  code: ScaleErrorCode
  desc: string
}

/** A code without a text, such as that of a failed deletion, is reported as the unknown error. */
export const ScaleErrorText: Partial<Record<ScaleErrorCode, ScaleErrorDetail>> = Object.fromEntries(Object.entries(descriptions).map(([code, desc]) => [code, { code, desc }]))

/** `detail.code` says what failed; `extra` is the cause: a record of the phone's, an answer, another error. */
export class ScaleSdkError extends Error {
  readonly detail: ScaleErrorDetail

  constructor(code: ScaleErrorCode, readonly extra?: unknown) {
    const detail = ScaleErrorText[code] ?? ScaleErrorText.UNKNOW_ERROR!
    super(JSON.stringify({ detail, extra: extra instanceof Error ? extra.message : extra }))
    this.detail = detail
  }
}

/** The first code that a failure got stays with it, however many calls it passes. */
export function toScaleSdkError(cause: unknown, code: ScaleErrorCode = 'UNKNOW_ERROR') {
  return cause instanceof ScaleSdkError ? cause : new ScaleSdkError(code, cause)
}
