/*
 * Covers registration from the opened page to the person stored by the demo back end, with most
 * cases aimed at the inviter. They reach the inviter by query, stored invitation, typing and
 * scanning, then compare `formFields` with what would be sent. Several make sure that a store
 * never outlives the inviter it was found for.
 */
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { demoCodes, setNextScan } from '~demo/phone/scanner'
import { registrationOf } from '~demo/server/account/organizations'
import { FATHER, personByPhone, SMS_CODE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useRegistration } from './useRegistration'

const PHONE = '13912345678'
const INVITER = '13800000001'

function openForm(query?: Record<string, string>) {
  const { state } = mountPage(useRegistration, query)
  state.agreementTip.value = { isAgreed: true, setAgreementStatus() {} }
  return state
}

// Six submits, each with one more entry: the first five each draw the next complaint, '12345'
// being too short, and the sixth registers.
it('names the first thing that is missing, then registers under the chosen store', async () => {
  const { form, invitation, submitRegistration } = openForm()
  await invitation.typeText(INVITER)
  // The second store in the list; the record checked at the end must carry its id, 12.
  invitation.storeIndex = 1
  for (const entry of [{}, { phone: PHONE }, { name: '王德福' }, { code: SMS_CODE }, { password: '12345' }, { password: '123456' }]) {
    Object.assign(form, entry)
    await submitRegistration()
  }

  expect(toastTexts()).toEqual(['请输入手机号', '请输入姓名', '请输入验证码', '请输入密码', '密码不能少于6位', '注册成功'])
  expect(host.navigations).toEqual(['switchTab /pages/home/index'])
  const person = personByPhone(PHONE)!
  expect(person).toMatchObject({ sex: '1', birthday: '1970-01-01', birthdayType: 2 })
  expect(registrationOf(person.id)).toMatchObject({ storeId: 12, inviterId: FATHER })
})

// The query has to say `registerType` 2 as well as give the number; that is what lifts the checks
// for code and password.
it('needs neither code nor password after a one-tap login', async () => {
  await useUserStore().oneKeyLogin({ token: `demo-one-tap-${PHONE}` })
  const { form, submitRegistration } = openForm({ phone: PHONE, registerType: '2' })
  form.name = '王德福'
  await submitRegistration()
  expect(toastTexts()).toEqual(['注册成功'])
})

// In the first row the six characters of 'SH6602' make it type 3 although the query says 1. In the
// second the invitation's number is shown and looked up, its type 2 fills the gap in the query,
// and the query's code is still sent along.
it.each([
  [{ authCode: 'SH6602', inviteType: '1' }, {}, 'SH6602', { inviteType: 3, organizationsId: 21 }],
  [{ authCode: 'YH8801' }, { invitePhone: INVITER, inviteType: 2 }, INVITER, { inviteType: 2, authCode: 'YH8801', organizationsId: 11 }],
])('starts from the query %o and the invitation %o', async (query, invited, text, fields) => {
  useUserStore().setInviteInfo(invited)
  const { invitation } = openForm(query)
  // Nothing hands out the promise of the lookup started on load, so the test waits for a store to
  // appear.
  await vi.waitUntil(() => invitation.store)
  expect(invitation.text).toBe(text)
  expect(invitation.formFields()).toMatchObject(fields)
})

it('keeps nothing of the former inviter when the text changes', async () => {
  const { invitation } = openForm()
  await invitation.typeText(INVITER)
  await invitation.typeText('NOSUCH')
  // 'NOSUCH' has six characters and so counts as an organisation's code, although no store belongs
  // to it.
  expect(invitation.formFields()).toEqual({ inviteType: 3, authCode: 'NOSUCH', invitePhone: '', organizationsId: '' })

  await invitation.typeText('SH6602')
  // 'SH6602' has just found a store. It must be gone even when the next lookup fails and brings no
  // list to replace it.
  host.intercept = () => ({ errMsg: 'request:fail' })
  await invitation.typeText(INVITER)
  expect(invitation.formFields()).toEqual({ inviteType: 1, authCode: '', invitePhone: INVITER, organizationsId: '' })
})

// 'YH8801' has found its own store, 11, by the time the late answer comes. 'SH660' has five
// characters and asks for nothing, so the store must stay empty.
it.each([['YH8801', 11], ['SH660', '']])('drops a late answer once the text is %s', async (text, organizationsId) => {
  const { invitation } = openForm()
  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  // Holds back the answer for 'SH6602' alone; the later text is answered at once, which turns the
  // order round.
  host.intercept = ({ url }) => url.includes('SH6602') ? held : undefined

  const late = invitation.typeText('SH6602')
  await invitation.typeText(text)
  release()
  await late
  expect(invitation.formFields()).toMatchObject({ organizationsId })
})

// A code and a number each bring their type and store. Cut off at the '?', the third link has lost
// its type and is refused, and the last holds neither code nor number.
it.each([
  [demoCodes.organization.text, { inviteType: 3, authCode: 'SH6602', organizationsId: 21 }, []],
  [demoCodes.specialInviter.text, { inviteType: 2, invitePhone: '13800000002', organizationsId: 11 }, []],
  [demoCodes.inviter.text.split('?')[0], { invitePhone: '' }, ['邀请类型为空，邀请失败']],
  [demoCodes.nonsense.text, { authCode: '' }, ['未识别到邀请码，邀请失败']],
])('scans %s', async (text, fields, toasts) => {
  const { invitation } = openForm()
  setNextScan(text)
  await invitation.scanInviteCode()
  expect(invitation.formFields()).toMatchObject(fields)
  expect(toastTexts()).toEqual(toasts)
})
