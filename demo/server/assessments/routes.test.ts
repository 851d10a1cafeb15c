/*
 * Runs the assessment routes from end to end: the app's API models send the requests of a
 * signed-in person, and a helper posts the hosted questionnaires. Most expected numbers rest on
 * the stored sample data plus what a test adds, so changing the samples can break them. signInAs
 * switches the person in the middle of a test to show who may see or change a record.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { ConstitutionQuestionType } from '@/domain/assessments/constitution'
import { hostedTests } from '@/features/assessments/hostedTests'
import { signInAs } from '~tests/unit/session'
import { server } from '..'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../data/people'
import { OWNERLESS_CHECK } from './selfChecks'

const { main, programNet, setting } = ApiModel
const firstPage = { pageNum: 1, pageSize: 10 }

/** Answers a hosted questionnaire as its page does: with the fields of its address, and no session. */
async function answer(path: string, address: string, answers: number[][]) {
  // The address fields are spread into the body next to the answers, so the server learns the
  // person from there. Each inner array holds the chosen places of one question, counted from 0.
  const body = JSON.stringify({ ...Object.fromEntries(new URL(address).searchParams), answers })
  return (await server.request(`/mobile/hosted/${path}`, { method: 'POST', body })).json()
}

const textOf = async (address: string) => (await server.request(address)).text()

it('compares a self-check with the one before it', async () => {
  signInAs(FATHER)
  const address = hostedTests.selfCheck({ sex: '1', userId: FATHER, sharePhone: '' })
  expect(await textOf(address)).toContain('不是诊断')
  // Two checks are needed, because the result compares with the previous one. This one reports
  // headache and chest tightness; the next drops the headache, keeps the tightness and adds
  // blurred vision and trouble falling asleep.
  await answer('selfCheck', address, [[0, 1], [], []])
  const { data: { id } } = await answer('selfCheck', address, [[1, 2], [0], []])
  const { data } = await setting.getHealthSelfDetail({ id })
  const named = (...names: string[]) => names.map(name => ({ name }))
  expect(data!.typeList[0]).toEqual({ name: '症状', count: 2, addList: named('视物模糊'), hasList: named('胸闷心慌'), delList: named('头晕头痛') })
  // Of the four signs for this direction, only chest tightness was chosen in the second check.
  expect(data!.symptomList[0]).toEqual({ name: '养护心脑', count: 1, allCount: 4, optionList: ['胸闷心慌'] })
  const { total, records: [newest] } = (await setting.getHealthSelfRecord({ userId: FATHER, ...firstPage })).data
  // The father starts with 13 stored checks and has just added two. The newest has two symptoms
  // from the first question and one from the second.
  expect([total, newest.id, newest.symptomCount]).toEqual([15, id, 3])
})

it('shows a visitor’s self-check to visitors, until someone takes it as his own', async () => {
  expect((await setting.getHealthSelfDetail({ id: String(OWNERLESS_CHECK) })).data!.userInfo.userId).toBeNull()
  signInAs(FATHER)
  await setting.bindHealthSelfResult({ id: String(OWNERLESS_CHECK), userId: FATHER })
  // The check is an hour old and the father's stored ones at least 20 days, so it comes first.
  // This holds only while the checks added by the test above are gone, since those would be newer.
  expect((await setting.getHealthSelfRecord({ userId: FATHER, ...firstPage })).data.records[0].id).toBe(OWNERLESS_CHECK)
  signInAs(UNCLE)
  // Once the check has an owner, it is open only to those who may see that person.
  await expect(setting.getHealthSelfDetail({ id: String(OWNERLESS_CHECK) })).rejects.toBeDefined()
})

it('keeps a survey and a psychological test with results that follow the answers', async () => {
  signInAs(FATHER)
  const survey = hostedTests.survey({ surveyId: 1, userId: FATHER, invitePhone: '' })
  const { data: { testPaper } } = await answer('survey', survey, [[0], [0], [1], [2]])
  expect((await setting.getHealthSelfTestRecord({ userId: FATHER, surveysId: 1, ...firstPage })).data.records[0]).toMatchObject({ id: testPaper, score: 63 })
  expect(await textOf(hostedTests.surveyResult({ testPaper, surveyId: 1, surveyType: 1, userId: FATHER }))).toContain('63分')
  expect((await textOf(`/mobile/surveyResults/${testPaper}.pdf`)).slice(0, 4)).toBe('%PDF')
  // The survey wants four answers and gets two empty or single ones, so it is refused with code
  // 500.
  expect((await answer('survey', survey, [[0], []])).code).toBe(500)

  const psych = hostedTests.psychTest({ type: 5, sex: 1, userId: FATHER })
  const { data: { randomId } } = await answer('psychology', psych, [[3], [3], [3], [3], [0]])
  const [newest] = (await setting.getPsychologicalRecord({ userId: FATHER, type: 5 })).data!
  expect(newest).toMatchObject({ randomId, score: 80, level: '困扰明显' })
  expect(await textOf(hostedTests.psychResult({ type: 5, sex: 1, userId: FATHER, randomId }))).toContain('80分')
  signInAs(UNCLE)
  // The test belongs to the father, and the uncle is refused before anything is deleted.
  await expect(setting.deletePsychologicalRecord({ randomId })).rejects.toBeDefined()
})

