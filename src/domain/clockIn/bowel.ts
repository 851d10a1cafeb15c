/** What the clock-in service calls a bowel movement. Its tab has another code. */
export const BOWEL_MOVEMENT_TYPE = 6

export enum HalfOfDay { Morning = 1, Afternoon = 2 }

/** The answers to each question about a bowel movement. Their codes count from 1. */
export const bowelAnswers = {
  takeTime: ['小于5分钟', '5-15分钟', '15分钟以上'],
  /** The Bristol stool scale. */
  shape: ['硬球状，很难通过', '香肠状，表面凹凸，较硬', '香肠状，表面有裂痕，柔软', '香蕉状，顺滑柔软', '柔软块状，断边光滑', '糊状，粗边蓬松块', '水液状，无固体块'],
  color: ['灰色/白色', '金黄色', '土黄色', '褐色', '深褐色', '绿色', '黑色', '红色'],
  volume: ['非常少', '少量', '一般量', '很多量', '超多量'],
  odor: ['稍有味道，可以接受', '很臭', '不能忍受的气味'],
  feel: ['舒畅', '排不干净，有残便感', '排便困难'],
}

export const STOOL_COLORS = ['#E6E6E8', '#EEC239', '#C79E66', '#6F3101', '#52372A', '#306542', '#222222', '#CD5454']

export type BowelQuestion = keyof typeof bowelAnswers

/** What a form starts with, since a single tap saves it. */
export const ORDINARY_MOVEMENT: Record<BowelQuestion, number> = { takeTime: 1, shape: 4, color: 3, volume: 3, odor: 1, feel: 1 }

export const bowelQuestions = Object.keys(bowelAnswers) as BowelQuestion[]

export interface DefecateClockInfo extends Record<BowelQuestion, number> {
  timeType: HalfOfDay
  /** On the 12-hour clock as the form offers it, on the 24-hour clock once it was picked. */
  time: string
  mealType: ''
}

export interface DefecateClockEntry {
  /** The JSON of a `DefecateClockInfo`, with a name for each answer: `shapeName` and so on. */
  clockText?: string | null
}

function fieldsOf({ clockText }: DefecateClockEntry): Record<string, unknown> {
  try {
    return JSON.parse(clockText ?? '') ?? {}
  }
  catch {
    return {}
  }
}

/** What an entry's card shows. Only a known code has a mark, and the duration has none. */
export function readBowelEntry(entry: DefecateClockEntry) {
  const fields = fieldsOf(entry)
  return {
    time: `${Number(fields.timeType) === HalfOfDay.Morning ? '上午' : '下午'}${fields.time ?? ''}`,
    names: bowelQuestions.map(question => fields[`${question}Name`]).filter(Boolean).join('；'),
    marks: bowelQuestions
      .map(question => ({ question, code: Number(fields[question]) }))
      .filter(({ question, code }) => question !== 'takeTime' && bowelAnswers[question][code - 1]),
  }
}

export enum CleansingProduct { Drink = 1, Other = 2 }

/** A bowel cleansing is a health record that borrows the fields of a meal. */
export interface BowelCleansing {
  mealType: CleansingProduct
  /** The count of bags, as it was typed. */
  dataValue: string
  /** How it felt. */
  mealExplain: string
}
