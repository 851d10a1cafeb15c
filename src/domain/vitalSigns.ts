// Every screen grades through these functions, so that a reading gets the same grade and the same word everywhere.
// The bounds of glucose and blood fat are those of the person whom the health tab shows: it leaves them in storage.
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'

/** What a code means depends on the sign: see the texts beside each grader. */
export type VitalSignStatus = 0 | 1 | 2 | 3 | 4 | 5

/** A reading as the back end sends it. */
export type Figure = number | string | null | undefined

export type BloodFatKey = 'tc' | 'tg' | 'hdl' | 'ldl'

/** In mmol/L. */
export type BloodFatStandard = Partial<Record<`${'min' | 'max'}${Capitalize<BloodFatKey>}`, Figure>>

const textOf = (texts: string[]) => (status: VitalSignStatus) => texts[status] ?? ''
const isWithin = (value: number, from: number, to: number) => from <= value && value <= to
const leadingNumber = (figure: Figure) => Number.parseFloat(String(figure))

export const getHeartRateStatusText = textOf(['正常', '心动过缓', '心动过速'])
export function getHeartRateStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < 50 ? 1 : value > 100 ? 2 : 0
}

export const getTemperatureStatusText = textOf(['正常', '低热', '中热', '高热', '超高热', '无效值'])
export function getTemperatureStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 34.1 || value > 42.9)
    return 5
  return value > 41 ? 4 : value > 39 ? 3 : value > 38 ? 2 : value >= 37.3 ? 1 : 0
}

export const getBloodPressureStatusText = textOf(['正常', '低血压', '1级高血压', '2级高血压', '3级高血压'])
/** The first test that holds decides, not the worse of the two values: 185/95 is of the first degree. */
export function getBloodPressureStatus(systolic: Figure, diastolic: Figure): VitalSignStatus {
  const [high, low] = [Number(systolic), Number(diastolic)]
  if (high < 90 || low < 60)
    return 1
  if (isWithin(high, 140, 159) || isWithin(low, 90, 99))
    return 2
  if (isWithin(high, 160, 179) || isWithin(low, 100, 109))
    return 3
  return high >= 180 || low >= 110 ? 4 : 0
}

export const getBloodSugarStatusText = textOf(['正常', '低血糖', '高血糖'])
/** What is not a number counts as high. */
export function getBloodSugarStatus(figure: Figure): VitalSignStatus {
  const min = leadingNumber(storage.get('sugarMin') || 4)
  const max = leadingNumber(storage.get('sugarMax') || 11.1)
  const value = leadingNumber(figure)
  return isWithin(value, min, max) ? 0 : value < min ? 1 : 2
}

export const getRespirationStatusText = textOf(['正常', '呼吸过缓', '呼吸过速', '无效数据'])
export function getRespirationStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 8 || value > 60)
    return 3
  return value < 12 ? 1 : value > 24 ? 2 : 0
}

export const getBloodOxygenStatusText = textOf(['正常', '低血氧', '供氧不足'])
export function getBloodOxygenStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < 90 ? 1 : value < 95 ? 2 : 0
}

/** Without a sex that of the signed-in user counts, and a man's when he has none. */
export function isMan(sex?: Figure) {
  const user = sex ? { sex } : appCache.get('user-info') || undefined
  return String(user?.sex || '1') === '1'
}

export const getUricAcidStatusText = textOf(['', '正常', '高尿酸'])
/** The one sign whose normal grade is 1. `sex` is that of the person measured. */
export function getUricAcidStatus(figure: Figure, sex?: Figure): VitalSignStatus {
  return Number(figure) > (isMan(sex) ? 420 : 359) ? 2 : 1
}

const BLOOD_FAT_BOUNDS = { tc: ['minTc', 'maxTc'], tg: ['minTg', 'maxTg'], hdl: ['minHdl', 'maxHdl'], ldl: ['minLdl', 'maxLdl'] } as const

/** The stored bounds of one blood fat; `undefined` for a bound that the back end has not given. */
export function bloodFatBounds(key: BloodFatKey) {
  const standard = storage.get('bloodFatStandardValue')
  const [min, max] = (BLOOD_FAT_BOUNDS[key] ?? []).map(field => standard?.[field]).map(bound => bound === null || bound === '' ? undefined : bound)
  return { min, max }
}

export const getBloodFatStatusText = textOf(['正常', '异常'])
export function getBloodFatStatus(figure: Figure, key: BloodFatKey): VitalSignStatus {
  const { min, max } = bloodFatBounds(key)
  return Number(figure) < Number(min) || Number(figure) > Number(max) ? 1 : 0
}

/** The normal range of one blood fat, as the charts caption it. */
export function bloodFatRangeText(key: BloodFatKey) {
  const { min, max } = bloodFatBounds(key)
  return `正常范围：${min === undefined || max === undefined ? '--' : `${min}-${max}`}mmol/L`
}
