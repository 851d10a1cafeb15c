import { expect, it, vi } from 'vitest'
import { emptyPerson } from '@/domain/membership/kin'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { father, mother } from '~demo/server/membership/rights/idCards'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBuyer } from './useBuyer'

it.each([
  ['the person handed over', FATHER, { realName: mother.realName, phone: null, idCard: mother.idCard, province: '上海市', city: '上海市' }, { realName: mother.realName, relation: '配偶', phone: father.phone, idCard: mother.idCard, province: '上海市', area: '' }],
  ['what the user has saved', FATHER, undefined, { realName: father.realName, idCard: father.idCard, city: '杭州市', area: '文三路128号3幢201室' }],
  ['his name and phone', UNCLE, undefined, { ...emptyPerson(), realName: '陈建华', phone: '13800000004' }],
])('begins with %s', async (_, userId, given, expected) => {
  signInAs(userId)
  const { state } = mountPage(useBuyer, given && { messaegData: JSON.stringify(given) })
  await vi.waitUntil(() => state.buyer.value)
  expect(state.buyer.value).toMatchObject(expected)
})

it('lets the number of someone registered tell what he is to the user', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useBuyer)
  await vi.waitUntil(() => state.buyer.value)
  const relations = [father.idCard.slice(0, -1), '990106196202170013', mother.idCard.toLowerCase(), father.idCard].map((idCard) => {
    state.change({ idCard })
    return state.buyer.value!.relation
  })
  expect(relations).toEqual(['', '', '配偶', '本人'])

  host.intercept = ({ url }) => url.endsWith('affectionList') ? { errMsg: 'request:fail' } : undefined
  const { state: unsure } = mountPage(useBuyer, { messaegData: JSON.stringify({ ...mother, relation: undefined }) })
  await vi.waitUntil(() => unsure.buyer.value)
  expect(unsure.buyer.value!.relation).toBe('')
})

it('opens the form only when what was saved has come or failed, and keeps what was typed when the save fails', async () => {
  signInAs(FATHER)
  host.intercept = ({ url }) => url.endsWith('findSelfInfo') ? { errMsg: 'request:fail' } : undefined
  const { state, unload } = mountPage(useBuyer)
  expect(state.buyer.value).toBeUndefined()
  await vi.waitUntil(() => state.buyer.value)

  await state.save()
  expect(toastTexts().at(-1)).toBe('请输入身份证号')
  state.change({ idCard: father.idCard, province: '浙江省', area: '文三路' })
  host.intercept = ({ url }) => url.endsWith('addAffection') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await state.save().catch(() => {})
  expect([toastTexts().at(-1), host.storage.has('messaegData'), host.navigations, state.buyer.value!.area]).toEqual(['系统繁忙', false, [], '文三路'])

  host.intercept = undefined
  const saving = state.save()
  unload()
  await saving
  expect([toastTexts().at(-1), host.storage.has('messaegData')]).toEqual(['保存成功', false])
})