it('grades the risks by the answers, for the family only', async () => {
  signInAs(DAUGHTER)
  // The days route turns the daughter away, so the mother fills in the questionnaire.
  await expect(setting.getQuestionTime()).rejects.toBeDefined()
  signInAs(MOTHER)
  // Leaves out the clinic question, whose titleSort is 0.
  const questions = (await setting.getQuestionList()).data!.questions.filter(({ titleSort }) => titleSort)
  // The height and weight question has no options, so choose returns undefined and the body text
  // is sent instead.
  const submit = (choose: (options: { value: string }[]) => { value: string }, body: string) => setting.submitQuestion(questions.map(({ questionId, templateId, descAnswer }) => ({ questionId, templateId, optiont: choose(JSON.parse(descAnswer))?.value ?? body })))
  await submit(options => options[0], '158,52')
  // The first option of each question weighs 0, and 158 cm with 52 kg is a BMI of 20.8, below the
  // 22 where weight starts to count. The score is therefore exactly 0.
  expect((await setting.getRiskAnswerList({ id: MOTHER })).data![0]).toMatchObject({ hscore: 0, hrisk: '零风险' })
  await expect(setting.submitQuestion([])).rejects.toBeDefined()
  signInAs(FATHER)
  // The list is newest first, so this is the test just submitted; its time is what the detail
  // request needs.
  const [{ createTime }] = (await setting.getRiskAnswerList({ id: MOTHER })).data!
  // The first two questions speak for all four diseases, so height and weight stands second
  // whichever type is asked for.
  expect((await setting.getQuestionDetail({ type: 1, date: createTime })).data!.item[1]).toMatchObject({ type_id: 4, optiont: '158,52' })
  signInAs(UNCLE)
  await expect(setting.getQuestionDetail({ type: 1, date: createTime })).rejects.toBeDefined()
})

it('finds the constitution that the scores speak for', async () => {
  signInAs(FATHER)
  const { id: dialecticalId, questions } = (await programNet.dialecticalList({ userId: FATHER })).data!
  expect(new Set(questions!.map(({ typeId }) => typeId)).size).toBe(3)
  const { data: testPaper } = await programNet.saveTJAnswer({
    dialecticalId,
    userId: FATHER,
    questions: questions!.filter(({ typeId }) => typeId === ConstitutionQuestionType.single).map(({ id, conclusionId, optionsList }) => {
      // Takes the fifth option for the questions of conclusion 3 and the first for the others, so
      // that one constitution stands out.
      const { id: option, optionScore } = optionsList[conclusionId === 3 ? 4 : 0]
      return { id, conclusionId, optionsList: [{ id: option, optionScore: optionScore! }] }
    }),
  })
  expect((await programNet.dialecticalAnswerDetail({ id: String(testPaper) })).data).toMatchObject({ conclusion: '阳虚质', score: 100 })
  expect(await textOf(hostedTests.constitutionResult({ userId: FATHER, testPaper }))).toContain('您偏向阳虚质')
})

it('counts what the watch has measured for the warning, and nothing without one', async () => {
  signInAs(DAUGHTER)
  // Both requests go out while the daughter is signed in, so she also reads her father's data.
  const [father, daughter] = await Promise.all([FATHER, DAUGHTER].map(async id => (await main.getDiseaseWarningData({ id })).data!))
  expect(father.hr).toBeGreaterThan(father.dbp)
  expect(father.disease!.every(({ riskData }) => riskData > 0 && riskData < 1)).toBe(true)
  // Without measurements the rate is 0 and the list of diseases is empty, not missing.
  expect(daughter).toMatchObject({ hr: 0, disease: [] })
})

it('keeps a confirmed report confirmed', async () => {
  signInAs(FATHER)
  const list = async () => (await setting.getAssessmentReportList({ userId: FATHER, userType: 1, ...firstPage })).data
  const { records: [{ id, status }], pages } = await list()
  // The first stored report has status 1, and 13 reports at ten a page make two pages.
  expect([status, pages]).toEqual([1, 2])
  await programNet.getAssessmentReportUpdateStatus({ id, status: 2 })
  // The second call sends the status that the report already has, which must leave it as it is.
  await setting.getAssessmentReportUpdateStatus({ id, status: 2 })
  expect((await list()).records[0]).toMatchObject({ id, status: 2 })
})
