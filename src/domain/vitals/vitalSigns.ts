// Every screen grades through these functions, so that a reading gets the same grade and the same word everywhere.
// The bounds of glucose and blood fat are those of the person shown: `useNormalRanges` leaves them in storage.
import type { Figure, VitalSignStatus } from './vitalSignBands'
import { isMale } from '@/domain/account/user'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { textOf, uricAcidRange } from './vitalSignBands'

export * from './vitalSignBands'

export type BloodFatKey = 'tc' | 'tg' | 'hdl' | 'ldl'

/** In mmol/L. */
export type BloodFatStandard = Partial<Record<`${'min' | 'max'}${Capitalize<BloodFatKey>}`, Figure>>

const leadingNumber = (figure: Figure) => Number.parseFloat(String(figure))

function bloodSugarBounds() {
  return { min: leadingNumber(storage.get('sugarMin') || 4), max: leadingNumber(storage.get('sugarMax') || 11.1) }
}

/** What the grades of one person's readings depend on. Whoever grades a list reads them once: storage is slow on phones. */
export const normsOf = (sex?: Figure) => ({ sex, sugarBounds: bloodSugarBounds() })
export type Norms = ReturnType<typeof normsOf>

export const getBloodSugarStatusText = textOf(['正常', '低血糖', '高血糖'])
/** What is not a number counts as high. */
export function getBloodSugarStatus(figure: Figure, { min, max } = bloodSugarBounds()): VitalSignStatus {
  const value = leadingNumber(figure)
  return value >= min && value <= max ? 0 : value < min ? 1 : 2
}

/** Without a sex that of the signed-in user counts, and a man's when he has none. */
export function isMan(sex?: Figure) {
  const user = sex ? { sex } : appCache.get('user-info') || undefined
  return isMale(user?.sex || '1')
}

export const getUricAcidStatusText = textOf(['', '正常', '高尿酸'])
/** The one sign whose normal grade is 1. `sex` is that of the person measured. */
export function getUricAcidStatus(figure: Figure, sex?: Figure): VitalSignStatus {
  return Number(figure) > uricAcidRange(isMan(sex)).max ? 2 : 1
}

const BLOOD_FAT_BOUNDS = { tc: ['minTc', 'maxTc'], tg: ['minTg', 'maxTg'], hdl: ['minHdl', 'maxHdl'], ldl: ['minLdl', 'maxLdl'] } as const

/** The stored bounds of one blood fat; `undefined` for a bound that the back end has not given. */
export function bloodFatBounds(key: BloodFatKey) {
  const standard = storage.get('bloodFatStandardValue')
  const [min, max] = (BLOOD_FAT_BOUNDS[key] ?? []).map(field => standard?.[field]).map(bound => bound === null || bound === '' ? undefined : bound)
  return { min, max }
}

/** Without any, every value would count as normal. */
export function hasBloodFatBounds(key: BloodFatKey) {
  const { min, max } = bloodFatBounds(key)
  return min !== undefined || max !== undefined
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
