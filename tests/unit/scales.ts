// The scale SDK beside a simulated scale and the vendor's cloud, in virtual time.
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'
import type { ScaleOperation, ScaleSdkConfig } from '@/package-health/body-fat-scale/api/config'
import type { ScaleDevice } from '@/package-health/body-fat-scale/api/device'
import type { ScaleDeviceEventListener } from '@/package-health/body-fat-scale/api/listeners'
import type { HandleAction } from '@/package-health/body-fat-scale/measuring/BodyFatScaleSession'
import type { OwnIndices } from '~demo/devices/scales/indices'
import type { Weighing } from '~demo/devices/scales/person'
import type { SimulatedScale } from '~demo/devices/scales/SimulatedScale'
import { vi } from 'vitest'
import { checkBleEnvironment, forgetAskedPermissions } from '@/bluetooth/ble/environment'
import { FerloScaleApi } from '@/package-health/body-fat-scale/FerloScaleApi'
import { bodyFatScaleSession } from '@/package-health/body-fat-scale/measuring/BodyFatScaleSession'
import { scaleSettings } from '@/package-health/body-fat-scale/settings'
import { putInAir } from '~demo/devices/central'
import { FATHER, personById } from '~demo/server/data/people'
import { signInAs } from './session'
import { runUntil, settled, START } from './virtualTime'

type EventName = keyof ScaleDeviceEventListener
type Payload<Name extends EventName> = Parameters<NonNullable<ScaleDeviceEventListener[Name]>>[0]

/** The father, as the app describes him to a scale. */
export function fatherOnScale() {
  const { height, birthday } = personById(FATHER)
  return { height: height!, birthday, gender: 1, isSport: false }
}

/** Notes all that a connection's listener is told. */
export function listenToScale() {
  const events: { name: string, payload: unknown[] }[] = []
  const listener = new Proxy({}, { get: (_, name: string) => (...payload: unknown[]) => events.push({ name, payload }) }) as ScaleDeviceEventListener
  const heard = <Name extends EventName>(name: Name) => events.filter(event => event.name === name).map(({ payload }) => payload[0] as Payload<Name>)
  return { events, listener, heard }
}

/** What a scale has measured of arms, legs and trunk, in the SDK's names. */
export function segmentsOf({ leftArm, rightArm, leftLeg, rightLeg, trunk }: Weighing['segments']) {
  return {
    resistance20_left_arm: leftArm[0],
    resistance100_left_arm: leftArm[1],
    resistance20_right_arm: rightArm[0],
    resistance100_right_arm: rightArm[1],
    resistance20_left_leg: leftLeg[0],
    resistance100_left_leg: leftLeg[1],
    resistance20_right_leg: rightLeg[0],
    resistance100_right_leg: rightLeg[1],
    resistance20_trunk: trunk[0],
    resistance100_trunk: trunk[1],
  }
}

/** What a scale has worked out by itself, in the SDK's names. */
export function ownIndicesOf({ bodyFat, skeletalMuscleRate, fatFreeWeight, visceralFat, subcutaneousFat, ...others }: OwnIndices) {
  return { ...others, bodyfat: bodyFat, muscle: skeletalMuscleRate, lbm: fatFreeWeight, visfat: visceralFat, subfat: subcutaneousFat }
}

/** Virtual time, the father, and his leave to use Bluetooth. */
async function getReady() {
  if (!vi.isFakeTimers())
    vi.useFakeTimers({ now: START })
  signInAs(FATHER)
  forgetAskedPermissions()
  await settled(checkBleEnvironment())
}

/** The SDK, started and ready to search. */
export async function startScaleApi(config: Partial<ScaleSdkConfig> = {}) {
  await getReady()
  const api = new FerloScaleApi({ appId: scaleSettings.appId, ...config })
  const errors: unknown[] = []
  api.onError = error => errors.push(error)
  await settled(api.init())
  return { api, errors }
}

/** Finds the scale by its address, which is how the app knows it, and connects it. From then on it measures by itself. */
export async function connectScale(scale: SimulatedScale, operation: Partial<ScaleOperation> = {}, config?: Partial<ScaleSdkConfig>) {
  const { api, errors } = await startScaleApi(config)
  putInAir(scale)
  let found: ScaleDevice | undefined
  api.setBleEventListener({ onBleDeviceFound: device => device.mac === scale.mac && (found = device) })
  await settled(api.startBleDeviceDiscovery())
  const device = await runUntil(() => found)
  const { events, listener, heard } = listenToScale()
  await settled(api.createBleConnection(device, listener, { user: fatherOnScale(), ...operation }))
  const call = (method: string, ...args: unknown[]) => settled(api.callProtocolMethodAsync(device.deviceId, method, args))
  return { api, errors, device, events, heard, call }
}

/** The father measures with this scale as the app has him do it, but without its page. End the test with `disconnectDevice`. */
export async function openScaleSession(scale: SimulatedScale, { mac = scale.mac } = {}) {
  await getReady()
  putInAir(scale)
  const session = bodyFatScaleSession
  const actions: Parameters<HandleAction>[] = []
  const types = () => actions.map(([type]) => type)
  session.initBluetoothManager()
  session.setUserInfo({ ...fatherOnScale(), mac, userId: FATHER })
  session.setHandleAction((...action) => actions.push(action))

  /** Gives the outcome: the measurement, or nothing after a failure. */
  async function measure() {
    const before = actions.length
    session.startScanDevice()
    const [, outcome] = await runUntil(() => actions.slice(before).find(([type]) => ['getDataSuccess', 'noData', 'noBodyFatRate'].includes(type)))
    return outcome as BodyFatMeasurement | undefined
  }
  return { session, actions, types, measure }
}
