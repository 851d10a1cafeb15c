/*
 * Runs small blocks through `dimensionCard` and compares the titles, rows, figures and notes that
 * come out. As a block reads differently on each page, the tables of figures and advice ask for
 * the scheme, the programme and the tasks in this order, and their expected columns follow it.
 */
import type { ProgrammeDimension } from './programme'
import { expect, it } from 'vitest'
import { dimensionCard, shortUserName } from './dimensionCard'
import { DimensionType } from './programme'

const { Diet, Exercise, Sleep, Nutrients, Custom, Risk } = DimensionType
/**
 * `more` is spread last and can replace the defaults. Without that, each block carries the advice
 * 少盐, which the table of advice relies on.
 */
const block = (dimensionType: DimensionType, more: Partial<ProgrammeDimension> = {}): ProgrammeDimension => ({ dimensionType, title: '标题', precautions: '少盐', ...more })

// Empty parts must leave no trace: a meal without a time has no slash, and an exercise without a
// start and an end has no lone 周. A field that the item lacks makes no row.
it.each([
  [Diet, { mealType: '早餐', mealTime: '07:30', foodContent: '燕麦粥' }, '早餐/07:30', ['饮食内容：燕麦粥']],
  [Diet, { mealType: '加餐', mealTime: '' }, '加餐', []],
  [Exercise, { start: 1, end: 4, duration: '每周五次', sportTarget: '微微出汗' }, '1-4周', ['频率：每周五次', '目标：微微出汗']],
  [Exercise, { start: null, end: '', duration: '每周五次' }, '', ['频率：每周五次']],
  [Sleep, { start: '22:30', end: '06:00', measure: '睡前泡脚' }, '22:30-06:00', ['干预措施：睡前泡脚']],
  [Nutrients, { supplements: '钙片', usages: '每日一片', mechanism: '' }, '钙片', ['剂量与用法：每日一片']],
])('titles an item of block %i', (type, item, title, rows) => {
  const [group] = dimensionCard(block(type, { dimensionItems: [item] }), 'programme')!.groups
  expect([group.childTitle, group.childItem.map(row => row.childName + row.childValue)]).toEqual([title, rows])
})

it('lists no items on the scheme', () => {
  expect(dimensionCard(block(Nutrients, { dimensionItems: [{ supplements: '钙片', usages: '每日一片' }] }), 'scheme')!.groups).toEqual([])
})

// With 0 and 300 the scheme drops the 0, while the programme keeps it. The tasks show both as soon
// as one isn't 0, and neither when both are. A null is left out everywhere.
it.each([
  [0, 300, ['300Kcal'], ['0Kcal', '300Kcal'], ['0Kcal', '300Kcal']],
  [0, 0, [], ['0Kcal', '0Kcal'], []],
  [1800, null, ['1800Kcal'], ['1800Kcal'], ['1800Kcal']],
])('shows an intake of %s and a gap of %s', (caloricIntake, heatGap, ...shown) => {
  const diet = block(Diet, { caloricIntake, heatGap })
  expect((['scheme', 'programme', 'tasks'] as const).map(page => dimensionCard(diet, page)!.figures.map(({ value }) => value))).toEqual(shown)
})

// On the tasks, the advice of a diet moves from the notes into the tip, so its third column is
// empty. Custom and risk blocks get no tip and keep theirs as a note.
it.each([
  [Diet, ['饮食注意事项：少盐'], ['饮食注意事项：少盐'], [], '饮食建议'],
  [Custom, [], ['少盐'], ['少盐'], undefined],
  [Risk, ['注意事项：少盐'], ['异常指标：血脂', '健康建议：复查'], ['少盐'], undefined],
])('puts the advice of block %i where each page wants it', (type, ...[scheme, programme, tasks, tip]) => {
  // All three kinds get the two risk fields, which shows that only a risk block on the programme
  // reads them.
  const risk = block(type, { anomalyIndex: '血脂', healthAdvice: '复查' })
  const notes = (['scheme', 'programme', 'tasks'] as const).map(page => dimensionCard(risk, page)!.notes.map(note => note.childName + note.childValue))
  expect([...notes, dimensionCard(risk, 'tasks')!.tip?.title]).toEqual([scheme, programme, tasks, tip])
})

it('makes no task of an unknown kind of block, and shortens long names', () => {
  expect(dimensionCard(block(7 as DimensionType), 'tasks')).toBeUndefined()
  // The icon stays empty instead of becoming an address without a picture's name, and the advice
  // is kept without a caption.
  expect(dimensionCard(block(7 as DimensionType), 'programme')).toMatchObject({ icon: '', notes: [{ childName: '', childValue: '少盐' }] })
  expect(['阿'.repeat(10), '阿'.repeat(11)].map(shortUserName)).toEqual(['阿'.repeat(10), `${'阿'.repeat(10)}...`])
})
