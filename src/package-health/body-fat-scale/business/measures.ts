// From the indices of a scale or of the cloud's answer to the measure that the app gets.
import type { ScaleMeasure } from './records'
import { roundTo } from '../vocabulary/numbers'
import { hasOwnKey } from '../vocabulary/records'
import { ScaleServerFieldMap } from '../vocabulary/serverFields'

type Values = Record<string, any>
type Field = keyof ScaleMeasure

interface IndexForm {
  field: Field
  /** In a cloud's answer, where it differs. */
  serverField?: string
  /** Rounds to so many places; without it the value is taken as it is. */
  decimals?: number
  factor?: number
  /** In the model's `bodyIndexFlag`. An index without one is always shown. */
  bit?: number
  /** Without such an index there is no measure. */
  isRequired?: true
}

/** A bone and a metabolic rate arrive in other units than the app's. */
const INDICES: IndexForm[] = [
  { field: 'score', decimals: 1, isRequired: true },
  { field: 'weight', decimals: 2, isRequired: true },
  { field: 'bmi', decimals: 1, isRequired: true },
  { field: 'bodyfat', decimals: 1, isRequired: true },
  { field: 'subfat', decimals: 1, bit: 4, isRequired: true },
  { field: 'visfat', decimals: 0, bit: 5, isRequired: true },
  { field: 'water', decimals: 1, bit: 6, isRequired: true },
  { field: 'muscle', decimals: 1, bit: 7, isRequired: true },
  { field: 'bone', decimals: 2, factor: 0.1, bit: 8, isRequired: true },
  { field: 'bmr', decimals: 0, factor: 10, bit: 9, isRequired: true },
  { field: 'bodyShape', serverField: 'body_shape', bit: 10 },
  { field: 'protein', decimals: 1, bit: 11, isRequired: true },
  { field: 'lbm', serverField: 'fat_free_weight', decimals: 2, bit: 12 },
  { field: 'muscleMass', serverField: 'sinew', decimals: 2, bit: 13 },
  { field: 'bodyAge', serverField: 'bodyage', bit: 14 },
]
const HEART_INDEX_BIT = 17

const SEGMENTS = ['muscle_rh', 'muscle_lh', 'muscle_t', 'muscle_rf', 'muscle_lf', 'fat_lh', 'fat_t', 'fat_rf', 'fat_lf'] as const

function indexOf(values: Values, { field, serverField = field, decimals, factor = 1, isRequired }: IndexForm, isOfScale: boolean) {
  const value = values[isOfScale ? field : serverField]
  if (isRequired && !Number.isFinite(Number.parseFloat(value)))
    throw new Error(`缺少指标 ${field}`)
  return value === undefined || decimals === undefined ? value : roundTo(Number(value) * factor, decimals)
}

function indicesOf(values: Values, isOfScale: boolean, isShown: (bit: number, flag: string) => boolean) {
  return Object.fromEntries(INDICES
    .map(form => [form, indexOf(values, form, isOfScale)] as const)
    .filter(([{ bit, field, serverField = field }, value]) => value !== undefined && (!bit || isShown(bit, `${serverField}_flag`)))
    .map(([{ field }, value]) => [field, value])) as Partial<Omit<ScaleMeasure, 'time'>> & { weight: number }
}

/** The model's flags say which indices are shown; without them (the vendor's configuration is off) a scale's all are, and an answer brings its own flags. */
export function makeMeasures(values: Values, { isOfScale, bodyIndexFlag, time }: { isOfScale: boolean, bodyIndexFlag?: number, time: Date }) {
  const isShown = (bit: number, flag: string) => bodyIndexFlag === undefined ? isOfScale || !!values[flag] : !!(bodyIndexFlag >> bit & 1)
  const heartIndex = Number(isOfScale ? values.heartIndex : values.cardiac_index)
  return {
    time: isOfScale ? values.time as Date : time,
    ...indicesOf(values, isOfScale, isShown),
    heartRate: (isOfScale ? values.heartRate : Math.round(values.heart_rate)) || 0,
    ...isShown(HEART_INDEX_BIT, 'cardiac_index_flag') && { heartIndex: roundTo(heartIndex || 0, 1) },
  }
}

/** Of a scale with eight electrodes: also by segment, where the cloud has a value. */
export function makeEigthMeasures(values: Values, { withFittingValue, time }: { withFittingValue: boolean, time: Date }) {
  const segments = SEGMENTS.map(name => [ScaleServerFieldMap[name], values[name]] as const)
  return {
    ...withFittingValue && values.hmac && { hmac: values.hmac as string },
    time: (values.time ?? time) as Date,
    ...indicesOf(values, false, () => true),
    heartRate: values.heartRate || 0,
    heartIndex: values.heartIndex || 0,
    ...Object.fromEntries([...segments, ['fatRh', values.fat_fh || values.fat_rh] as const].filter(([, value]) => value).map(([field, value]) => [field, roundTo(Number(value), 1)])),
  }
}

/** Renames the fields of the newer computations' answers, whose values are the app's already. */
export function formatScaleData(answer: Values) {
  return Object.fromEntries(Object.entries(answer)
    .filter(([name]) => hasOwnKey(ScaleServerFieldMap, name))
    .map(([name, value]) => [ScaleServerFieldMap[name as keyof typeof ScaleServerFieldMap], value])) as Partial<ScaleMeasure>
}
