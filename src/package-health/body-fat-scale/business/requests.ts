// What the vendor's cloud is sent for each of its computations.
import type { ScaleOperation, ScaleSdkConfig, ScaleUser } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { ScaleReading, ScaleStoredRecord } from './records'
import { ScaleDeviceType } from '../vocabulary/codes'
import { formatScaleDay, toDateValue } from '../vocabulary/dates'
import { encryptPayload } from '../vocabulary/payloadCipher'
import { ageOf, genderFlag } from '../vocabulary/person'
import { SEGMENT_IMPEDANCES } from './records'

/**
 * All that one weighing's request is built from. `time` becomes the request's timestamp, though
 * `partOfType` can put the reading's own time in its place.
 */
export interface Measured {
  reading: ScaleReading
  device: ScaleDevice
  user: ScaleUser
  operation: ScaleOperation
  config: ScaleSdkConfig
  time: Date
}

/**
 * The type alone decides what a request carries: `partOfType` compares it with the two lists below
 * and with the height scale's code.
 */
const { WSP_DUAL_MODE_SCALE, NON_WSP_DUAL_MODE_SCALE, WSP_NORMAL_SCALE, WSP_EIGHT_DUAL_MODE_SCALE, SINGLE_BLE_EIGHT_SCALE, SINGLE_BLE_USER_EIGHT_SCALE, CP30B_HEIGHT_WEIGHT_SCALE } = ScaleDeviceType
/**
 * For these `newRequest` encrypts the ten segment impedances as `hmac`; for other types it
 * encrypts the two of the whole body.
 */
const WITH_EIGHT_ELECTRODES: ScaleDeviceType[] = [WSP_EIGHT_DUAL_MODE_SCALE, SINGLE_BLE_EIGHT_SCALE, SINGLE_BLE_USER_EIGHT_SCALE]
/**
 * These send their own indices beside the impedances, marked with `wsp_flag`.
 */
const WITH_OWN_INDICES: ScaleDeviceType[] = [WSP_DUAL_MODE_SCALE, NON_WSP_DUAL_MODE_SCALE, WSP_NORMAL_SCALE]

export const hasEightElectrodes = ({ type }: ScaleDevice) => WITH_EIGHT_ELECTRODES.includes(type)

/** The cloud's names for what a scale has worked out by itself. */
const INDEX_NAMES = {
  score: 'score',
  weight: 'weight',
  bodyfat: 'bodyfat',
  subfat: 'subfat',
  visfat: 'visfat',
  water: 'water',
  bmr: 'bmr',
  bodyage: 'bodyAge',
  muscle: 'muscle',
  bone: 'bone',
  bmi: 'bmi',
  sinew: 'muscleMass',
  protein: 'protein',
  body_shape: 'bodyShape',
  fat_free_weight: 'lbm',
  heart_rate: 'heartRate',
  cardiac_index: 'heartIndex',
} as const
type IndexName = keyof typeof INDEX_NAMES

/**
 * Leaves out score, bmr, fat_free_weight, heart_rate and cardiac_index, which a scale with its own
 * users therefore does not send among its measurements.
 */
const NAMES_WITH_EIGHT_ELECTRODES: IndexName[] = ['weight', 'bodyfat', 'subfat', 'visfat', 'water', 'bodyage', 'muscle', 'bone', 'bmi', 'sinew', 'protein', 'body_shape']

/**
 * Looks each value up under the app's name and returns it under the cloud's. Only undefined is
 * dropped, so a zero is sent: { weight: 60, muscleMass: 0 } becomes { weight: 60, sinew: 0 }. A
 * stored record's measure fits as well as a reading, since both use the app's names.
 */
function ownIndices(values: Partial<Record<typeof INDEX_NAMES[IndexName], number>>, names = Object.keys(INDEX_NAMES) as IndexName[]) {
  return Object.fromEntries(names.map(name => [name, values[INDEX_NAMES[name]]]).filter(([, value]) => value !== undefined))
}

/**
 * Both keys are present even when the scale measured no impedance; a missing one is sent as 0.
 */
const wholeBodyImpedances = ({ resistance50 = 0, resistance500 = 0 }: Partial<ScaleReading>) => ({ resistance_50: resistance50, resistance_500: resistance500 })

/**
 * Goes through the fixed list of names, not through the reading, so the result has all ten keys,
 * with 0 for a segment that was not read.
 */
const segmentImpedances = (reading: ScaleReading) => Object.fromEntries(SEGMENT_IMPEDANCES.map(name => [name, reading[name] ?? 0]))

