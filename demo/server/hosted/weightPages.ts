/*
 * Renders two pages from a user's weight records: one sets a chosen weighing beside earlier ones,
 * the other follows a single body index through recent measurements. Both get their records from
 * weightsOf, where an unknown user has an empty list, so they end in undefined just as for an
 * unknown record or index. Both count on the records running from oldest to newest.
 */
import type { Document } from './layout'
import dayjs from 'dayjs'
import { personById } from '../data/people'
import { prose } from '../data/prose'
import { DAY } from '../data/readings/calendar'
import { recordsOf } from '../records/records'
import { bmiOf } from '../scale/bodyComposition'
import { bodyIndicesOf } from '../scale/bodyIndices'

type Query = Record<string, string | undefined>

const dayText = (time: number) => dayjs(time).format('MM月DD日')
/**
 * toFixed removes floating-point noise and Number the trailing zeros: 70.3 - 70 gives +0.3. A loss
 * brings its own minus sign, and no change shows as 0.
 */
const signed = (change: number) => `${change > 0 ? '+' : ''}${Number(change.toFixed(2))}`

function weightsOf(userId: string | undefined) {
  const person = personById(Number(userId))
  return { person, weights: person ? recordsOf(person, 'weight') : [] }
}

/** One weight beside those that came before it. */
export function weightComparisonPage({ userId, id }: Query): Document | undefined {
  const { weights } = weightsOf(userId)
  const chosen = weights.find(record => record.id === Number(id))
  if (!chosen)
    return
  // slice makes a copy, so reversing it to newest first leaves `weights` in order.
  const before = weights.slice(0, weights.indexOf(chosen)).reverse()
  const rows = ([['上一次', 0], ['一周前', 7], ['一个月前', 30], ['三个月前', 90]] as const).flatMap(([name, days]) => {
    // Takes the newest record that is at least so many days older. With weighings 6 and 9 days
    // earlier, the row for a week uses the one from 9 days. With 0 days it is the weighing just
    // before.
    const earlier = before.find(({ time }) => time <= chosen.time - days * DAY)
    return earlier ? [`| ${name} | ${dayText(earlier.time)} | ${earlier.value} | ${signed(chosen.value - earlier.value)}`] : []
  })
  return {
    title: '体重数据对比',
    banner: { icon: 'body-scale', subtitle: `${dayText(chosen.time)} ${chosen.value} kg` },
    body: prose(`
      本次体重 ${chosen.value} kg${chosen.height ? `，BMI ${bmiOf(chosen.value, chosen.height)}` : ''}。
      ${rows.length ? ['| 对比 | 日期 | 体重(kg) | 变化(kg)', ...rows].join('\n') : '再称一次，就能看到变化了。'}
      > 一天之内体重会相差一公斤左右。每天起床后、早饭前称，最便于比较。`),
  }
}

/** One index of the scale's latest measurements. */
export function bodyIndexPage({ userId, typeName }: Query): Document | undefined {
  const { person, weights } = weightsOf(userId)
  // The cut to seven comes after the filter, so weighings without this index don't use up places
  // in the table.
  const measured = weights.reverse().flatMap(record => bodyIndicesOf(person, record).filter(({ item }) => item.label === typeName).map(index => ({ ...index, time: record.time }))).slice(0, 7)
  if (!measured.length)
    return
  // The newest measurement supplies the subtitle, range and meaning; the rows below use their own
  // values.
  const [{ item, ends: [from, to], meaning }] = measured
  const unit = item.labelUnit === '等级' ? '分' : item.labelUnit
  // A range without an upper end is worded as "from so much upwards".
  return {
    title: item.label,
    banner: { icon: 'flexed-biceps', subtitle: `${item.labelValue}${unit} ${item.labelLevelName}` },
    body: prose(`
      ${meaning}
      > 您的标准范围：${to ? `${from}～${to}${unit}` : `${from}${unit}以上`}
      # 最近的测量
      | 日期 | 结果 | 评价
      ${measured.map(({ time, item }) => `| ${dayText(time)} | ${item.labelValue}${unit} | ${item.labelLevelName}`).join('\n')}`),
  }
}
