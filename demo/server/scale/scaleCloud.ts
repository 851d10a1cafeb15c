// The cloud of the body-fat scales' vendor. It knows neither our users nor our envelope: only an app id.
import type { Context } from 'hono'
import type { BodyComposition } from './bodyComposition'
import { createCipheriv, createDecipheriv } from 'node:crypto'
import dayjs from 'dayjs'
import { Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { bmiOf, bodyCompositionOf } from './bodyComposition'

/** As agreed in `.env.demo`. */
const APP_ID = 'kestova-demo'
/**
 * AES-128 needs a key of exactly 16 bytes, here one for each character; with another length the
 * cipher cannot be created. Both ends must hold the same key.
 */
const PAYLOAD_KEY = 'kestovademoscale'

/** The bits of all indices that a measurement can show. */
const ALL_INDICES = 163824
/**
 * The same for everybody: it is not worked out from the measurement.
 */
const BODY_SHAPE = 5

const model = (internal_model: string, dis_model: string) => ({ internal_model, dis_model, method: 2, body_index_flag: ALL_INDICES, added_index_flag: 0 })

const configuration = {
  business_models: [model('0113', 'Ferlo 家用体脂秤')],
  business_info: { default_model: 'Ferlo 体脂秤', default_method: 2, default_index_flag: ALL_INDICES, default_added_flag: 0, docker_secret_key: 'demoscalesecrets' },
}

type Fields = Record<string, any>

/**
 * Takes hex and gives the parsed JSON. ECB has no initialisation vector, hence the null. `final`
 * must follow `update`, as it releases the last block and checks its padding; text under another
 * key or cut short throws.
 */
function decrypt(text: string): Fields {
  const cipher = createDecipheriv('aes-128-ecb', PAYLOAD_KEY, null)
  return JSON.parse(cipher.update(text, 'hex', 'utf8') + cipher.final('utf8'))
}

/**
 * The reverse of `decrypt`, which reads the upper-case digits just as well, since hex decoding
 * ignores case.
 */
function encrypt(record: Fields) {
  const cipher = createCipheriv('aes-128-ecb', PAYLOAD_KEY, null)
  return (cipher.update(JSON.stringify(record), 'utf8', 'hex') + cipher.final('hex')).toUpperCase()
}

/** Of the whole body: eight electrodes measure it in parts, and the current runs through both legs. */
const impedanceOf = ({ resistance_50, resistance20_left_leg = 0, resistance20_right_leg = 0 }: Fields): number => resistance_50 ?? resistance20_left_leg + resistance20_right_leg

/**
 * Height is in centimetres, and a `gender` of 1 is a man.
 */
interface Weighed {
  weight: number
  height: number
  birthday: string
  gender: number
  impedance: number
}

/** Nothing for someone who kept his shoes on. */
function compositionOf({ weight, height, birthday, gender, impedance }: Weighed) {
  // Age is in completed years as of today. The callers write `...body && …`, which adds no fields
  // when this gives undefined.
  return impedance ? bodyCompositionOf({ weight, height, impedance, age: dayjs().diff(birthday, 'year'), isMan: gender === 1 }) : undefined
}

/**
 * Turns a percentage of the weight into a mass with two decimals: 25 percent of 73.4 gives 18.35.
 */
const part = (rate: number, weight: number) => Number((rate / 100 * weight).toFixed(2))

/**
 * What all the computations share. Bone and basal metabolism are left to the callers, because the
 * classic answer scales them differently.
 */
function indicesOf(body: BodyComposition) {
  return {
    bodyfat: body.bodyFat,
    subfat: body.subcutaneousFat,
    visfat: body.visceralFat,
    water: body.water,
    muscle: body.skeletalMuscleRate,
    protein: body.protein,
    score: body.score,
    bodyage: body.bodyAge,
    body_shape: BODY_SHAPE,
    fat_free_weight: body.fatFreeWeight,
    sinew: body.muscleMass,
  }
}

/** With a fitting value for the next measurement, which only means something to this cloud. */
function additionalIndicesOf(body: BodyComposition, height: number) {
  const { weight, bodyFat } = body
  // The weight at a BMI of 22: for 171 cm, 22 × 1.71² gives 64.3.
  const standard = Number((22 * (height / 100) ** 2).toFixed(1))
  // Positive above the standard, negative below it. At 73.4 against 64.3 it is 9.1, so weight and
  // fat control are -9.1 and muscle control is 0. At 55 it is -9.3, so weight and muscle control
  // are 9.3 and fat control is 0.
  const tooMuch = Number((weight - standard).toFixed(1))
  return {
    ...indicesOf(body),
    bone: body.bone,
    bmr: body.bmr,
    fat_weight: part(bodyFat, weight),
    water_content: part(body.water, weight),
    protein_quality: part(body.protein, weight),
    inorganic_salt: body.bone,
    standard_weight: standard,
    ideal_visual_weight: standard,
    muscle_rate: Number((body.muscleMass / weight * 100).toFixed(1)),
    weight_control: -tooMuch,
    fat_control: Math.min(0, -tooMuch),
    muscle_control: Math.max(0, -tooMuch),
    obesity: Number((weight / standard * 100).toFixed(1)),
    fitting_hmac: encrypt({ bodyFat }),
  }
}

const accepted = (data: unknown) => ({ code: '20000', msg: 'ok', data })

function compute(request: Fields) {
  const { app_id, weight, height, birthday, gender, timestamp, heart_rate, hmac } = request
  // Written as a negated `> 0` so that a missing or non-numeric weight or height fails too. It
  // comes before `decrypt`, which throws on a payload it cannot read.
  if (app_id !== APP_ID || !(weight > 0 && height > 0 && dayjs(birthday).isValid()))
    return { code: '40001', msg: 'invalid parameters', data: null }
  const body = compositionOf({ weight, height, birthday, gender, impedance: impedanceOf(decrypt(hmac)) })
  const own = { weight, bmi: bmiOf(weight, height), height, birthday, gender, timestamp, heart_rate }
  // Without an impedance the answer still holds the weight and the BMI.
  return accepted({ result_data_ve: { ...own, ...body && additionalIndicesOf(body, height) } })
}

/** The older computation answers in the units of a scale, and has a 0 where it knows nothing. */
function computeClassic(request: Fields) {
  // Both parameters are JSON strings inside the JSON body, so they are parsed a second time.
  const [person, scale]: Fields[] = [request.body_param, request.scale_param].map(text => JSON.parse(text))
  const { scale_weight: weight, scale_resistance, heart_rate = 0 } = scale
  const height = person.Body_Height
  // This request has an age and no birthday. Counting back from today gives a date from which
  // `compositionOf` gets the same age again.
  const birthday = dayjs().subtract(person.User_Age, 'year').format('YYYY-MM-DD')
  // A resistance of 0 is turned into undefined, because `??` in `impedanceOf` would keep the 0 and
  // never add up the legs.
  const body = compositionOf({ weight, height, birthday, gender: person.User_Gender, impedance: impedanceOf({ ...scale, resistance_50: scale_resistance || undefined }) })
  const nothing = { bodyfat: 0, subfat: 0, visfat: 0, water: 0, muscle: 0, protein: 0, score: 0, bone: 0, bmr: 0 }
  // The measured values overwrite the zeros, so the order of the spreads matters. Bone goes out
  // times ten and metabolism divided by ten: 2.9 becomes 29 and 1500 becomes 150.
  const indices = { ...nothing, ...body && { ...indicesOf(body), bone: body.bone * 10, bmr: body.bmr / 10 } }
  // Names come from the indices themselves, so each one in the answer gets its flag, even where
  // its value is 0.
  const allShown = Object.fromEntries(Object.keys(indices).map(name => [`${name}_flag`, 1]))
  return { code: '200', msg: 'ok', resultData: { weight, bmi: bmiOf(weight, height), heart_rate, ...indices, ...allShown } }
}

function reportOnTeenager({ weight, height, birthday, gender, timestamp, hmac }: Fields) {
  const body = compositionOf({ weight, height, birthday, gender, impedance: impedanceOf(decrypt(hmac)) })
  // `water` and `protein` must come after `indicesOf`, whose percentages they replace with masses:
  // 55 percent of 60 becomes 33.
  const values: Fields = { weight, bmi: bmiOf(weight, height), ...body && { ...indicesOf(body), bone: body.bone, bmr: body.bmr, fat: part(body.bodyFat, weight), water: part(body.water, weight), protein: part(body.protein, weight) } }
  // Each standard is the person's own value, or 0 where nothing was measured.
  const standards = ['weight', 'bodyfat', 'fat', 'muscle', 'water', 'protein', 'bone', 'bmi', 'fat_free_weight', 'sinew'].map(name => [name, { std_value: values[name] ?? 0 }])
  return accepted({
    younger_report: {
      ...values,
      timestamp,
      birthday,
      gender,
      height,
      health_score: values.score ?? 0,
      obesity: 100,
      height_analysis: { std_value: height, growth_trend: [] },
      weight_analysis: { std_value: weight, growth_trend: [] },
      range_analysis: Object.fromEntries(standards),
    },
  })
}

/**
 * Makes a handler of a plain function from request to answer. The body is parsed even for a
 * function that ignores it, so it has to be JSON.
 */
const answer = (compute: (request: Fields) => object) => async (c: Context) => c.json(compute(await c.req.json()))

/**
 * Hono runs handlers in the order they are added, so the check of the cookie has to stay ahead of
 * the routes to answer for all of them.
 */
export const scaleCloud = new Hono()
  // `demo.setScaleCloud(false)` in the browser
  .use((c, next) => getCookie(c, 'scale-cloud') === 'down' ? Promise.resolve(c.text('Service Unavailable', 503)) : next())
  .get('/third/get_business_models', c => c.json(c.req.query('app_id') === APP_ID ? accepted(configuration) : { code: '40003', msg: 'unknown app', data: null }))
  .post('/calc_measurements/calc_additional', answer(compute))
  .post('/calc_measurements/calc_eight', answer(compute))
  .post('/calcs/measure', answer(computeClassic))
  .post('/calc_measurements/measure_younger_report', answer(reportOnTeenager))
  .post('/calc_measurements/stored', answer(() => accepted(null)))
  .post('/sdk/register_device', async (c) => {
    // The whole body is one encrypted hex text, and so is the answer, a refusal included.
    const { appid, mac, internal_model } = decrypt(await c.req.text())
    return c.text(encrypt(appid === APP_ID && mac && internal_model ? accepted(null) : { code: '40001', msg: 'invalid device' }))
  })
