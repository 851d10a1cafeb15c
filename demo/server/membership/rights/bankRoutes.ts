/*
 * Keeps the bank account of each user in a table and serves it in three routes: a paged list, the
 * request for an SMS code, and the save. The list strips userId, which only ties a row to its
 * owner. The save compares the code with the constant SMS_CODE, so the request for one merely
 * checks the form of the phone number.
 */
import type { BankAccount } from '@/domain/membership/bankAccount'
import type { Routes } from '~demo/server/endpoint'
import { SMS_CODE } from '~demo/server/data/people'
import { pageOf, refuse } from '~demo/server/endpoint'
import { table } from '~demo/server/state'

/** One for each user: a later one replaces it. */
const bankAccounts = table<BankAccount & { userId: number }>()

const FIELDS = ['userName', 'idCard', 'bankCardNumber', 'bankName', 'phone'] as const

export const bankRoutes: Routes = {
  'POST userBankInfo/findUserBankInfoPage': ({ user, params }) => pageOf(bankAccounts.filter(({ userId }) => userId === user.id).map(({ userId, ...account }) => account), params),

  'GET userBankInfo/getBankCardSms': ({ params }) => {
    if (!/^1\d{10}$/.test(params.phone))
      refuse('手机号格式不正确')
  },

  'POST userBankInfo/saveUserBankInfoPage': ({ user, params }) => {
    if (params.code !== SMS_CODE)
      refuse('验证码不正确')
    const account = Object.fromEntries(FIELDS.map(field => [field, String(params[field] ?? '')])) as unknown as BankAccount
    // Tested after the conversion to strings: a missing or null field has become '' and is
    // refused.
    if (FIELDS.some(field => !account[field]))
      refuse('请填写完整的账户信息')
    const held = bankAccounts.find(({ userId }) => userId === user.id)
    if (held)
      Object.assign(held, account)
    else
      bankAccounts.push({ userId: user.id, ...account })
  },
}
