// The two kinds that the butler has defined. Their schemas come in the two styles that the back end knows.
import type { Life } from '../data/readings/lives'
import { answerOf, fieldsOf } from '@/domain/clockIn/customFields'
import { randomFor } from '../data/random'
import { dayOf, timeOn } from '../data/readings/calendar'
import { picture } from '../pictures/address'

/**
 * These numbers serve as the dataType of a clock-in and as the cardType of the kind's card, so
 * they must differ from the built-in record types.
 */
export const MEDICINE = 101
export const FOOT_CARE = 102

/**
 * Ids count from 1 in the order given: 完好 gets 1 and 干裂 gets 2.
 */
const choices = (...texts: string[]) => texts.map((optionText, index) => ({ id: index + 1, optionText }))

/**
 * The first kind has its items as an array, with types in words; the second has them as JSON text,
 * with numbered types and field names that vary from item to item. Code that needs the fields
 * should go through fieldsOf, as written does.
 */
export const customKinds = [
  {
    dataType: MEDICINE,
    name: '服药',
    items: [
      { id: 1, title: '服药时段', type: 'SINGLE', isRequired: true, options: ['早餐后', '晚餐后', '其他'] },
      { id: 2, title: '服药后的感觉', type: 'MULTI', options: ['没有不适', '头晕', '胃部不适', '其他'] },
      { id: 3, title: '药品名称和用量', type: 'TEXT', isRequired: true },
      { id: 4, title: '本盒开封日期', type: 'DATE' },
      { id: 5, title: '药盒照片', type: 'IMAGE' },
    ],
  },
  {
    dataType: FOOT_CARE,
    name: '足部护理',
    items: JSON.stringify([
      { fieldId: 11, question: '足部照片', dataType: 8, isRequired: true, titleName: '最多5张' },
      { fieldId: 12, question: '护理项目', dataType: 2, isRequired: true, optionsList: choices('温水泡脚', '涂润肤霜', '其他') },
      { fieldId: 13, question: '皮肤状况', dataType: 1, optionsList: choices('完好', '干裂', '其他') },
      { fieldId: 14, question: '上次修剪趾甲', typeId: 4 },
      { fieldId: 15, fieldName: '想对管家说的话', typeId: 3 },
    ]),
  },
]

/**
 * Answers are matched to fields by position, and each one is a list, even for a single choice.
 * Foot care passes three lists for its five fields, so the last two are left empty.
 */
function written(dataType: number, time: number, answers: string[][]) {
  const fields = fieldsOf(customKinds.find(kind => kind.dataType === dataType)!)
  const answerList = fields.map((field, index) => ({ ...answerOf(field), answerList: answers[index] ?? [] }))
  return { dataType, time, fields: { answerList } }
}

/** Medicine on most mornings and foot care on every other evening. Today's are left to the user. */
export function customClockInsOn(life: Life, day: number) {
  // 0 for today, 1 for yesterday and negative for a day ahead.
  const daysAgo = dayOf(Date.now()) - day
  // A function, so that the entry is only built for a day that has one. An empty list holds the
  // place of the opening date, which keeps the photo on the fifth field.
  const medicine = () => written(MEDICINE, timeOn(day, life.rising + 1.5), [['早餐后'], ['没有不适'], ['按医嘱，1片'], [], [picture('goods', 'pill')]])
  const photos = ['foot', 'bathtub', 'lotion-bottle', 'soap', 'socks'].map(icon => picture('goods', icon))
  const footCare = () => written(FOOT_CARE, timeOn(day, 20.5), [photos, ['温水泡脚', '按摩脚底'], ['完好']])
  // Foot care falls on odd distances from today: 1, 3, 5 days ago. Today gives 0, and tomorrow
  // gives -1 % 2, which is -1 in JavaScript, so neither gets one. Medicine needs its own check
  // that the day is past, then a chance of 0.9 times the diligence.
  return [
    ...daysAgo > 0 && randomFor(life.id, 'medicine', day).chance(0.9 * life.diligence) ? [medicine()] : [],
    ...daysAgo % 2 === 1 ? [footCare()] : [],
  ]
}
