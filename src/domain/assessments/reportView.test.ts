/*
 * Builds small questionnaires and checks the report that `assessmentReportOf` makes of them: the
 * person, the remaining facts, the radars, scales and texts, and what is shown or left out when
 * answers are missing.
 */
import type { AssessmentQuestion } from './reports'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { assessmentReportOf } from './reportView'

const optionsList = [{ id: 1, optionText: '低' }, { id: 2, optionText: '较低' }, { id: 3, optionText: '高' }]
/**
 * A fact answered by typed texts alone; called without texts, it has no answers at all.
 */
const fact = (fieldId: number, ...texts: string[]): AssessmentQuestion => ({ questionType: 1, fieldId, question: '问题', answerItems: texts.map(optionText => ({ optionText })) })
const section = (typeId: number, answerItems: AssessmentQuestion['answerItems'], more = {}): AssessmentQuestion => ({ questionType: 2, typeId, question: '平衡', optionsList, answerItems, ...more })

it('places the known facts and lists the others as they were answered', () => {
  const { person, facts } = assessmentReportOf([
    fact(17, '陈建国', '陈建华'),
    fact(20, dayjs().subtract(60, 'year').format('YYYY-MM-DD')),
    { ...fact(30), optionsList, answerItems: [{ optionId: 3 }, { optionId: 1, optionText: '' }, { optionText: '不清楚' }] },
    fact(31),
  ])
  // Of two names the last one wins, and a height that nobody gave stays an empty text.
  expect(person).toMatchObject({ name: '陈建华', age: 60, height: '' })
  // Options 3 and 1 are shown by their own texts because nothing was typed with them. Fact 31 has
  // no answers and gives an empty line.
  expect(facts).toEqual(['问题：高、低、不清楚', ''])
  const ageOn = (birthDate: string) => assessmentReportOf([fact(20, birthDate)]).person.age
  // Someone whose sixtieth birthday is tomorrow is still 59, and a birth date that can't be read
  // gives no age.
  expect([dayjs().subtract(60, 'year').add(1, 'day').format('YYYY-MM-DD'), '不记得'].map(ageOn)).toEqual([59, undefined])
})

it('reads radars and scales by the options that were chosen', () => {
  const { radars: [radar], scales: [scale] } = assessmentReportOf([
    section(7, [{ optionId: 2, optionText: '7' }, { optionId: 1, optionText: '' }, { optionId: 9, optionText: '5' }], { optionScore: '10', passOptionScore: 6 }),
    section(8, [{ optionId: 2, optionText: '一二三四五六七八九十' }]),
  ])
  // Option 9 isn't in the list, so its 5 disappears, while an option without a typed value scores
  // 0.
  expect(radar).toMatchObject({ items: [{ name: '较低', score: 7 }, { name: '低', score: 0 }], fullScore: 10, passScore: 6, hint: '每项满分值10，达到6分以上视为合格' })
  expect(scale.summary).toBe('您的平衡处于较低状态')
  // The ten characters typed for the second step are cut to nine.
  expect(scale.steps.map(({ value, isChosen }) => [value, isChosen])).toEqual([['', false], ['一二三四五六七八九', true], ['', false]])
})

it('says "--" for names that are missing', () => {
  const unnamed = { question: null, optionsList: [{ id: 1, optionText: null }] }
  const { facts, radars: [radar], scales: [scale] } = assessmentReportOf([
    { ...fact(30, '', ''), question: null },
    section(7, [{ optionId: 1, optionText: '7' }], unnamed),
    section(8, [{ optionId: 1, optionText: '7' }], unnamed),
  ])
  // The fact has answers, though empty ones, so its line shows dashes instead of being empty.
  expect([facts, radar.items[0].name, scale.summary]).toEqual([['--：--'], '--', '您的--处于--状态'])
})

it('leaves out a kind of section to which nobody has written anything', () => {
  const unanswered = [section(7, [{ optionId: 1 }]), section(8, [{ optionId: 1, optionText: '' }]), section(3, [{ optionText: '' }])]
  expect(assessmentReportOf(unanswered)).toMatchObject({ radars: [], scales: [], texts: [] })
  // A single written text brings back the whole kind, including the section whose text is empty.
  expect(assessmentReportOf([...unanswered, section(3, [{ optionText: '起夜两次' }])]).texts).toHaveLength(2)
})
