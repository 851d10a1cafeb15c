/*
 * Walks through reading and signing two documents, once on the way to the applicant's pictures and
 * once with a registration that is sent at the end. `open` mounts the page with both texts, and
 * its `sign` does a full round for the document on the screen. Requests, titles and navigation are
 * then read from the host.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { DAUGHTER } from '~demo/server/data/people'
import { child } from '~demo/server/membership/rights/idCards'
import { applications, volunteerAgreements } from '~demo/server/membership/rights/volunteers'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useDocumentSigning } from './useDocumentSigning'

beforeEach(() => {
  signInAs(DAUGHTER)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

function open(query: Record<string, string>) {
  const { state, show } = mountPage(useDocumentSigning, { data: JSON.stringify(volunteerAgreements), ...query })

  // Takes the place of the signature page, which leaves its picture in storage for the page to
  // collect when it is shown again. The five seconds come first, as `goOn` does nothing before
  // they are over.
  async function sign(picture: string) {
    await vi.advanceTimersByTimeAsync(5000)
    await state.goOn()
    state.openSignaturePage()
    uni.setStorageSync('hasSig', true)
    uni.setStorageSync('sigUrl', picture)
    show()
    return state.confirmSignature()
  }
  return { state, sign }
}

it('lets each document be read for five seconds and signed, then goes on to the pictures', async () => {
  // Starts with the second document, so the commitment is signed first and the agreement after it.
  const { state, sign } = open({ index: '1', idCard: child.idCard, relation: '子女' })
  await vi.advanceTimersByTimeAsync(4999)
  await state.goOn()
  expect([state.isSheetOpen.value, state.secondsLeft.value]).toEqual([false, 1])
  await vi.advanceTimersByTimeAsync(1)
  await state.goOn()
  // Nothing is written yet, so the sheet stays open and asks for the signature.
  await state.confirmSignature()
  expect([state.isSheetOpen.value, toastTexts()]).toEqual([true, ['请签名']])

  await sign('/commitment.png')
  expect([state.isSheetOpen.value, state.secondsLeft.value, state.content.value]).toEqual([false, 5, volunteerAgreements[0].content])
  await sign('/agreement.png')
  expect(host.titles).toEqual(['兼职人员任职承诺书', '志愿者服务协议'])
  expect(host.navigations.at(-1)).toContain('uploadingVolunteerMaterialPage?idCard=')
  expect(host.handedOver).toEqual([{ event: 'sendImagePaths', payload: { agreementTempUrl: '/agreement.png', commitmentTempUrl: '/commitment.png' } }])
})

it('sends a registration again after a failure, with only the signature that is missing', async () => {
  const request = { applyType: 1, realName: child.realName, idCard: child.idCard, relation: '子女', idCardPortrait: '/1.png', idCardNationalEmblem: '/2.png', userPhoto: '/3.png', guardianSignUrl: '/4.png' }
  host.pages = ['list', 'form', 'documents'].map(route => ({ route }))
  const { state, sign } = open({ isVolunteerRegistration: 'true', jsonStr: JSON.stringify(request) })
  const uploads = () => host.requests.filter(({ url }) => url.includes('upload/')).length

  await sign('/agreement.png')
  host.intercept = ({ url }) => url.includes('upload/') ? envelope({ code: 500, msg: '存储已满' }) : undefined
  await sign('/commitment.png')
  // The first signature went up as soon as it was confirmed. Only the second upload failed, which
  // makes two, and the application wasn't sent.
  expect([uploads(), host.requests.some(({ url }) => url.endsWith('applyVolunteer'))]).toEqual([2, false])

  host.intercept = undefined
  // Two taps at once add a single upload, 2 + 1 = 3: the first picture isn't sent again.
  await Promise.all([state.goOn(), state.goOn()])
  expect(uploads()).toBe(3)
  expect(applications.at(-1)).toMatchObject({ ...request, serviceSignUrl: expect.stringContaining('/uploaded/'), commitmentSignUrl: expect.stringContaining('/uploaded/') })
  await vi.advanceTimersByTimeAsync(1040)
  // Going back two pages closes the form too and lands on the list.
  expect(host.navigations.filter(step => step.startsWith('navigateBack'))).toEqual(['navigateBack 2'])
})
