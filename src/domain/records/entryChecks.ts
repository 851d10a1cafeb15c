import type { EntryDraft, Figures } from './entry'
import type { RecordKind } from './records'
import { HEIGHT_BOUNDS } from '@/domain/account/body'
import { RecordType } from '@/domain/vitals/metricCodes'
import { holdsNumber } from '@/utils/cleanNumber'
import { recordKinds } from './records'

type Check = [fails: boolean, message: string]

const TWO_DECIMALS = /^\d+(?:\.\d{1,2})?$/
const POSITIVE_WHOLE = /^[1-9]\d*$/

type Range = readonly [min: number, max: number]

/** What a typed reading may be, also for a calibration. */
export const readingLimits = { systolic: [70, 260], diastolic: [40, 150], heartRate: [40, 220], glucose: [2.2, 33.3], uricAcid: [89, 1500] } satisfies Record<string, Range>

const RANGES: Partial<Record<number, Range>> = {
  [RecordType.Glucose]: readingLimits.glucose,
  [RecordType.UricAcid]: readingLimits.uricAcid,
  [RecordType.HeartRate]: readingLimits.heartRate,
  [RecordType.Temperature]: [34, 42],
  [RecordType.Respiration]: [9, 55],
}

const filled = (...texts: string[]): Check => [!texts.every(holdsNumber), '请填写数据']
const dated = (time: string): Check => [!time, '请选择日期']
const within = (text: string, name: string, min: number, max: number): Check => [Number(text) < min || Number(text) > max, `${name}区间值为${min}-${max}`]

function bodySize(text: string, name: string, min: number, max: number, unit: string): Check[] {
  return [[Number(text) < min, `${name}最小不能低于${min}${unit}`], [Number(text) > max, `${name}最大不能超过${max}${unit}`]]
}

function weightChecks({ weight, height, waist, hipSize }: Figures, smallestWaist: number): Check[] {
  const waistChecks: Check[] = [...bodySize(waist, '腰围', smallestWaist, 999, 'cm'), [!TWO_DECIMALS.test(waist), '腰围最多2位小数']]
  return [
    [!weight, '请输入体重'],
    ...bodySize(weight, '体重', 20, 300, 'kg'),
    [!TWO_DECIMALS.test(weight), '体重最多2位小数'],
    [!height.trim(), '请输入身高'],
    ...bodySize(height, '身高', HEIGHT_BOUNDS.min, HEIGHT_BOUNDS.max, 'cm'),
    [!/^\d{1,3}$/.test(height.trim()), '身高为3位整数'],
    ...waist ? waistChecks : [],
    ...holdsNumber(hipSize) ? [within(hipSize, '臀围', 30, 260)] : [],
  ]
}

function checksOf({ kind, figures, time, remark }: EntryDraft, smallestWaist: number): Check[] {
  const { value, low, pulse, uricAcid, tc, tg, hdl, ldl } = figures
  switch (kind) {
    case RecordType.BloodPressure:
      return [
        filled(value, low),
        dated(time),
        within(value, '收缩压', ...readingLimits.systolic),
        within(low, '舒张压', ...readingLimits.diastolic),
        [Number(value) <= Number(low), '收缩压不能低于或者等于舒张压，请核对数值'],
        [!POSITIVE_WHOLE.test(value), '收缩压必须是正整数'],
        [!POSITIVE_WHOLE.test(low), '舒张压必须是正整数'],
        ...holdsNumber(pulse) ? [within(pulse, '脉搏', ...readingLimits.heartRate)] : [],
      ]
    case RecordType.Weight:
      return [dated(time), ...weightChecks(figures, smallestWaist)]
    case RecordType.BloodFat:
      return [filled(tc, tg, hdl, ldl), dated(time)]
    default: {
      const figure = value || uricAcid
      const range = RANGES[kind]
      return [
        filled(figure),
        ...range ? [within(figure, recordKinds[kind as RecordKind].name, ...range)] : [],
        [kind === RecordType.BloodOxygen && Number(figure) < 70, '血氧区间值不能低于70'],
        [kind === RecordType.BloodOxygen && Number(figure) > 100, '血氧区间值不能高于100'],
        dated(time),
        [kind === RecordType.Glucose && !remark, '请选择备注'],
      ]
    }
  }
}

/** What to tell the user about the first thing that is wrong; empty when the reading can be sent. */
export function entryProblemOf(draft: EntryDraft, smallestWaist: number) {
  return checksOf(draft, smallestWaist).find(([fails]) => fails)?.[1] ?? ''
}
