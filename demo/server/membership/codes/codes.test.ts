/*
 * Tests the service codes from two sides: the lists as the app's own API client receives them, and
 * the functions that exchange and grant codes, called directly. The exchange tests change the
 * shared table of codes, so the order of steps within each test matters.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { PRINTED_CODES } from '~demo/server/data/cast'
import { FATHER, MOTHER, personById, UNCLE } from '~demo/server/data/people'
import { signInAs } from '~tests/unit/session'
import { codes, codesOf, exchangeCode, grantCode, isExchanged } from './codes'

const { TONGUE, SCREENING, CONSULTATION_CARD } = SERVICE_CODE
const father = personById(FATHER)
const listOf = async (codeType: number, pageNum = 1) => (await ApiModel.main.getMineRightsRecords({ codeType, pageNum, pageSize: 20 })).data

it('counts the codes that the lists show, with usable ones first', async () => {
  signInAs(FATHER)
  const { serviceProd, otherProd, count } = (await ApiModel.main.getMineRights({})).data
  // The count covers unused codes of services; those under otherProd are left out of the sum.
  expect(count).toBe(serviceProd!.reduce((sum, { unUse }) => sum + unUse, 0))
  for (const { codeType, goodsId, unUse, total } of [...serviceProd!, ...otherProd!]) {
    // Some entries have no codeType and are listed by their goodsId instead.
    const list = await listOf(codeType ?? goodsId!)
    expect(list).toMatchObject({ total, pages: Math.ceil(total / 20) })
    // Usable codes must fill the front of the list. With more than 20 of them, this looks at the
    // first page alone.
    expect(list.records.slice(0, unUse).every(({ state }) => state === CODE_STATE.USABLE)).toBe(true)
  }
  // Ten records on the third page mean 50 in all: two full pages of 20 and the rest.
  expect((await listOf(9001, 3)).records).toHaveLength(10)
  signInAs(UNCLE)
  // Someone without codes gets empty lists, not nulls or a refusal.
  expect((await ApiModel.main.getMineRights({})).data).toEqual({ count: 0, serviceProd: [], otherProd: [] })
})

it('exchanges a code once, by its holder, for its own service', () => {
  // Relies on the order of the father's codes: the first is usable, the second is skipped, then
  // come a used, an expired and a closed one.
  const [first, , used, expired, closed] = codesOf(father, TONGUE).map(({ code }) => code)
  // Blanks around a code and small letters are accepted, and the code comes back in its stored
  // form.
  expect(exchangeCode(father, ` ${first.toLowerCase()} `, TONGUE)).toBe(first)
  expect(isExchanged(first)).toBe(true)
  // `first` appears again because it has just been exchanged and must now be refused. Should an
  // exchange wrongly succeed, its code would land in the array and break the comparison below.
  const refusals = [first, used, expired, closed, codesOf(personById(MOTHER), TONGUE)[0].code, codesOf(father, SCREENING)[0].code, 'NONE', undefined].map((text) => {
    try {
      return exchangeCode(father, text, TONGUE)
    }
    catch (refusal) {
      return (refusal as Error).message
    }
  })
  expect(refusals).toEqual(['该兑换码已被兑换', '该兑换码已被兑换', '该兑换码已过期', '该兑换码已关闭', '该兑换码属于其他用户，仅限本人使用', '该兑换码不能兑换这项服务', '兑换码不存在，请核对后再试', '兑换码不存在，请核对后再试'])
})

it('gives a printed code to whoever exchanges it first, and a granted one twelve characters', () => {
  exchangeCode(father, PRINTED_CODES.tongue, TONGUE)
  // The first exchange ties the printed code to the father, so the mother is told that it belongs
  // to another user.
  expect(() => exchangeCode(personById(MOTHER), PRINTED_CODES.tongue, TONGUE)).toThrow('其他用户')
  const granted = [grantCode(father, CONSULTATION_CARD), grantCode(father, CONSULTATION_CARD)].map(({ code }) => code)
  expect(granted.every(code => /^[\dA-Z]{12}$/.test(code))).toBe(true)
  // A set drops duplicates, so equal sizes prove that the granted codes repeat none of the others.
  expect(new Set(codes.map(({ code }) => code)).size).toBe(codes.length)
})
