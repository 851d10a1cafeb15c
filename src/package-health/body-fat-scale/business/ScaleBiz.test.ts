/*
 * Checks how readings become cloud requests and how answers become measures and events. Most tests
 * build a ScaleProtocol with its ScaleBiz, run a reading through it, then look at three places:
 * the promise, the requests that the test host has recorded, and the events that the listener has
 * heard. Setting `host.intercept` replaces the host's answer to bring about failures. The last two
 * tests call the measure functions directly, without a protocol or a request.
 */
import type { ScaleOperation, ScaleSdkConfig } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { ScaleReading, ScaleStoredRecord } from './records'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { fatherOnScale, listenToScale } from '~tests/unit/scales'
import { defaultConfig, defaultOperation } from '../api/config'
import { FerloNativeMP } from '../api/FerloNativeMP'
import { ScaleProtocol } from '../protocol/ScaleProtocol'
import { scaleSettings } from '../settings'
import { ScaleDeviceType } from '../vocabulary/codes'
import { makeEigthMeasures, makeMeasures } from './measures'

/**
 * The trunk value matters to the older computation alone, which takes it as the sign of an
 * eight-electrode reading. The newer one chooses its address by the device, so these rows depend
 * on their type.
 */
const legs = { resistance20_left_leg: 255.5, resistance20_right_leg: 250, resistance20_trunk: 25 }

/**
 * Overrides are spread last and replace whole top-level fields: a given `user` takes the place of
 * the father, it is not merged with him.
 */
function makeBiz(type: ScaleDeviceType, { config, operation }: { config?: Partial<ScaleSdkConfig>, operation?: Partial<ScaleOperation> } = {}) {
  const { listener, heard } = listenToScale()
  const protocol = new ScaleProtocol({
    config: { ...defaultConfig(), protocols: [], appId: scaleSettings.appId, ...config },
    operation: { ...defaultOperation(), user: fatherOnScale(), ...operation },
    bleNative: new FerloNativeMP(),
    bleDevice: { type, modelId: '0113', mac: 'E4:15:F6:70:2C:8D', name: 'VE-Vadiz' } as ScaleDevice,
    listener,
  })
  protocol.instanceScaleBiz()
  return { biz: protocol.scaleBizImp, heard }
}

/**
 * Counted back from today, so that an age stays on its side of the limit whenever the tests run.
 */
const yearsAgo = (years: number) => dayjs().subtract(years, 'year').format('YYYY-MM-DD')
const lastRequest = () => host.requests.at(-1)!

// The last column holds just what is particular to a type. It is matched partially, so a field
// that is sent but not listed here does not fail the test.
it.each([
  [ScaleDeviceType.NORMAL_BLE_SCALE, { resistance50: 505 }, 'calc_additional', {}],
  [ScaleDeviceType.WSP_NORMAL_SCALE, { resistance50: 505, lbm: 52 }, 'calc_additional', { wsp_flag: 1, measurements: { weight: 74.5, fat_free_weight: 52 } }],
  [ScaleDeviceType.WSP_EIGHT_DUAL_MODE_SCALE, legs, 'calc_eight', { category: 0, fitting_hmac: 'AB' }],
  [ScaleDeviceType.SINGLE_BLE_EIGHT_SCALE, legs, 'calc_eight', { category: 1 }],
  [ScaleDeviceType.SINGLE_BLE_USER_EIGHT_SCALE, { ...legs, userFlag: false, score: 80 }, 'calc_eight', { category: 1, wsp_flag: 1, measurements: { weight: 74.5 } }],
])('has the cloud work out the reading of a %s', async (type, reading, path, fields) => {
  const { biz, heard } = makeBiz(type, { operation: { hmac: 'AB' } })
  const measure = await biz.fetchScaleData({ weight: 74.5, ...reading })
  expect(lastRequest().url).toContain(path)
  expect(lastRequest().data).toMatchObject({ gender: 1, height: 171, birthday: fatherOnScale().birthday, person_type: 0, ...fields })
  // 74.5 kg at 1.71 m gives 74.5 / 2.9241 = 25.48, shown as 25.5. `closeTo` with 0 digits allows
  // the body fat to differ by less than 0.5.
  expect(measure).toMatchObject({ weight: 74.5, bmi: 25.5, bodyfat: expect.closeTo(23.9, 0), hmac: expect.any(String) })
  // Equality with a list of one also proves that the event came once.
  expect(heard('onGetScaleData')).toEqual([expect.objectContaining({ measure })])
})

it('asks the older computation, which leaves no impedance behind', async () => {
  const { biz, heard } = makeBiz(ScaleDeviceType.NORMAL_BLE_SCALE, { config: { useNewAlgorithm: false } })
  const reading: ScaleReading = { weight: 74.5, resistance50: 500, resistance500: 430 }
  const measure = (await biz.fetchScaleData(reading))!
  // The bounds catch a missing conversion: a raw bone mass is ten times too large, and a raw
  // metabolic rate ten times too small.
  expect([measure.weight, measure.bmr! > 1000, measure.bone! < 5]).toEqual([74.5, true, true])
  // The impedance keys stay with the value 0, and the weight is untouched.
  expect(heard('onGetScaleData')[0].scaleData).toEqual({ weight: 74.5, resistance50: 0, resistance500: 0 })
})

