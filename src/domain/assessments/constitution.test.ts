/*
 * Runs the questionnaire's check and its conversion for sending over the same four questions: a
 * required single choice, an optional one, a required multiple choice and a required text.
 */
import type { ConstitutionQuestion } from './constitution'
import { expect, it } from 'vitest'
import { constitutionAnswers, constitutionProblem } from './constitution'

const optionsList = [{ id: 1, optionText: '没有', optionScore: 0 }, { id: 2, optionText: '总是', optionScore: 4 }]
const question = (id: number, typeId: number, required: number): ConstitutionQuestion => ({ id, typeId, required, conclusionId: 9, question: '', optionsList })
const questions = [question(1, 1, 1), question(2, 1, 0), question(3, 2, 1), question(4, 3, 1)]

it('names the first required question without an answer', () => {
  const nothing = { chosen: [], text: ' ' }
  const form = { 1: { chosen: [1], text: '' }, 2: nothing, 3: nothing, 4: nothing }
  // The optional second question is passed over but still counted, so the message says 3. The
  // blank in `nothing` doesn't count as a text either.
  expect(constitutionProblem(questions, form)).toBe('第3题至少选择一个选项')
  expect(constitutionProblem(questions, { ...form, 3: { chosen: [2], text: '' } })).toBe('第4题未填写')
})

it('sends each kind of answer in its form, and leaves out what was not answered', () => {
  const form = { 1: { chosen: [2], text: '' }, 2: { chosen: [], text: '' }, 3: { chosen: [2, 1], text: '' }, 4: { chosen: [], text: '怕冷' } }
  // Chosen options keep the order in which they were picked, and a text goes out under the id and
  // score of its question's first option.
  expect(constitutionAnswers(questions, form)).toEqual([
    { id: 1, conclusionId: 9, optionsList: [{ id: 2, optionScore: 4 }] },
    { id: 3, conclusionId: 9, optionsList: [{ id: 2, optionScore: 4 }, { id: 1, optionScore: 0 }] },
    { id: 4, conclusionId: 9, optionsList: [{ id: 1, optionScore: 0, optionText: '怕冷' }] },
  ])
})
