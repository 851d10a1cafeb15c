import { expect, it, vi } from 'vitest'
import { passwordDigest } from '@/utils/passwordDigest'
import { FATHER, personById, SMS_CODE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePasswordForm, usePhoneForm } from './useCodeForms'
import { useAccountSafety } from './useMenus'

const VALID = { phone: '13800000001', code: SMS_CODE, password: 'abc123' }

it.each([
  ['mine', { phone: '', code: '' }, '请输入手机号'],
  ['mine', { phone: '12800000001', code: '' }, '请输入正确的手机号'],
  ['setting', { phone: '12800000001', code: '' }, '请输入验证码'],
  ['mine', { password: '' }, '请输入新密码'],
  ['setting', { password: 'abc12' }, '新密码不能少于6位数'],
] as const)('%s refuses the password form with %j', async (set, typed, complaint) => {
  const { form, submit } = mountPage(() => usePasswordForm(set)).state
  Object.assign(form, VALID, typed)
  await submit()

  expect(toastTexts()).toEqual([complaint])
  expect(host.requests).toEqual([])
})

it.each([
  ['mine', '操作成功', 1500],
  ['setting', '修改密码成功', 0],
] as const)('%s changes the password of someone who is not signed in, once, and goes back', async (set, text, delay) => {
  vi.useFakeTimers()
  host.pages = [{ route: 'account' }, { route: 'form' }]
  const { form, sms, submit } = mountPage(() => usePasswordForm(set)).state
  Object.assign(form, VALID)
  await sms.request()
  await Promise.all([submit(), submit()])
  await submit()

  expect(personById(FATHER).passwordDigest).toBe(passwordDigest('abc123'))
  expect(host.toasts).toEqual([{ title: text, icon: 'success' }])
  expect(host.navigations).toHaveLength(delay ? 0 : 1)
  vi.advanceTimersByTime(delay)
  expect(host.navigations).toEqual(['navigateBack 1'])
})

it.each(['mine', 'setting'] as const)('%s says why a code or a change failed, and can be used again', async (set) => {
  const { form, sms, submit } = mountPage(() => usePasswordForm(set)).state
  Object.assign(form, VALID, { phone: '13911112222' })
  await sms.request()
  expect(toastTexts().pop()).toBe('该手机号尚未注册，请先注册')
  expect(sms.waiting).toBe(false)

  form.phone = VALID.phone
  host.intercept = () => ({ errMsg: 'request:fail' })
  await submit()
  expect(toastTexts().pop()).toBe('网络异常，请检查您的网络连接')

  host.intercept = undefined
  await submit()
  expect(host.toasts.pop()).toMatchObject({ icon: 'success' })
})

it.each([
  ['mine', '更换成功'],
  ['setting', '手机号修改成功'],
] as const)('%s binds a free number only, and the account page then shows it', async (set, text) => {
  signInAs(FATHER)
  const account = mountPage(() => useAccountSafety(set))
  const { state: { form, boundPhone, sms, submit }, unload } = mountPage(() => usePhoneForm(set))
  expect(boundPhone).toBe('13800000001')

  form.phone = '1391111'
  await sms.request()
  expect(toastTexts()).toEqual(['请输入正确的手机号'])

  Object.assign(form, { phone: '13800000002', code: SMS_CODE })
  await submit()
  expect(toastTexts().pop()).toBe('该手机号已被绑定，请换一个号码')

  form.phone = '13911112222'
  await submit()
  expect(toastTexts().pop()).toBe(text)
  unload()
  account.show()
  expect(account.state.rows.value[1].value).toBe('13911112222')
})
