/*
 * Keeps the health programmes in one table and turns its rows into list items and a detail. Each
 * person's rows stand newest first, because the seed is laid out so and addProgramme puts new rows
 * in front, so the list needs no sorting. In the detail the advice blocks are the same for each
 * programme, while name, goal and body figures differ.
 */
import type { Person } from '../data/people'
import type { HealthProgrammeItem, ProgrammeDimension, UserProgramme } from '@/domain/plans/programme'
import { bmiOf } from '@/domain/plans/body'
import { FATHER, MOTHER } from '../data/cast'
import { people, profileOf } from '../data/people'
import { DAY } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'
import { custom, dietAdvice, exerciseAdvice, nutrientAdvice, risk, sleepAdvice } from './advice'

interface StoredProgramme {
  id: number
  userId: number
  name: string
  goal: string
  createdAt: number
}

/**
 * Paired with NAMES by index: the row at index 4 gets the first name with 第2阶段, the first goal,
 * and a date 4 + 4 × 21 = 88 days ago.
 */
const GOALS = ['把血压稳在130/80以下', '把低密度脂蛋白降到2.6以下', '少起夜，睡足七小时', '把尿酸降到420以下']
const NAMES = ['血压管理方案', '血脂调整方案', '睡眠改善方案', '尿酸控制方案']

/** Newest first. */
const programmes = table<StoredProgramme>(() => [
  ...Array.from({ length: 13 }, (_, index) => ({ userId: FATHER, name: `${NAMES[index % 4]}${index < 4 ? '' : `（第${Math.floor(index / 4) + 1}阶段）`}`, goal: GOALS[index % 4], createdAt: Date.now() - (4 + index * 21) * DAY })),
  { userId: MOTHER, name: '控糖饮食方案', goal: '餐后血糖不超过10', createdAt: Date.now() - 9 * DAY },
].map((programme, index) => ({ id: index + 1, ...programme })))

export function addProgramme(person: Person, name: string) {
  programmes.unshift({ id: nextId(programmes), userId: person.id, name, goal: GOALS[0], createdAt: Date.now() })
}

export function programmesOf(person: Person) {
  // The cover follows from words in the name, tested in this order: sleep, then diet or uric acid,
  // then the heart for all others.
  return programmes.filter(({ userId }) => userId === person.id).map(({ id, name, createdAt }): HealthProgrammeItem => ({
    id,
    programmeName: name,
    imageUrl: picture('cover', name.includes('睡眠') ? 'crescent-moon' : name.includes('饮食') || name.includes('尿酸') ? 'green-salad' : 'red-heart'),
    createUserName: '周静',
    createTime: timeText(createdAt),
  }))
}

function blocks(origin: string): ProgrammeDimension[] {
  return [
    dietAdvice(1800, null),
    exerciseAdvice(origin),
    sleepAdvice(),
    nutrientAdvice(),
    custom('每周和家人通一次话', '把这周的感受说给家人听，有不舒服也别瞒着。'),
    risk('需要留意的指标', '', '总胆固醇、低密度脂蛋白偏高', '三个月后复查血脂，期间少吃动物内脏'),
  ]
}

export function programmeShown(user: Person, id: unknown, origin: string): UserProgramme {
  // Number(id) accepts an id sent as text; a missing one becomes NaN, equals no id and ends in
  // refuse.
  const programme = programmes.find(programme => programme.id === Number(id)) ?? refuse('该方案不存在')
  // The id does not tell whose programme it is, so the owner goes through personShown before his
  // profile is read.
  personShown(user, programme.userId)
  const { name, age, height, weight, avatarUrl, sex } = profileOf(people.find(({ id }) => id === programme.userId)!)
  // A missing height or weight goes into bmiOf as 0, and a result of 0 or NaN is sent as null.
  return { programmeName: programme.name, adjustmentGoal: programme.goal, userName: name, age, height, weight, bmi: bmiOf(height ?? 0, weight ?? 0) || null, avatarUrl, sex, dimensions: blocks(origin) }
}
