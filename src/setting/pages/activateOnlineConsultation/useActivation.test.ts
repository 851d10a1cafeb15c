import { beforeEach, expect, it } from 'vitest'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { MOTHER, personById } from '~demo/server/data/people'
import { grantCode } from '~demo/server/membership/codes/codes'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useActivation } from './useActivation'

beforeEach(() => signInAs(MOTHER))

it('names the first thing that is missing', async () => {
  const { form, activate } = mountPage(useActivation, { pwd: 'ABCDEFGHJKL' }).state
  await activate()
  form.value.password += 'M'
  await activate()
  form.value.name = '林秀英'
  await activate()
  expect(toastTexts()).toEqual(['密码只能为12位', '姓名不能为空', '身份证不能为空'])
  expect(host.requests).toEqual([])
})

it('activates a card once, though its service opens only at the second tap', async () => {
  const { code } = grantCode(personById(MOTHER), SERVICE_CODE.CONSULTATION_CARD)
  const { form, activate } = mountPage(useActivation, { pwd: code }).state
  Object.assign(form.value, { name: '林秀英', idCard: '110105194912310021' })
  await activate()
  expect(toastTexts()).toEqual(['激活失败，请核对密码、姓名和身份证号'])

  form.value.idCard = '11010519491231002X'
  host.intercept = ({ url }) => url.endsWith('dhh/getService') ? envelope({ code: 500, msg: '网络异常' }) : undefined
  await activate().catch(() => {})
  // The pages below must not offer the card again, wherever he goes now.
  expect([host.navigations, host.events.map(({ name }) => name)]).toEqual([[], ['refresh-mine-rights-records']])

  host.intercept = undefined
  await activate()
  expect(host.requests.filter(({ url }) => url.endsWith('memberActivation'))).toHaveLength(2)
  expect(host.events.map(({ name }) => name)).toEqual(['refresh-mine-rights-records', 'closeDetail', 'closeList'])
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo \/package-other\/pages\/h5\/h5\?link=http/)])
})

it('closes no list of orders once the user has gone back to it', async () => {
  const { code } = grantCode(personById(MOTHER), SERVICE_CODE.CONSULTATION_CARD)
  const { state, unload } = mountPage(useActivation, { pwd: code })
  Object.assign(state.form.value, { name: '林秀英', idCard: '11010519491231002X' })
  const activation = state.activate()
  unload()
  await activation
  expect(host.events.map(({ name }) => name)).toEqual(['refresh-mine-rights-records', 'closeDetail', 'savedLate'])
  expect(host.navigations).toEqual([])
})
