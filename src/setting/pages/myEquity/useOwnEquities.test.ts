import { expect, it, vi } from 'vitest'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { DAUGHTER, MOTHER } from '~demo/server/data/people'
import { extendRights } from '~demo/server/membership/rights/equity'
import { child, daughter, mother } from '~demo/server/membership/rights/idCards'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { equityTabs, useOwnEquities } from './useOwnEquities'

const tabOf = (label: string) => equityTabs.findIndex(tab => tab.label === label)

it('lists the rights of the user and her child, and stays a member\'s page when a tab is empty', async () => {
  signInAs(DAUGHTER)
  const { state } = mountPage(useOwnEquities, { userId: '1003', isMine: 'true' })
  expect(state.isMember.value).toBeUndefined()
  await vi.waitUntil(() => state.status.value === 'loaded')
  expect(state.isMember.value).toBe(true)
  expect(state.equities.value.map(({ idCardStr }) => idCardStr)).toEqual([daughter, child].map(({ idCard }) => `990106********${idCard.slice(-4)}`))

  await state.chooseTab(tabOf('观察中'))
  expect(state.equities.value).toMatchObject([{ realName: child.realName, status: EQUITY_STATUS.OBSERVED }])
  await state.chooseTab(tabOf('已关闭'))
  expect(state.equities.value).toEqual([])
  expect(state.isMember.value).toBe(true)
})

it('takes nobody for a member or a stranger before the answer is there, and shows a payment on return', async () => {
  signInAs(MOTHER)
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  const { state, show } = mountPage(useOwnEquities)
  await vi.waitUntil(() => state.status.value === 'failed')
  expect(state.isMember.value).toBeUndefined()

  host.intercept = undefined
  await state.reload()
  expect(state.isMember.value).toBe(false)

  extendRights(mother.idCard, mother.realName)
  show()
  await vi.waitUntil(() => state.isMember.value)
  expect(state.equities.value).toMatchObject([{ realName: mother.realName }])
})
