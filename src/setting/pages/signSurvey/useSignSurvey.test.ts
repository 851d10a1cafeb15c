/*
 * Signs service packages on a mounted page against the demo server and counts signings, requests
 * and navigations. `open` signs in, mounts the page for one package and price type, and attaches
 * the dialog so that the tests work with the rest of the state. Covered are missing input, a
 * cancelled and a completed payment, a free package, and a survey that doesn't load.
 */
import { expect, it, vi } from 'vitest'
import { WALLET_CHOICE } from '~demo/phone/payment'
import { FATHER, personById } from '~demo/server/data/people'
import { signedBy } from '~demo/server/services/signedServices'
import { surveyAnswers } from '~demo/server/services/surveys'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSignSurvey } from './useSignSurvey'

const [BLOOD_PRESSURE, HOME_SAFETY] = [1, 3]

function open(serviceId: number, pricetype: number) {
  signInAs(FATHER)
  const { state } = mountPage(() => {
    const { dialog, ...signing } = useSignSurvey()
    attachDialog(dialog)
    return signing
  }, { serviceId: String(serviceId), pricetype: String(pricetype) })
  const signings = () => signedBy(personById(FATHER)).filter(({ packageId }) => packageId === serviceId).length
  // Counted before anything is submitted, as the person may have signed this package earlier; the
  // tests compare against it.
  return { ...state, signings, before: signings() }
}

const isLoaded = ({ status }: ReturnType<typeof open>) => vi.waitUntil(() => status.value === 'loaded')
const sentTo = (path: string) => host.requests.filter(({ url }) => url.includes(path)).length

it('names what is missing, keeps the answers through an unpaid wallet, and signs once', async () => {
  const page = open(BLOOD_PRESSURE, 2)
  await isLoaded(page)
  const { form, items, submit, signings, before } = page
  form.value.phone = ''
  await submit()
  form.value.phone = '13800000001'
  await submit()
  // Each submit names just the first thing that is missing: the phone, then the first question.
  expect(toastTexts()).toEqual(['请输入手机号', '第1题至少选择一个选项'])

  // Gives unanswered single choices their first option and every other item a picture.
  items.value = items.value.map(item => item.kind === 'single' && !item.chosen.length ? { ...item, chosen: [item.optionsList[0].id] } : { ...item, files: [{ path: '/medicine.png' }] })
  host.actionSheetChoice = WALLET_CHOICE.cancel
  await submit()
  // Cancelling the payment signs nothing, stays on the page and keeps the choice.
  expect([signings(), host.navigations, items.value[0].chosen]).toEqual([before, [], [items.value[0].optionsList[0].id]])

  host.actionSheetChoice = WALLET_CHOICE.pay
  // Two submits at once may lead to one signing only.
  await Promise.all([submit(), submit()])
  expect([signings(), surveyAnswers.length, toastTexts().at(-1)]).toEqual([before + 1, 2, '支付成功'])
  expect(host.navigations).toEqual([`redirectTo /setting/pages/signSeriveSuccess/signSeriveSuccessPage?haveProgramme=true&status=1&id=1&userId=${FATHER}`])
})

it('ends a free package that a butler has to see first in review', async () => {
  const page = open(HOME_SAFETY, 1)
  await isLoaded(page)
  page.items.value = page.items.value.map(item => ({ ...item, chosen: item.optionsList.slice(0, 1).map(({ id }) => id) }))
  await page.submit()
  expect(host.navigations).toEqual([expect.stringContaining('haveProgramme=false&status=0')])
  // No payment sheet comes up for a free package.
  expect(host.actionSheets).toEqual([])
})

it('never orders past a survey that failed to load', async () => {
  host.intercept = ({ url }) => url.includes('getSignSurveys') ? envelope({ code: 500, msg: '服务繁忙' }) : undefined
  const page = open(BLOOD_PRESSURE, 2)
  await vi.waitUntil(() => page.status.value === 'failed')
  await page.submit()
  host.intercept = undefined
  await page.submit()
  // Three loads: one on opening and one for each submit, which loads the survey again instead of
  // ordering. The last one succeeds and brings the 14 items, but even then nothing is saved or
  // ordered in the same step.
  expect([page.items.value.length, sentTo('getSignSurveys'), sentTo('saveAnswer'), sentTo('createOrder')]).toEqual([14, 3, 0, 0])
})