it('reports on a teenager by event, and measures whoever is 18', async () => {
  const config = { useTeenagerAlgorithm: true }
  const user = { ...fatherOnScale(), birthday: yearsAgo(17) }
  const { biz, heard } = makeBiz(ScaleDeviceType.NORMAL_BLE_SCALE, { config, operation: { user } })
  // Resolves before the report is there, hence the polling on the next line.
  expect(await biz.fetchScaleData({ weight: 58, resistance50: 500 })).toBeUndefined()
  await expect.poll(() => heard('onGetTeenagerData')[0]).toMatchObject({ weight: 58, heightAnalysis: { stdValue: 171 }, standValue: { weightStandValue: 58 } })
  // Changes the user that the operation still holds. The age is worked out anew at each weighing,
  // and 18 itself already counts as adult.
  user.birthday = yearsAgo(18)
  expect(await biz.fetchScaleData({ weight: 58, resistance50: 500 })).toMatchObject({ weight: 58 })
})

it('says once why a measurement failed', async () => {
  const { biz, heard } = makeBiz(ScaleDeviceType.NORMAL_BLE_SCALE)
  // The request itself succeeds; it is the code in the body that is refused, and the whole answer
  // is kept as `extra`.
  host.intercept = () => ({ statusCode: 200, data: { code: '50000', data: null } })
  await expect(biz.fetchScaleData({ weight: 70 })).rejects.toMatchObject({ detail: { code: 'SEND_MEASURE_DATA_FAILED' }, extra: { code: '50000' } })
  host.intercept = () => ({ errMsg: 'request:fail' })
  await expect(biz.fetchScaleData({ weight: 70 })).rejects.toThrow()
  expect(heard('onFetchScaleDataFail')).toHaveLength(2)
  // The intercept still fails the request, yet this call resolves and tells the failure by event.
  await biz.uploadStoredData([])
  expect(heard('uploadStoredDataResult')).toEqual([{ isSuccess: false }])
})

it('uploads stored records', async () => {
  const { biz, heard } = makeBiz(ScaleDeviceType.WSP_DUAL_MODE_SCALE)
  // The cloud has other names for these fields: `muscleMass` goes out as `sinew`, and `userIndex`
  // as `user_index`.
  await biz.uploadStoredData([{ measure: { weight: 70, muscleMass: 50 }, scaleData: { userIndex: 3, resistance50: 500 } } as ScaleStoredRecord])
  expect(lastRequest().data).toMatchObject({ mac: 'E4:15:F6:70:2C:8D', measurements: [{ weight: 70, sinew: 50, user_index: 3 }] })
  expect(heard('uploadStoredDataResult')).toEqual([{ isSuccess: true }])
})

it('lets body shape and goal choose the algorithm, and make an athlete', () => {
  const user = { ...fatherOnScale(), bodyShape: 3, personGoal: 2 }
  const { biz } = makeBiz(ScaleDeviceType.NORMAL_BLE_SCALE, { operation: { user } })
  // Shape 3 with goal 2 maps to 14, which becomes method 4 and marks the very user object that was
  // passed in.
  expect([biz.sdkObj.method, user.isSport]).toEqual([4, true])
})

/**
 * In the units of an answer: bone is ten times the shown value and the metabolic rate a tenth of
 * it.
 */
const indices = { score: 80.04, weight: 70.456, bmi: 24, bodyfat: 22, subfat: 19, visfat: 9, water: 55, muscle: 40, bone: 25, bmr: 150.4, protein: 16, fat_free_weight: 54 }
const time = new Date(0)

it('shows the indices that the model or the answer names', () => {
  const shown = makeMeasures(indices, { isOfScale: false, bodyIndexFlag: 0, time })
  expect(shown).toEqual({ time, score: 80, weight: 70.46, bmi: 24, bodyfat: 22, heartRate: 0 })
  // Bits 8 and 9 together bring bone and metabolic rate: 25 becomes 2.5 and 150.4 becomes 1504.
  expect(makeMeasures(indices, { isOfScale: false, bodyIndexFlag: 0b11_0000_0000, time })).toMatchObject({ bone: 2.5, bmr: 1504 })
  // Without a flag of the model, the answer's own `fat_free_weight_flag` brings in `lbm`.
  expect(makeMeasures({ ...indices, fat_free_weight_flag: 1 }, { isOfScale: false, time })).toEqual({ ...shown, lbm: 54 })
  expect(makeMeasures(indices, { isOfScale: true, time })).toMatchObject({ water: 55, heartIndex: 0 })
  // An index that is to be shown but is missing throws with its name, rather than yielding a
  // measure with a gap.
  expect(() => makeMeasures({ ...indices, protein: undefined }, { isOfScale: true, time })).toThrow('protein')
})

it('takes the segments that have a value', () => {
  const measure = makeEigthMeasures({ ...indices, fat_fh: 0, fat_rh: 12.34, fat_t: 0, muscle_t: 25 }, { withFittingValue: true, time })
  expect(measure).toMatchObject({ fatRh: 12.3, muscleT: 25, bone: 2.5 })
  // A segment of 0 counts as not measured, so its key is left out altogether.
  expect(measure).not.toHaveProperty('fatT')
})
