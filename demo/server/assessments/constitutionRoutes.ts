/*
 * Connects the constitution test to its requests: the questions, saving a filled-in paper, and
 * listing, opening and deleting papers. The handlers check access and input, and leave scoring and
 * storage to the constitutions module.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { addTestPaper, constitution, constitutionDetail, constitutionRecord, deleteTestPaper, findTestPaper, testPapersOf } from './constitutions'

/**
 * The paper is found first because only it tells whose it is. Opening and deleting both pass
 * through here, so they share the same check of access.
 */
function paperShown(user: Person, id: unknown) {
  const paper = findTestPaper(id) ?? refuse('该记录不存在')
  personShown(user, paper.userId)
  return paper
}

export const constitutions: Routes = {
  'POST customer/dialectical/list': ({ user, params }) => personShown(user, params.userId) && constitution,

  'POST customer/dialectical/saveTJAnswer': ({ user, params }) => {
    const questions = Array.isArray(params.questions) ? params.questions : refuse('答案格式不正确')
    // Questions are matched by id, so the order of the answers does not matter. Only the presence
    // of an answer is checked.
    if (constitution.questions.some(({ id, required }) => required && !questions.some(answer => answer.id === id)))
      refuse('请回答所有必答题')
    return addTestPaper(personShown(user, params.userId).id, questions).id
  },

  'POST customer/dialectical/answerList': ({ user, params }) => {
    // Papers are paged before they are converted, so scores are worked out only for those on the
    // page.
    const page = pageOf(testPapersOf(personShown(user, params.userId)), params)
    return { ...page, records: page.records.map(constitutionRecord) }
  },

  'GET customer/dialectical/answerDetail': ({ user, params }) => constitutionDetail(paperShown(user, params.id)),

  'GET customer/dialectical/delete': ({ user, params }) => deleteTestPaper(paperShown(user, params.id)),
}