/** What the type of scale adds. */
function partOfType({ reading, device: { type }, operation: { userGroup, hmac, offset }, time }: Measured) {
  if (WITH_EIGHT_ELECTRODES.includes(type)) {
    // A missing `userFlag` counts like false here, so the scale's own indices are held back only
    // when the flag is set.
    const knowsItsUser = type === SINGLE_BLE_USER_EIGHT_SCALE && !reading.userFlag
    return {
      ...userGroup === 1 && { version: 2 },
      hmac: encryptPayload(segmentImpedances(reading)),
      ...hmac && { fitting_hmac: hmac },
      ...offset && { offset_res: offset },
      category: type === WSP_EIGHT_DUAL_MODE_SCALE ? 0 : 1,
      ...knowsItsUser && { wsp_flag: 1, measurements: ownIndices(reading, NAMES_WITH_EIGHT_ELECTRODES) },
    }
  }
  // Spreading false, 0 or undefined adds no key, so a height of 0 is left out here and the user's
  // height stays in the request.
  return {
    ...WITH_OWN_INDICES.includes(type) && { wsp_flag: 1, measurements: ownIndices(reading), timestamp: (reading.time ?? time).getTime() },
    ...type === CP30B_HEIGHT_WEIGHT_SCALE && reading.height && { height: reading.height },
    hmac: encryptPayload(wholeBodyImpedances(reading)),
  }
}

/**
 * The part of the type is spread last on purpose: its `height` and `timestamp` replace the general
 * ones. With a user of 170 cm and a height and weight scale that read 168, the request says 168.
 * Move it up and the user's height would win. A heart rate of 0 is not sent.
 */
export function newRequest(measured: Measured) {
  const { reading, device, user, config, time } = measured
  return {
    app_id: config.appId,
    height: user.height,
    birthday: formatScaleDay(toDateValue(user.birthday)),
    gender: genderFlag(user.gender),
    timestamp: time.getTime(),
    internal_model: device.modelId,
    weight: reading.weight,
    person_type: user.isSport ? 1 : 0,
    ...reading.heartRate && { heart_rate: reading.heartRate },
    ...partOfType(measured),
  }
}

/**
 * Takes a measured height from any type of scale and falls back to the user's when it is missing
 * or 0. The impedances are those of the whole body, even for a scale with eight electrodes.
 */
export function teenagerRequest({ reading, user, config, time }: Measured) {
  return {
    app_id: config.appId,
    height: reading.height || user.height,
    birthday: formatScaleDay(toDateValue(user.birthday)),
    gender: genderFlag(user.gender),
    timestamp: time.getTime(),
    weight: reading.weight,
    ...user.fatherHeight && { father_height: user.fatherHeight },
    ...user.motherHeight && { mother_height: user.motherHeight },
    hmac: encryptPayload(wholeBodyImpedances(reading)),
  }
}

/** The older computation takes two records as texts. */
export function classicRequest({ reading, device, user, operation, config, time }: Measured) {
  // Body shape and goal go together: if either is missing or 0, neither is sent.
  const body = {
    Body_Height: reading.height || user.height,
    User_Age: ageOf(user),
    User_Gender: genderFlag(user.gender),
    Person_Type: user.isSport ? 1 : 0,
    ...user.bodyShape && user.personGoal && { Person_Body_Shape: user.bodyShape, Person_Goal: user.personGoal },
  }
  // `JSON.stringify` drops undefined values, so what the scale did not read is absent from the
  // text, not 0. Segments are added only when the trunk's value at 20 kHz is neither missing nor
  // 0; then the other missing ones do become 0. They stand here unencrypted, and `hmac` is the
  // operation's fitting value.
  const scale = {
    mac: reading.mac,
    scale_weight: reading.weight,
    scale_resistance: reading.resistance50,
    scale_resistance500: reading.resistance500,
    heart_rate: reading.heartRate,
    ...reading.resistance20_trunk && { ...segmentImpedances(reading), ...operation.hmac && { hmac: operation.hmac } },
  }
  // The birthday goes out as the user object holds it, while `newRequest` and `teenagerRequest`
  // format it as a day first.
  return {
    app_id: config.appId,
    app_type: config.appType,
    body_param: JSON.stringify(body),
    scale_param: JSON.stringify(scale),
    local_name: device.name,
    improve_flag: reading.hasResistance ? 1 : 0,
    manufacturer: device.modelId,
    simple: 1,
    on_flag: 1,
    timestamp: time.getTime(),
    sdk_flag: config.useSdk ? 1 : 0,
    ...user.birthday && { birthday: user.birthday },
    ...config.usePartnerAlgorithm && { calc_type: 10, version: user.isSport ? 4 : 2 },
  }
}

/** The cloud dates all records by the time of the upload. */
export function storedDataRequest(records: ScaleStoredRecord[], { mac }: ScaleDevice, { appId }: ScaleSdkConfig, encryptKey: string) {
  // In whole seconds, where the other requests send milliseconds.
  const timestamp = Math.floor(Date.now() / 1000)
  // `ownIndices` does not pick up the measure's `time`, so the moment of the weighing is not sent.
  const measurements = records.map(({ measure, scaleData }) => ({
    ...ownIndices(measure),
    timestamp,
    user_index: scaleData.userIndex,
    hmac: encryptPayload(wholeBodyImpedances(scaleData), encryptKey || undefined),
  }))
  return { app_id: appId, mac, measurements }
}
