/** What a body-fat scale measures. `weightType` counts them from 1. */
export const bodyMetrics = [
  ['体重', 'kg'],
  ['BMI', ''],
  ['体脂率', '%'],
  ['体水分', '%'],
  ['骨骼肌率', '%'],
  ['基础代谢率', 'kcal'],
  ['肌肉量', 'kg'],
  ['体年龄', '岁'],
  ['内脏脂肪等级', ''],
  ['蛋白质', '%'],
  ['骨量', 'kg'],
  ['皮下脂肪率', '%'],
  ['健康分数', '分'],
  ['去脂体重', 'kg'],
].map(([name, unit], index) => ({ weightType: index + 1, name, unit }))

export enum WeightTrendPeriod { Week = 2, Month = 3, Year = 4, Recent = 5 }

export interface WeightTrendQuery {
  /** Whose; empty for the user's own. */
  id: string
  type: WeightTrendPeriod
  /** The first day, or the month, or the year. */
  date: string
  /** Only with a first day. */
  endDate?: string
  weightType: number
}

export interface WeightTrendAnswer {
  /** `time` is seconds for the recent measurements, "2026-03-09" in a week or a month, "2026-03" in a year. */
  model: { time: number | string, dataValue: number | null }[] | null
  /** `absValue` is the change over the period. */
  value: Record<'max' | 'min' | 'avg' | 'absValue', number | null> | null
}
