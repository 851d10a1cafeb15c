import type { CancerQuestion, QuestionOption } from './questionnaire'
import { describe, expect, it } from 'vitest'
import { screeningLabel, screeningPage, splitSheets } from './order'
import { answeredForm, answerProblem, answerRecords, blankForm, hiddenAfter, hiddenAtFirst, questionnaireName, QuestionType } from './questionnaire'

const signed = { esignature: '/signature.png', questionnaireId: 3 }

it.each([
  [{ status: 1 }, 'agreeLitter'],
  [{ status: 1, ...signed, questionnaireId: '' }, 'agreeLitter'],
  [{ status: 1, ...signed, images: [] }, 'cancerUploadCheck'],
  [{ status: 1, ...signed, images: [{ id: 1 }] }, undefined],
  [{ status: 0 }, 'aiCancerReport'],
  [{ status: 5 }, 'aiCancerReport'],
  [{}, 'aiCancerReport'],
])('an order with %o goes on at %s', (state, page) => {
  expect(screeningPage({ orderNo: 'C1', ...state })?.path.split('/').pop()).toBe(page)
})

it('words an unknown status as being read', () => {
  expect([9, null].map(status => screeningLabel({ orderNo: 'C1', status }).text)).toEqual(['识别中', '识别中'])
})

it('promises a report only while someone works on it', () => {
  expect([0, 1, 2, 3, 4, 5].filter(status => screeningLabel({ orderNo: 'C1', status }).isUnderReview)).toEqual([2, 3, 4])
})

it('tells PDF files from pictures whatever the letter case', () => {
  const { pictures, pdfs } = splitSheets([{ imageUrl: '/a.PDF' }, { imageUrl: '/b.pdf' }, { imageUrl: '/pdf.jpg' }, { imageUrl: null }])
  expect([pictures, pdfs].map(sheets => sheets.map(({ imageUrl }) => imageUrl))).toEqual([['/pdf.jpg'], ['/a.PDF', '/b.pdf']])
})

function question(id: number, typeId: number, options: Partial<QuestionOption>[], more: Partial<CancerQuestion> = {}): CancerQuestion {
  return { id, typeId, question: `问题${id}`, topicSort: id, titleSort: id, directoryId: 1, descAnswer: JSON.stringify(options), ...more }
}

const smoking = question(9, QuestionType.Single, [
  { label: '是', value: 'A', logic: { from: 'A', type: '1', value: '10,11' } },
  { label: '否', value: 'B', logic: { from: 'B', type: '0', value: '12' } },
  { label: '不清楚', value: 'C' },
])
const illnesses = question(13, QuestionType.Multiple, [{ label: '肝病', value: 'A', logic: { from: 'A', type: '1', value: '14' } }, { label: '胃病', value: 'B' }])
const form = (...questionList: CancerQuestion[]) => blankForm({ title: '问卷(简版)', questionList }, '女')
const hidden = (...titleSorts: number[]) => new Set(titleSorts)

describe('the questions shown', () => {
  it.each([['问卷(简版)', '男', false], ['问卷(简版)', '女', true], ['问卷(完整版)', '男', true], ['问卷', '女', true]] as const)('%s for a %s hides question 27: %s', (title, sex, isHidden) => {
    expect(hiddenAtFirst(title, sex).has(27)).toBe(isHidden)
  })

  it.each([['A', [12]], ['B', [10, 11, 12]], ['C', [10, 11, 12]]])('after the single choice %s', (value, left) => {
    const [asked] = form(smoking)
    expect([...hiddenAfter(hidden(10, 11), asked, value)].sort()).toEqual(left)
  })

  it.each([[['B', 'A'], []], [['B'], [14]], [[], [14]]])('after ticking %j', (ticked, left) => {
    const [asked] = form(illnesses)
    expect([...hiddenAfter(hidden(14), asked, ticked)]).toEqual(left)
  })
})

it('asks for what is shown and not answered, and sends what was chosen and typed', () => {
  const questions = form(
    question(1, QuestionType.Text, [{ label: '性别：' }], { question: '性别：' }),
    question(2, QuestionType.Text, [{ label: '年' }, { label: '支' }]),
    question(3, QuestionType.Switch, []),
    { ...smoking, id: 4 },
    { ...illnesses, id: 5 },
    { ...illnesses, id: 6, titleSort: 16 },
    question(7, QuestionType.Text, []),
  )
  const [, typed, flipped, single, multiple, unticked] = questions
  expect(questions[0]).toMatchObject({ answer: '女', isReadOnly: true, options: [{ value: '女' }] })
  const problem = (...hiddenOnes: number[]) => answerProblem(questions, hidden(...hiddenOnes))?.text
  expect(problem()).toBe('2.问题2必填')

  typed.options[0].value = '20,半年'
  typed.answer = '20,半年'
  expect(problem(9, 13, 16)).toBe('3.问题3必填')
  flipped.answer = false
  single.answer = 'B'
  multiple.answer = ['B', 'A']
  unticked.answer = []
  expect(problem()).toBeUndefined()
  expect(answerRecords(questions)).toEqual([
    { questionId: 1, option: '女' },
    { questionId: 2, option: '20，半年,' },
    { questionId: 4, option: 'B' },
    { questionId: 5, option: 'B,A' },
  ])
})

it.each([
  [['身高', 'cm', '1.58'], ['体重', 'kg', '58'], '请输入正确身高'],
  [['身高', 'cm', '158'], ['体重：', '公斤', '580'], '请输入正确体重'],
  [['身高', 'cm', '158'], ['体重', 'kg', ' '], '3.身高和体重必填'],
  [['身高', 'cm', '158'], ['体重减轻了', 'kg', '2'], undefined],
  [['身高', '米', '1.58'], ['体重', 'kg', '58'], undefined],
])('holds the fields %j and %j to the bounds of every profile: %s', (height, weight, told) => {
  const questions = form(question(3, QuestionType.Text, [height, weight].map(([label, end]) => ({ label, end })), { question: '身高和体重' }))
  questions[0].options.forEach((option, index) => option.value = [height, weight][index][2])
  expect(answerProblem(questions, hidden())?.text).toBe(told)
})

it('takes the comma in a height or weight for its point', () => {
  const questions = form(question(3, QuestionType.Text, [{ label: '身高', end: 'cm' }, { label: '体重', end: 'kg' }]))
  questions[0].options.forEach((option, index) => option.value = ['１５８', '58,5'][index])
  questions[0].answer = '15858,5'
  expect([answerProblem(questions, hidden()), answerRecords(questions)]).toEqual([undefined, [{ questionId: 3, option: '158,58.5' }]])
})

it('shows each stored answer again, whatever is hidden at first', () => {
  const shown = answeredForm({
    questionList: [question(10, QuestionType.Text, [{ label: '年' }, { label: '支' }]), smoking, illnesses, question(15, QuestionType.Text, [])],
    answerDetailList: [{ questionId: 10, optiont: '20，半年,3' }, { questionId: 9, optiont: 'C' }, { questionId: 13, optiont: 'A,B' }],
  })
  expect(shown.map(({ id, answer }) => [id, answer])).toEqual([[10, '20，半年,3'], [9, 'C'], [13, ['A', 'B']]])
  expect(shown[0].options.map(({ value }) => value)).toEqual(['20，半年', '3'])
})

it.each([['防癌问卷(简版)', '防癌问卷(简版)'], ['防癌问卷((完整版))', '防癌问卷(完整版)'], ['防癌问卷', '防癌问卷']])('names %s as %s', (title, name) => {
  expect(questionnaireName(title)).toBe(name)
})
