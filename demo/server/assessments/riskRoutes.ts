/*
 * Hands out the risk questions, takes in the answers and returns the graded results. A submission
 * is checked against the questions that the app asks before it is stored, and scores are worked
 * out only when a result is read.
 */
import type { Routes } from '../endpoint'
import type { RiskAnswerItem } from '@/domain/assessments/risks'
import { DAUGHTER } from '../data/cast'
import { refuse } from '../endpoint'
import { acceptedLinksOf, otherEnd, personShown } from '../family/family'
import { addRiskTest, riskAnalysis, riskQuestions, riskSummary, riskTestsOf } from './risks'

export const risks: Routes = {
  'GET customer/question/days': ({ user }) => user.id === DAUGHTER ? refuse('您30天内已经评估过，请过些天再来') : null,

  'GET customer/question/list': () => ({ questions: riskQuestions }),

  'POST customer/question/save': ({ user, body }) => {
    const answers: RiskAnswerItem[] = Array.isArray(body) ? body : refuse('答案格式不正确')
    // A titleSort of 0 is falsy, so the clinic question is not demanded.
    const asked = riskQuestions.filter(({ titleSort }) => titleSort)
    if (!asked.every(({ questionId }) => answers.some(answer => answer.questionId === questionId && answer.optiont)))
      refuse('请完成所有调查选项')
    // Answers to other questions are dropped, because riskAnalysis looks up each stored questionId
    // without checking that it exists.
    addRiskTest(user, answers.filter(({ questionId }) => asked.some(question => question.questionId === questionId)))
  },

  'POST customer/question/reportList': ({ user, params }) => riskTestsOf(personShown(user, params.id)).map(riskSummary),

  // It names no person: the moment tells whose assessment is meant.
  'POST customer/question/report': ({ user, params }) => {
    // The user's own tests come first, so they win when two relatives have a test of the same
    // moment.
    const family = [user, ...acceptedLinksOf(user).map(link => otherEnd(link, user))]
    const test = family.flatMap(riskTestsOf).find(({ createTime }) => createTime === params.date) ?? refuse('该评估不存在')
    return riskAnalysis(test, Number(params.type)) ?? refuse('该评估不存在')
  },
}
