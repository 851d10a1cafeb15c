import type { SignSurveyQuestion, SurveyItem, SurveyOption } from './signSurvey'
import { expect, it } from 'vitest'
import { randomFor } from '~demo/server/data/random'
import { buildSurveyAnswers, chooseOption, exclusiveChoiceOf, questionsIn, surveyItemsOf, surveyProblem, toggleChoice } from './signSurvey'

const options = ['145', '147', '156'].map((fieldValue, index) => ({ id: index + 1, optionText: `选项${fieldValue}`, fieldValue, optionValue: '' }))

const itemOf = (question: Partial<SignSurveyQuestion>, settings?: { presetsDates: boolean }) => surveyItemsOf([{ id: 5, surveysId: 1, question: '问题', optionsList: options, ...question }], settings)[0]
const sentOf = (item: SurveyItem) => buildSurveyAnswers([item])[0].optionsList

it.each([
  ['by its id', { typeId: 1, defValue: '2' }, [2]],
  ['by what it stands for', { dataType: 1, fieldId: 8, defValue: '147' }, [2]],
  ['by what it stands for, in a field that goes by ids', { dataType: 1, fieldId: 7, defValue: '147' }, [2]],
  ['by the id of an option that stands for nothing', { dataType: 1, fieldId: 14, defValue: '9', optionsList: [{ id: 9, optionText: '其他', fieldValue: '' }] }, [9]],
  ['several', { dataType: 2, fieldId: 7, defValue: '147,999,145' }, [2, 1]],
  ['several of a plain question', { typeId: 2, defValue: '156' }, [3]],
  ['none that is missing', { typeId: 1, defValue: '77' }, []],
])('presets options %s, and sends exactly those', (_, question, chosen) => {
  const item = itemOf(question)
  expect(item.chosen).toEqual(chosen)
  expect(sentOf(item).map(({ id }) => id)).toEqual(chosen)
})

it('presets a date only where it is asked to, and without its time', () => {
  const question = { dataType: 4, fieldId: 20, defValue: '1958-02-17 08:30:00' }
  expect([itemOf(question).answer, itemOf(question, { presetsDates: true }).answer]).toEqual(['', '1958-02-17'])
  expect(itemOf({ ...question, dataType: 5, typeId: 20 }).answer).toBe('1958-02-17')
})

it('lets one choice exclude the others, and none lasts', () => {
  const item = itemOf({ typeId: 2, fieldId: 7 })
  const exclusive = exclusiveChoiceOf(item)
  const taps = [1, 2, 3, 1, 1].reduce<number[][]>((answers, tap) => [...answers, toggleChoice(answers.at(-1) ?? [], tap, exclusive as number)], [])
  expect(taps).toEqual([[1], [1, 2], [3], [1], []])
})

it('sends a remark with its option, and forgets it with another choice', () => {
  const withRemark = itemOf({ typeId: 1, fieldId: 0, optionsList: [{ id: 1, optionText: '有', type: 3, optionValue: '青霉素' }, { id: 2, optionText: '无', optionValue: 'no' }] })
  const chosen = chooseOption(withRemark, withRemark.optionsList[0])
  expect(sentOf(chosen)).toEqual([{ id: 1, fieldValue: '', optionText: '青霉素' }])
  const other = chooseOption(chosen, chosen.optionsList[1])
  expect(sentOf(other)).toEqual([{ id: 2, fieldValue: '', optionText: 'no' }])
  expect(sentOf(chooseOption(other, other.optionsList[0]))[0].optionText).toBe('')
})

