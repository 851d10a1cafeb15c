/*
 * Checks how questions and answers, kept as JSON texts in an order, are joined by the question's
 * number and turned back into a list to send.
 */
import { expect, it } from 'vitest'
import { tongueAnswers, tongueQuestions } from './inquiry'

/**
 * Question 2 stands before 1 so that the order read and the order sent can be told apart.
 */
const inquiryQuestion = JSON.stringify([
  { questionIndex: 2, questionContent: '怕冷吗？', answerOptions: '怕冷,都还好' },
  { questionIndex: 1, questionContent: '睡得好吗？', answerOptions: null },
])

it('reads the questions with the last answer to each, and sends all of them in order', () => {
  const questions = tongueQuestions({ inquiryQuestion, inquiryAnswer: '[{"questionIndex":2,"answerCode":"怕冷"},{"questionIndex":2,"answerCode":"都还好"}]' })
  expect(questions).toMatchObject([{ index: 2, options: ['怕冷', '都还好'], answer: '都还好' }, { index: 1, options: [], answer: undefined }])
  // Question 1 is still open, which holds back the answer to question 2 as well.
  expect(tongueAnswers(questions)).toBeUndefined()
  questions[1].answer = '好'
  expect(tongueAnswers(questions)).toEqual([{ questionIndex: 1, answerCode: '好' }, { questionIndex: 2, answerCode: '都还好' }])
})

// Text that doesn't parse and JSON that is no list end like null: in an empty list, without an
// error.
it.each([null, '', 'null', '[', '{}'])('takes %j for no questions', (text) => {
  expect(tongueQuestions({ inquiryQuestion: text, inquiryAnswer: text })).toEqual([])
})
