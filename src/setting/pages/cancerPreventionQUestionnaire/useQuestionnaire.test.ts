import { expect, it, vi } from 'vitest'
import { MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useQuestionnaire } from './useQuestionnaire'

async function open() {
  signInAs(MOTHER)
  const { state } = mountPage(useQuestionnaire, { orderNo: 'KVCANCER100225' })
  const showModal = vi.fn(async () => true)
  state.dialog.value = { showModal }
  await vi.waitUntil(() => state.titles.value.length)
  return { ...state, showModal }
}
type Form = Awaited<ReturnType<typeof open>>

/** Until nothing is missing, since answers bring further questions. */
function answerAll({ shown, answer, type }: Form) {
  for (let open = shown.value; open.length; open = shown.value.filter(question => question.answer === '')) {
    for (const { id, typeId, options } of open) {
      if (typeId === 4)
        options.forEach(({ label }, field) => type(id, field, { 身高: '158', 体重: '58' }[label] ?? '1,5'))
      else
        answer(id, typeId === 1 ? false : typeId === 2 ? options[0].value : [options[0].value])
    }
  }
}

it('names the first question left open, keeps the answers through a failure, and saves them once', async () => {
  const form = await open()
  await form.submit()
  expect(toastTexts()).toEqual([expect.stringMatching(/^2\..+必填$/)])

  answerAll(form)
  host.intercept = ({ url }) => url.endsWith('saveAnswerResult') ? envelope({ code: 500, msg: '网络异常' }) : undefined
  await form.submit().catch(() => {})
  host.intercept = undefined
  await Promise.all([form.submit(), form.submit()])

  const saved = host.requests.filter(({ url }) => url.endsWith('saveAnswerResult'))
  expect(saved).toHaveLength(2)
  expect(saved[1].data.answerReqList).toContainEqual(expect.objectContaining({ option: '1，5' }))
  expect(host.navigations).toEqual(['redirectTo /setting/pages/cancerUploadCheck/cancerUploadCheck?orderNo=KVCANCER100225'])
})

it('begins with the user\'s own sex, and asks before another one clears the answers', async () => {
  const { shown, type, chooseSex, sex, showModal } = await open()
  const answers = () => [sex.value, ...shown.value.slice(0, 2).map(({ answer }) => answer)]
  await chooseSex('男')
  await chooseSex('女')
  expect([answers(), showModal.mock.calls]).toEqual([['女', '女', ''], []])

  type(shown.value[1].id, 0, '66')
  showModal.mockResolvedValueOnce(false)
  await chooseSex('男')
  expect(answers()).toEqual(['女', '女', '66'])
  await chooseSex('男')
  expect(answers()).toEqual(['男', '男', ''])
})
