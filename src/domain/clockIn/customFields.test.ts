/*
 * Takes loosely shaped fields through reading, choosing, typing, checking and saving. Most cases
 * build their state with `fieldsOf` and change it only through `withChoice` and `withOtherText`,
 * which return new fields. Saved answers are then read again, since a record must reopen as it was
 * left.
 */
import type { CheckinFieldState } from './customFields'
import { expect, it } from 'vitest'
import { randomFor } from '~demo/server/data/random'
import { answerOf, fieldsOf, isChosen, OTHER, problemOf, withChoice, withOtherText } from './customFields'

const options = ['好', '差', OTHER]
const fieldOf = (field: object) => fieldsOf({ items: [field] })[0]
const chosenOf = (field: CheckinFieldState) => field.optionsList.filter(option => isChosen(field, option)).map(option => option.optionText)
/**
 * Goes the way of a saved record: the answers become JSON text under `answerList`, which
 * `fieldsOf` reads when there are no `items`.
 */
const reopened = (fields: CheckinFieldState[]) => fieldsOf({ answerList: JSON.stringify(fields.map(answerOf)) })

// Only the listed keys are compared. A textual `type` beats `dataType`, an id of 0 is kept because
// only null and undefined fall through, and a required flag of 'true' is not the boolean true.
it.each([
  [{ type: 'single', dataType: 3, id: 0, fieldId: 9, title: '问' }, { type: 'SINGLE', fieldId: 0, question: '问', titleName: '(单选)', answer: '' }],
  [{ dataType: 8, fieldId: 9, question: '问', answer: ['a', '', null] }, { type: 'IMAGE', fieldId: 9, question: '问', answer: ['a'] }],
  [{ typeId: '2', titleName: '选两项', optionsList: [{ fieldValue: 4, text: '甲', isSelect: 1 }] }, { type: 'MULTI', titleName: '选两项', optionsList: [{ id: 4, optionText: '甲', optionValue: '', isSelect: true }] }],
  [{ type: 4, dataType: 5, fieldName: '问', isRequired: 'true', value: ' 12 ' }, { type: 'TEXT', fieldId: 0, question: '问', isRequired: false, answer: '12' }],
  [{ type: 'slider', answerList: [0, 1] }, { type: 'SLIDER', answer: '0' }],
])('reads %j', (given, field) => {
  expect(fieldOf(given)).toMatchObject(field)
})

it.each([
  ['SINGLE', [OTHER], ['一般']],
  ['MULTI', ['差', OTHER], ['差', '一般']],
])('brings the typed text of a %s field back into its box', (type, chosen, answerList) => {
  // The second tap replaces "差" in a single choice but joins it in a multiple one. On reopening,
  // "一般" matches no option and so goes back into the box.
  const typed = withOtherText(withChoice(withChoice(fieldOf({ type, options }), '差'), OTHER), '一般')
  expect(answerOf(typed)).toEqual({ id: 0, title: '', type, isRequired: false, answerList, options })
  const [field] = reopened([typed])
  expect([chosenOf(field), field.optionsList[2].optionValue]).toEqual([chosen, '一般'])
})

it('keeps the box of a single choice open while its text equals another choice, and its text when it is left', () => {
  const typing = withOtherText(withChoice(fieldOf({ type: 'SINGLE', options }), OTHER), '好')
  expect(chosenOf(typing)).toEqual([OTHER])
  // This text arrives after the tap on "差": the choice stays, yet the box remembers the text for
  // the next tap on it.
  const left = withOtherText(withChoice(typing, '差'), '好多了')
  expect([left.answer, withChoice(left, OTHER).answer]).toEqual(['差', '好多了'])
})

// The optional empty field in front must be passed over. "其他" without a text fails a single choice
// but passes a multiple one, and a picture of one blank counts as none.
it.each([
  ['IMAGE', [' '], '请上传问'],
  ['MULTI', [], '请选择问'],
  ['MULTI', [OTHER], undefined],
  ['SINGLE', [OTHER], '请选择问'],
  ['SINGLE', ['一般'], undefined],
  ['DATE', [], '请选择问'],
  ['TEXT', [' '], '请填写问'],
  ['SLIDER', [], '请填写问'],
])('checks a required %s field that holds %j', (type, answerList, problem) => {
  expect(problemOf(fieldsOf({ items: [{ title: '可不填' }, { type, title: '问', isRequired: true, options, answerList }] }))).toBe(problem)
})

it('survives damaged schemas, and a record that is saved untouched keeps its answers', () => {
  const random = randomFor('damaged schemas')
  // An object whose `toString` is no function makes String() throw, so `textOf` has to give '' for
  // objects.
  const junk: unknown[] = [null, true, 0, 7, -1.5, '', ' ', '[', 'constructor', OTHER, [], {}, { toString: 1 }, [null, {}, 3], ['好', null, '好', ['差']], [{ text: OTHER, optionValue: 5, isSelect: 'x' }]]
  const sound = { id: [1, 2], title: ['问'], type: ['SINGLE', 'multi', 'TEXT', 'DATE', 'IMAGE'], dataType: [1, 2, 8], isRequired: [true], options: [options], answerList: [['好'], ['差', '一般', '还行']], value: ['好'] }
  const damaged = () => Object.fromEntries(Object.entries(sound).filter(() => random.chance(0.8)).map(([key, values]) => [key, random.pick<unknown>(random.chance(0.3) ? junk : values)]))
  let answered = 0

  for (let run = 0; run < 2000; run++) {
    const list = Array.from({ length: 4 }, () => random.chance(0.1) ? random.pick(junk) : damaged())
    const text = JSON.stringify(list)
    // A text cut short is mostly broken JSON, which must read as no fields.
    const fields = fieldsOf({ items: random.pick([list, list, text, text.slice(0, random.between(0, text.length)), random.pick(junk)]) })
      .map(field => field.optionsList.length && random.chance(0.5) ? withOtherText(withChoice(field, random.pick(field.optionsList).optionText), random.pick(['', '好', '一般'])) : field)
    // The results of this call and the next don't matter; they only must not throw.
    problemOf(fields)
    fields.forEach(chosenOf)
    const saved = fields.map(answerOf)
    // Answers are compared, not fields: a text left in an unchosen box isn't saved. The schema is
    // the message, so a failure shows its input.
    expect(reopened(fields).map(answerOf), text).toEqual(saved)
    answered += saved.filter(answer => answer.answerList.length).length
  }
  // Without this floor the loop could pass with hardly an answer in it.
  expect(answered).toBeGreaterThan(2000)
})
