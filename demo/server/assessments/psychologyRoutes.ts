/*
 * Lists, deletes and takes in psychological tests. Listing and deletion act for the signed-in user
 * and pass through personShown, while the hosted submission is open and finds its person from the
 * submitted fields.
 */
import type { Routes } from '../endpoint'
import { open, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { answersIn, personAnswering } from './hostedAnswers'
import { addPsychTest, deletePsychTest, findPsychTest, HOW_OFTEN, psychRecord, psychTestsOf, statementsOf } from './psychology'

export const psychology: Routes = {
  'POST customer/testRecords/getList': ({ user, params }) => psychTestsOf(personShown(user, params.userId), Number(params.type)).map(psychRecord),

  'DELETE customer/testRecords/deleteByRandomId': ({ user, params }) => {
    // The test has to be found first, since only the stored record tells whose it is.
    const test = findPsychTest(params.randomId) ?? refuse('该记录不存在')
    personShown(user, test.userId)
    deletePsychTest(test)
  },

  'POST hosted/psychology': open(({ params }) => {
    const person = personAnswering(params) ?? refuse('请先登录')
    const [type, sex] = [Number(params.type), Number(params.sex)]
    const answers = answersIn(params).map(([place]) => place)
    // One place is taken from each answer, so an empty answer gives undefined and is refused like
    // an unknown place. If statementsOf finds nothing, the undefined length matches no number of
    // answers.
    if (answers.length !== statementsOf(type, sex)?.length || answers.some(place => !HOW_OFTEN[place]))
      refuse('请回答所有问题')
    return { randomId: addPsychTest({ userId: person.id, type, sex, answers }).randomId }
  }),
}
