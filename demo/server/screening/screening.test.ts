import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { answeredForm, answerRecords, blankForm, hiddenAfter, hiddenAtFirst, QuestionType } from '@/domain/screening/questionnaire'
import { signInAs } from '~tests/unit/session'
import { server } from '..'
import { FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { codesOf } from '../membership/codes/codes'
import { CANCER_SCREENING } from '../pay/serviceGoods'
import { questionnaires } from './questionnaires'

const { main } = ApiModel
const list = async () => (await main.getEstimateRecord({})).data!
const orderOf = async (orderNo: string) => (await list()).find(order => order.orderNo === orderNo)!

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  signInAs(FATHER)
})
const wait = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000)

it('leads from a code over signature, answers and sheets to a report, which is a PDF', async () => {
  const [{ code }] = codesOf(personById(FATHER), SERVICE_CODE.SCREENING)
  const { data: { orderNo } } = await main.payForAiCancer({ goodsId: CANCER_SCREENING.id, channelName: 'EXCHANGE_CODE', exchangeCode: code })
  await main.uploadSign({ orderNo, signatureUrl: '/signature.png' })
  const questions = blankForm(questionnaires[0], '男')
  await main.saveAnswerResult({ userId: FATHER, orderNo, directoryId: questions[0].directoryId, answerReqList: answerRecords(questions) })
  const answered = await orderOf(orderNo)
  expect(answered).toMatchObject({ status: 1, esignature: '/signature.png', images: [] })
  expect(answeredForm((await main.getQuestionAnswerDetail({ answerId: answered.questionnaireId! })).data!)).toMatchObject([{ question: '性别：', answer: '男' }])

  await main.uploadChecked({ orderNo, images: '/a.png,/b.png', fileList: [{ imageUrl: '/c.pdf', name: 'c.pdf', fileSize: '1KB' }] })
  const statuses = []
  for (const _ of [0, 1, 2]) {
    statuses.push((await orderOf(orderNo)).status)
    wait(20)
  }
  expect(statuses).toEqual([2, 3, 5])
  const { reportUrl, images } = await orderOf(orderNo)
  expect(images).toHaveLength(3)
  expect(await (await server.request(reportUrl!)).text()).toMatch(/^%PDF/)

  await main.deleteAiCancerImg({ orderNo })
  await main.deleteCancerQuestionAnswer({ orderNo })
  expect(await orderOf(orderNo)).toMatchObject({ status: 5, images: [], questionnaireStatus: 1 })
})

it('keeps the mother\'s orders in each status, and refuses them to anyone else', async () => {
  signInAs(MOTHER)
  wait(3600)
  const orders = await list()
  expect(new Set(orders.map(({ status }) => status))).toEqual(new Set([0, 1, 2, 3, 4, 5]))
  const { orderNo, images, questionnaireId } = orders.find(({ status }) => status === 2)!
  signInAs(UNCLE)
  expect(await list()).toEqual([])
  await expect(main.deleteAiImgIds({ imageId: images![0].id })).rejects.toBeDefined()
  await expect(main.getQuestionAnswerDetail({ answerId: questionnaireId! })).rejects.toBeDefined()
  await expect(main.uploadChecked({ orderNo, images: '/a.png', fileList: [] })).rejects.toBeDefined()
})

it.each(questionnaires.map(questionnaire => [questionnaire.title, questionnaire] as const))('%s shows each hidden question after some answer', (title, questionnaire) => {
  const questions = blankForm(questionnaire, '男')
  expect(new Set(questions.map(({ typeId }) => typeId)).size).toBe(4)
  const hidden = hiddenAtFirst(title, '男')
  expect([...hidden].filter(titleSort => !questions.some(question => question.titleSort === titleSort))).toEqual([])
  const shown = new Set<number>()
  for (const question of questions.filter(({ typeId }) => typeId === QuestionType.Single || typeId === QuestionType.Multiple)) {
    for (const { value } of question.options) {
      const after = hiddenAfter(hidden, question, question.typeId === QuestionType.Multiple ? [value] : value)
      expect([...after].filter(titleSort => !hidden.has(titleSort)), 'no answer hides what was shown at first').toEqual([])
      hidden.forEach(titleSort => !after.has(titleSort) && shown.add(titleSort))
    }
  }
  expect(shown).toEqual(hidden)
})

it('lists bookings in three statuses on two pages', async () => {
  const { records, pages } = (await main.bloodCollectionList({ pageNum: 1, pageSize: 10 })).data
  expect([new Set(records.map(({ status }) => status)).size, pages]).toEqual([3, 2])
})
