// Two days of the body data that a person keeps by hand, side by side.
import type { BodyValue, SomaticDataComparisonAnswer } from './bodyData'
import { isMale } from '@/domain/account/user'
import { bodyFields, bodyValueIn } from './bodyData'

const NO_VALUE = '--'

/** What counts as normal, with both bounds: of men, then of women. */
const RANGES: Partial<Record<BodyValue, [man: [number, number], woman: [number, number]]>> = {
  bm: [[56.1, 68.7], [50, 62.1]],
  bf: [[10, 20], [18, 28]],
  bmi: [[18.5, 25], [18.5, 25]],
  whf: [[75, 85], [70, 80]],
  basicM: [[1200, 1400], [1200, 1400]],
}

/** Neither their units nor their change say anything here. */
const UNMARKED: BodyValue[] = ['fatC', 'mc', 'scoreS']

const numberIn = (value: number | string) => Number.parseFloat(String(value))

/** 1 when the chosen day's value is the higher one, -1 when it is the lower one or can't be compared, 0 when they are level. */
export function bodyChange(chosen: number | string, compared: number | string) {
  if (chosen === NO_VALUE || compared === NO_VALUE)
    return Number(compared === NO_VALUE) - Number(chosen === NO_VALUE)
  const difference = numberIn(chosen) - numberIn(compared)
  return difference === 0 ? 0 : difference > 0 ? 1 : -1
}

export function gradeBodyValue(name: BodyValue, value: number | string, sex: number | null | undefined) {
  const range = RANGES[name]?.[isMale(sex) ? 0 : 1]
  const figure = numberIn(value)
  if (!range || Number.isNaN(figure))
    return ''
  return figure < range[0] ? '低' : figure > range[1] ? '高' : '正常'
}

/** The newest entry, value by value. */
export function newestBodyData(answer: SomaticDataComparisonAnswer | undefined) {
  return bodyFields.map(({ name, label, unit }) => ({ label, value: bodyValueIn(answer?.newData, name) ?? NO_VALUE, unit }))
}

/** One row for each value. A share that is missing has no unit. */
export function compareBodyData({ data, compareData, sex }: SomaticDataComparisonAnswer) {
  return bodyFields.map(({ name, label, unit = '' }) => {
    const [chosen, compared] = [data, compareData].map((entry) => {
      const value = bodyValueIn(entry, name) ?? NO_VALUE
      return { value, text: value === NO_VALUE && unit === '%' ? NO_VALUE : `${value}${unit}`, grade: gradeBodyValue(name, value, sex) }
    })
    return { label, chosen, compared, change: UNMARKED.includes(name) ? undefined : bodyChange(chosen.value, compared.value) }
  })
}
