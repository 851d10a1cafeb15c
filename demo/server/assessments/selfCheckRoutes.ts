/*
 * Serves the self-checks: the list, a result, taking over a visitor's check, deletion and the
 * hosted submission. A check without an owner can be opened by its id alone; as soon as it has
 * one, checkShown demands a signed-in user who may see that person.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import { open, pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { answersIn, personAnswering } from './hostedAnswers'
import { addCheck, checkRecord, checkResult, checksOf, deleteCheck, findCheck, SYMPTOMS } from './selfChecks'

/**
 * The user may be undefined, since the open detail route also calls this.
 */
function checkShown(user: Person | undefined, id: unknown) {
  const check = findCheck(id) ?? refuse('该记录不存在')
  if (check.userId)
    personShown(user ?? refuse('登录状态已过期，请重新登录', 401), check.userId)
  return check
}

export const selfChecks: Routes = {
  'POST customer/selfTest/answerList': ({ user, params }) => {
    const page = pageOf(checksOf(personShown(user, params.userId)), params)
    return { ...page, records: page.records.map(checkRecord) }
  },

  // A visitor may read the result that he has just filled in.
  'GET customer/selfTest/findTestDetail': open(({ user, params }) => checkResult(checkShown(user, params.id))),

  'POST customer/selfTest/relaUser': ({ user, params }) => void (checkShown(user, params.id).userId ??= personShown(user, params.userId).id),

  'GET customer/selfTest/delete': ({ user, params }) => deleteCheck(checkShown(user, params.id)),

  'POST hosted/selfCheck': open(({ params }) => {
    const answers = answersIn(params)
    // Question numbers follow the key order of SYMPTOMS and places the order within each list:
    // [[1, 2], [0], []] gives 胸闷心慌, 视物模糊 and 入睡困难. Missing questions and unknown places add
    // nothing.
    const symptoms = Object.values(SYMPTOMS).flatMap((all, question) => all.filter((_, place) => answers[question]?.includes(place)))
    const person = personAnswering(params)
    // Without a person the check is stored ownerless and can be taken over later.
    return { id: addCheck(person?.id ?? null, params.sex === '2' ? '2' : '1', symptoms).id }
  }),
}
