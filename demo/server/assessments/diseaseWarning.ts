/*
 * Estimates five disease risks from a person's watch readings of a rolling 30-day window. Each
 * kind of reading is reduced to the share that is out of range, and the shares are added to a
 * small base for each disease. The answer also carries how many readings of each kind were found.
 * Nothing is stored: the result is computed anew at each call.
 */
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { DiseaseWarningData } from '@/domain/assessments/diseaseWarning'
import { bloodOxygenRange, heartRateRange } from '@/domain/vitals/vitalSignBands'
import { prose } from '../data/prose'
import { watchReadingsOf } from '../data/readings'
import { DAY } from '../data/readings/calendar'
import { timeText } from '../records/recordAnswer'

/**
 * The text in `explain` also speaks of 30 days and has to change together with this.
 */
const DAYS = 30

/**
 * The result lies between 0 and 1. Without readings it is 0, which avoids dividing by zero and
 * adds nothing to a risk.
 */
const shareOf = <M extends Metric>(readings: Reading<M>[], isUnusual: (value: Reading<M>['value']) => boolean) => readings.length ? readings.filter(({ value }) => isUnusual(value)).length / readings.length : 0

/** From 0 to 1: a little for everyone, and more for whoever has unusual readings. */
const probability = (base: number, ...shares: number[]) => Number(Math.min(0.95, base + shares.reduce((sum, share) => sum + share, 0) * 0.5).toFixed(4))

/**
 * `signs` and `habits` may hold several lines, each with its own mark, so they are put in as they
 * are.
 */
function explain(name: string, signs: string, habits: string) {
  return prose(`
  # ${name}是怎么算出来的
  根据您最近30天佩戴手表测得的数据，和同龄人相比得出。数字越大，越值得留意。
  # 这些情况要去看医生
  ${signs}
  # 平时可以这样做
  ${habits}
  > 这是健康提示，不是诊断。`)
}

/** What the watch of the last 30 days says about the next month; nothing for someone without a watch. */
export function diseaseWarningOf(person: Person): DiseaseWarningData {
  const from = Date.now() - DAYS * DAY
  const [heartRates, pressures, oxygen, temperatures, breaths] = [
    watchReadingsOf(person, 'heartRate', from),
    watchReadingsOf(person, 'bloodPressure', from),
    watchReadingsOf(person, 'bloodOxygen', from),
    watchReadingsOf(person, 'temperature', from),
    watchReadingsOf(person, 'respiration', from),
  ]
  // One of the two pressures being high is enough for the reading to count as unusual.
  const highPressure = shareOf(pressures, ({ systolic, diastolic }) => systolic >= 135 || diastolic >= 85)
  const fastHeart = shareOf(heartRates, value => value > heartRateRange.max)
  const littleOxygen = shareOf(oxygen, value => value < bloodOxygenRange.min)
  // Each share adds half of itself to the base. If a fifth of the pressures are high and the heart
  // rate is normal, the first risk is 0.08 + 0.2 × 0.5 = 0.18, and the third, which weighs the
  // share by 0.6, is 0.03 + 0.12 × 0.5 = 0.09.
  const risks: [name: string, riskData: number, signs: string, habits: string][] = [
    ['高血压', probability(0.08, highPressure), '- 连续三天高压超过 140\n- 头晕、头胀、耳鸣', '- 少吃盐\n- 每天定时量血压'],
    ['冠心病', probability(0.05, fastHeart, highPressure * 0.5), '- 活动时胸口发闷\n- 左肩、左臂酸痛', '- 戒烟\n- 少吃肥肉和油炸食品'],
    ['脑卒中', probability(0.03, highPressure * 0.6), '- 口角歪斜、手脚无力、说话不清：马上拨打 120', '- 控制好血压\n- 起床慢一点'],
    ['心律失常', probability(0.04, fastHeart), '- 心慌，或觉得心跳漏了一拍', '- 少喝浓茶和咖啡\n- 别熬夜'],
    ['慢阻肺', probability(0.02, littleOxygen), '- 走几步就喘\n- 长期咳嗽、咳痰', '- 戒烟\n- 练习腹式呼吸'],
  ]
  // The heart rate decides whether there is a forecast: without a single such reading the list of
  // diseases is empty, even if other kinds were measured. The counts are given either way.
  return {
    hr: heartRates.length,
    dbp: pressures.length,
    so: oxygen.length,
    temp: temperatures.length,
    respiratory: breaths.length,
    disease: heartRates.length
      ? risks.map(([type, riskData, signs, habits], index) => ({ id: index + 1, userId: person.id, type, riskData, content: explain(`${type}风险`, signs, habits), createTime: timeText(Date.now()) }))
      : [],
  }
}