it('names a text, a date and files by the first option, and sends none without one', () => {
  const files = [{ path: '/a.png' }, { path: '/b.png' }]
  expect(sentOf({ ...itemOf({ dataType: 5, fieldId: 19 }), answer: '170' })).toEqual([{ id: 1, fieldValue: '170', optionText: '170' }])
  expect(sentOf({ ...itemOf({ dataType: 4 }), answer: '2026-06-01' })).toEqual([{ id: 1, fieldValue: null, optionText: '2026-06-01' }])
  expect(sentOf({ ...itemOf({ dataType: 7 }), files })).toEqual([{ id: 1, fieldValue: '/a.png,/b.png', optionText: '/a.png,/b.png' }])
  expect(sentOf({ ...itemOf({ dataType: 8, optionsList: null }), files })).toEqual([])
})

it('names the first required question without an answer', () => {
  const problemOf = (question: Partial<SignSurveyQuestion>, answer = '') => surveyProblem([itemOf({ typeId: 3 }), { ...itemOf({ required: 1, ...question }), answer }, itemOf({ typeId: 1, required: 1 })])
  expect([{ typeId: 1 }, { dataType: 2, fieldId: 7, defValue: '' }, { typeId: 3 }, { dataType: 4 }, { dataType: 7 }, { dataType: 8 }].map(question => problemOf(question)))
    .toEqual(['第2题至少选择一个选项', '第2题至少选择一个选项', '第2题未填写', '第2题未选择日期', '第2题至少上传一张图片', '第2题至少上传一个文件'])
  expect(problemOf({ typeId: 3 }, ' ')).toBe('第3题至少选择一个选项')
  expect([problemOf({ typeId: 19, required: 0 }, '1.70'), problemOf({ typeId: 10 }, '300'), problemOf({ typeId: 5 }, '700')]).toEqual(['第2题请输入正确的厘米数', '第2题请输入正确的厘米数', '第2题请输入正确体重'])
  // A height, a neck, a wrist.
  expect(['170', '38', '15.5'].map(answer => problemOf({ typeId: 19 }, answer))).toEqual(Array.from({ length: 3 }).fill('第3题至少选择一个选项'))
})

it('finds no questions in the answers of a package without a survey', () => {
  expect([[], {}, null, { questions: null }, { questions: [{ id: 1 }] }].map(answer => questionsIn(answer).length)).toEqual([0, 0, 0, 0, 1])
})

it('sends exactly what is ticked, whatever the back end asks and presets', () => {
  const { pick, between, chance } = randomFor('surveys')
  const value = () => pick(['', '1', '2', '7', '156', null, undefined])
  for (let survey = 0; survey < 500; survey++) {
    const questions = Array.from({ length: between(0, 6) }, (_, index) => ({
      id: index,
      surveysId: survey,
      question: '问题',
      required: between(0, 1),
      typeId: pick([undefined, null, 1, 2, 3, 5, 10, 19, 20, 99]),
      dataType: pick([undefined, null, 1, 2, 3, 4, 5, 6, 7, 8, 99]),
      fieldId: pick([undefined, null, 0, 7, 8, 14, 20]),
      defValue: pick([null, undefined, '', '1', '2,7', '156,1,1', '2026-06-01', ',']),
      optionsList: chance(0.2) ? null : Array.from({ length: between(0, 4) }, (_, id) => ({ id: id + 1, optionText: '选项', fieldValue: value(), type: pick([undefined, 3]) })),
    }))
    // The weight plans' survey and that of the other packages differ in both.
    const isWeightPlan = chance(0.5)
    const tap = (item: SurveyItem, option: SurveyOption) => chooseOption(item, option, isWeightPlan ? exclusiveChoiceOf(item) : undefined)
    const items = surveyItemsOf(questions, { presetsDates: isWeightPlan })
      .map(item => item.optionsList.reduce((changed, option) => chance(0.4) ? tap(changed, option) : changed, item))
    surveyProblem(items)
    const choices = items.filter(({ kind }) => kind === 'single' || kind === 'multiple')
    expect(choices.map(item => sentOf(item).map(({ id }) => id))).toEqual(choices.map(item => item.chosen))
    expect(choices.every(({ kind, chosen }) => kind === 'multiple' || chosen.length <= 1)).toBe(true)
  }
})
