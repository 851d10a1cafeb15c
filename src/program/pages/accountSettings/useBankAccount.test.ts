/*
 * Runs the bank account form against the demo back end, from filling it on load to leaving the
 * page after a save. Requests, toasts and navigations are read from the host, so the checks cover
 * what the user sees and what is sent.
 */
import { expect, it, vi } from 'vitest'
import { FATHER, SMS_CODE, UNCLE } from '~demo/server/data/people'
import { father } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBankAccount } from './useBankAccount'

async function openAccount(userId: number, query: Record<string, string> = {}) {
  signInAs(userId)
  const { state } = mountPage(useBankAccount, query)
  expect(state.isReady.value).toBe(false)
  await vi.waitUntil(() => state.isReady.value)
  return state
}

it('starts with what is known of the user, and asks for the first missing field', async () => {
  const { form, sms, save } = await openAccount(UNCLE, { idCard: father.idCard })
  expect(form).toEqual({ userName: '陈建华', idCard: father.idCard, bankCardNumber: '', bankName: '', phone: '13800000004', code: '' })
  await save()
  Object.assign(form, { userName: '', phone: '' })
  await save()
  await sms.request()
  expect(toastTexts()).toEqual(['请输入银行卡号', '请输入姓名', '请输入手机号码'])
  // The one request is the reading of the saved account: two refused saves and a refused SMS
  // request sent nothing.
  expect(host.requests).toHaveLength(1)
})

it('saves once, goes back, and shows the saved account the next time', async () => {
  const account = { userName: '陈大国', idCard: father.idCard, bankCardNumber: '0620000000000000001', bankName: '演示银行', phone: '13800000009' }
  host.pages = [{ route: 'rights' }, { route: 'account' }]
  const { form, save } = await openAccount(FATHER)
  Object.assign(form, account, { code: '1' })
  await save()
  expect(host.navigations).toEqual([])

  form.code = SMS_CODE
  // Of two saves at once only the first is sent, since it locks before it waits. With the refused
  // code '1' before, that makes two requests. The lock is kept after success, so the later save
  // adds none.
  await Promise.all([save(), save()])
  await vi.waitUntil(() => host.navigations.length, { timeout: 3000 })
  await save()
  expect(host.requests.filter(({ url }) => url.endsWith('saveUserBankInfoPage'))).toHaveLength(2)
  expect([toastTexts().at(-1), host.navigations]).toEqual(['提交成功', ['navigateBack 1']])

  expect((await openAccount(FATHER, { idCard: '1' })).form).toEqual({ ...account, code: '' })
})
