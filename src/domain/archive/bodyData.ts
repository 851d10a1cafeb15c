export type BodyValue = 'height' | 'weight' | 'bm' | 'bf' | 'bmi' | 'whf' | 'basicM' | 'fatC' | 'mc' | 'tweight' | 'scoreS'

/** One entry of the body data that a person keeps by hand. `fatC` and `mc` are free texts. */
export interface SomaticDataRecord extends Record<BodyValue, number | string | null> {
  id: number
  userId: number
  /** 1 the person himself, 5 a family member. */
  upType: number
  time: string
  createTime: string
}

export type SomaticDataEntry = Omit<SomaticDataRecord, 'id' | 'createTime' | 'userId'> & { userId: number | string }

/** The entries of two days and the newest one. Each may be missing. */
export interface SomaticDataComparisonAnswer {
  data?: SomaticDataRecord | null
  compareData?: SomaticDataRecord | null
  newData?: SomaticDataRecord | null
  /** 1: man. */
  sex?: number | null
}

interface BodyField { name: BodyValue, label: string, unit?: string, isText?: true }

/** In the order in which a form asks for them. */
export const bodyFields: BodyField[] = [
  { name: 'height', label: '身高', unit: 'cm' },
  { name: 'weight', label: '体重', unit: 'kg' },
  { name: 'bm', label: '身体水分', unit: '%' },
  { name: 'bf', label: '体脂肪', unit: '%' },
  { name: 'bmi', label: '身体质量' },
  { name: 'whf', label: '腰臀脂肪', unit: '%' },
  { name: 'basicM', label: '基础代谢' },
  { name: 'fatC', label: '脂肪控制', isText: true },
  { name: 'mc', label: '肌肉控制', isText: true },
  { name: 'tweight', label: '目标体重', unit: 'kg' },
  { name: 'scoreS', label: '评分' },
]

/** Waist to hip is asked for in per cent, but some enter it as a ratio. */
const HIGHEST_RATIO = 1.5

export function bodyValueIn(entry: SomaticDataRecord | null | undefined, name: BodyValue) {
  const value = entry?.[name]
  const figure = Number.parseFloat(String(value))
  return name === 'whf' && figure <= HIGHEST_RATIO ? Number((100 * figure).toFixed(1)) : value
}
