import type { ScaleUser } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { ScaleConnectOptions } from './ScaleBleCore'
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'
import { ScaleUnit } from '../vocabulary/codes'
import { ScaleSdkError } from '../vocabulary/errors'
import { bodyFatMeasurementOf } from './measurement'
import { scaleBleCore } from './ScaleBleCore'

/** What a page is told of a measurement. */
export const ACTION_TYPE = {
  START_GET_DATA: 'startGetData',
  /** The maker's cloud, which works it out, gave no answer. */
  NO_BODY_FAT_RATE: 'noBodyFatRate',
  NO_WEIGHT_DATA: 'noWeightData',
  NO_DATA: 'noData',
  GET_DATA_SUCCESS: 'getDataSuccess',
  CLOSE_BLUETOOTH: 'closeBluetooth',
  OPEN_BLUETOOTH: 'openBluetooth',
  GET_UNSTEADY_WEIGHT: 'getUnsteadyWeight',
} as const

type ActionType = typeof ACTION_TYPE[keyof typeof ACTION_TYPE]
type Action
  = | [type: typeof ACTION_TYPE.GET_DATA_SUCCESS, measurement: BodyFatMeasurement]
    | [type: typeof ACTION_TYPE.GET_UNSTEADY_WEIGHT, reading: { weight: number }]
    | [type: Exclude<ActionType, 'getDataSuccess' | 'getUnsteadyWeight'>, payload?: undefined]

export type HandleAction = (...action: Action) => void

/** Who stands on which scale. */
export interface ScaleUserInfo extends Pick<ScaleUser, 'height' | 'gender' | 'birthday' | 'isSport'>, Omit<ScaleConnectOptions, 'user'> {
  /** Of the bound scale. No other is ever connected. */
  mac?: string
  userId?: number
}

const SCAN_TIMEOUT = 20_000

const isCloudOutOfReach = (error: unknown) => error instanceof ScaleSdkError && error.detail.code === 'FETCH_SDK_INFO_FAILED'

function ignore() {}

/** One body-fat measurement after the other, told as actions. */
export class BodyFatScaleSession {
  readonly ACTION_TYPE = ACTION_TYPE
  private user?: ScaleUserInfo
  private handleAction: HandleAction = ignore
  /** Once the cloud has the reading, the scale may go. After an outcome, whatever else it says is an echo. */
  private stage: 'measuring' | 'computing' | 'over' = 'over'

  initBluetoothManager() {
    this.setBluetoothHooks()
    this.setDeviceHooks()
    scaleBleCore.init()
  }

  setHandleAction(handleAction: HandleAction = ignore) {
    this.handleAction = handleAction
  }

  setUserInfo({ mac, userId, height, gender, birthday, isSport, unit, hmac }: ScaleUserInfo) {
    this.user = { mac, userId, height, gender, birthday, isSport: isSport ?? false, unit: unit || ScaleUnit.KG, hmac: hmac || '' }
  }

  setBluetoothHooks() {
    const fail = (error?: unknown) => {
      if (this.stage === 'measuring')
        this.handleAction(isCloudOutOfReach(error) ? ACTION_TYPE.NO_BODY_FAT_RATE : ACTION_TYPE.NO_DATA)
    }
    scaleBleCore.setBleHooks({
      onBluetoothEnableChange: ({ available }) => {
        // The lost link and the stopped discovery are no failures then.
        if (!available && this.stage === 'measuring')
          this.stage = 'over'
        this.handleAction(available ? ACTION_TYPE.OPEN_BLUETOOTH : ACTION_TYPE.CLOSE_BLUETOOTH)
      },
      onBleDeviceFound: (_, devices) => {
        const bound = this.user?.mac && devices.find(({ mac }) => mac === this.user?.mac)
        if (bound)
          this.connectDevice(bound)
      },
      onDisconnected: (link) => {
        console.log('设备断开连接', link)
        fail()
      },
      onConnectOverTime: (link) => {
        console.log('设备连接超时', link)
        fail()
      },
      onFail: fail,
    })
  }

  /** Records that a scale has stored were made at another time, perhaps by another person: they are no outcome of this measurement. */
  setDeviceHooks() {
    scaleBleCore.setDeviceHooks({
      onGetUnsteadyWeight: (reading) => {
        if (this.stage !== 'over')
          this.handleAction(ACTION_TYPE.GET_UNSTEADY_WEIGHT, reading)
      },
      onStartFetchScaleData: () => {
        if (this.stage !== 'over')
          this.stage = 'computing'
      },
      onGetScaleData: (result) => {
        if (this.stage === 'over')
          return
        this.stage = 'over'
        this.handleAction(ACTION_TYPE.GET_DATA_SUCCESS, bodyFatMeasurementOf(result, this.user?.userId))
      },
      onFetchScaleDataFail: (error) => {
        console.log('🚀 ~ 请求算法接口错误 ~ err:', error)
        if (this.stage === 'over')
          return
        this.stage = 'over'
        this.handleAction(ACTION_TYPE.NO_BODY_FAT_RATE)
      },
    })
  }

  startScanDevice() {
    this.stage = 'measuring'
    this.handleAction(ACTION_TYPE.START_GET_DATA)
    scaleBleCore.startBleDeviceDiscovery(SCAN_TIMEOUT)
  }

  connectDevice(device: ScaleDevice) {
    const { height, gender, birthday, isSport, unit, hmac } = this.user!
    // The hooks hear how it went.
    scaleBleCore.createConnection(device, { user: { height, gender, birthday, isSport }, unit, hmac }).catch(ignore)
  }

  /** Resolves when the phone's Bluetooth is free again. */
  disconnectDevice() {
    return scaleBleCore.stopBle()
  }
}

export const bodyFatScaleSession = new BodyFatScaleSession()

/** By the model type under which the scale is bound. */
export const scaleSessionByModelType: Record<string, BodyFatScaleSession | undefined> = {
  VE: bodyFatScaleSession,
}

export const scaleBrandByModelType: Record<string, string | undefined> = {
  A22: '乐心体脂秤',
  A26: '乐心体脂秤',
  VE: 'Ferlo体脂秤',
}
