/*
 * Signs in through both login forms against the demo back end and checks toasts, requests and
 * navigation. The password form is the usual way in, mounted and filled by `passwordForm`; the
 * code form has one test that runs from sending the code to the login. The last group covers where
 * someone invited to an activity lands afterwards.
 */
import { describe, expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { isLogin } from '@/utils/session'
import { PASSWORD, SMS_CODE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useCodeLogin, usePasswordLogin } from './useLogin'

const PHONE = '13800000001'
/**
 * Submitting goes through the agreement gate, so without a ticked tip each attempt would stop at
 * the question.
 */
const ticked = { isAgreed: true, setAgreementStatus() {} }
const requestsTo = (path: string) => host.requests.filter(request => request.url.includes(path))

function passwordForm(phone = PHONE, userPwd = PASSWORD) {
  const { state } = mountPage(usePasswordLogin)
  Object.assign(state.form, { phone, userPwd })
  state.agreementTip.value = ticked
  return state
}

// Each row gets one step further through the checks. '12800000001' has eleven digits and is still
// refused, and '12345' is one character short of six. No request may go out for any of them.
it.each([
  ['', '', '请输入手机号'],
  ['12800000001', '', '请输入正确的手机号'],
  [PHONE, '', '请输入密码'],
  [PHONE, '12345', '密码不能少于6位'],
])('refuses the number "%s" with the password "%s": %s', async (phone, password, text) => {
  await passwordForm(phone, password).submit()
  expect(toastTexts()).toEqual([text])
  expect(host.requests).toEqual([])
})

it('signs in once on a double tap, and can try again after a wrong password', async () => {
  const { form, submit } = passwordForm(PHONE, 'not-this-one')
  // The failure passes through `submit` to the caller, but the guard is unlocked on the way, so
  // the next attempt can run.
  await expect(submit()).rejects.toBeDefined()
  expect(isLogin()).toBe(false)

  form.userPwd = PASSWORD
  await Promise.all([submit(), submit()])
  // One request for the wrong password and one for the double tap, which would otherwise make
  // three.
  expect(requestsTo('customer/login')).toHaveLength(2)
  expect(toastTexts()).toEqual(['手机号或密码错误', '登录成功'])
  expect(host.navigations).toEqual(['reLaunch /pages/health/index'])
})

it.each([true, false])('asks whoever has not agreed, and signs in only on a yes: %s', async (answer) => {
  const { agreementTip, agreementPopup, submit } = passwordForm()
  const setAgreementStatus = vi.fn()
  agreementTip.value = { isAgreed: false, setAgreementStatus }
  agreementPopup.value = { showModal: async () => answer }

  await submit()
  expect(isLogin()).toBe(answer)
  // The tip is ticked for the user only after a yes; a no leaves it untouched.
  expect(setAgreementStatus.mock.calls).toEqual(answer ? [[true]] : [])
})

it('signs in with a code of six digits', async () => {
  const { state: { form, sms, agreementTip, submit }, unload } = mountPage(useCodeLogin)
  agreementTip.value = ticked
  form.phone = PHONE
  await sms.request()
  // The empty code and the five digits of '24681' are each refused with a text of their own before
  // a login is requested.
  for (const code of ['', '24681', SMS_CODE]) {
    form.code = code
    await submit()
  }
  unload()

  expect(toastTexts()).toEqual(['验证码发送成功', '请输入验证码', '请输入正确的验证码', '登录成功'])
  // Codes for a login are requested under the type for registering.
  expect(requestsTo('smsCode')[0].url).toContain('type=register')
  expect(requestsTo('phone/login')[0].url).toMatch(/appid=.*appId=/)
})

describe('someone who was invited to an activity', () => {
  const login = { route: 'package-login/pages/login/index' }

  // With the activity two pages below the login, going back by 2 reaches it. With only the login
  // in the stack, the activity is opened anew from its share address, where the id '7&x=1' must be
  // escaped so that it does not split into a second parameter.
  it.each([
    [[{ route: 'info/pages/activityDetail/index' }, { route: 'info/pages/signRecord/index' }, login], 'navigateBack 2'],
    [[login], 'reLaunch /info/pages/activityDetail/index?sharePhone=13800000002&inviteType=1&bizType=ACTIVITY&bizId=7%26x%3D1'],
  ])('returns to it (%#)', async (pages, navigation) => {
    host.pages = pages
    useUserStore().setInviteInfo({ bizType: 'ACTIVITY', bizId: '7&x=1', invitePhone: '13800000002' })
    await passwordForm().submit()
    expect(host.navigations).toEqual([navigation])
  })
})
