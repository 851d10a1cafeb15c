import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { rightsUnder } from '~demo/server/membership/rights/equity'
import { father, mother } from '~demo/server/membership/rights/idCards'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useEquity } from './useEquity'

async function open(query: Record<string, string>) {
  const page = mountPage(useEquity, query)
  await vi.waitUntil(() => page.state.status.value !== 'loading')
  return page
}

it('shows the stored rights of whose number the record in the query has, and renews those', async () => {
  signInAs(FATHER)
  const { state } = await open({ data: JSON.stringify({ idCard: father.idCard, realName: '别人', status: 3 }) })
  expect(state.equity.value).toMatchObject({ realName: father.realName, status: 2, idCardStr: expect.stringMatching(/^990\*{11}\d{3}.$/) })
  expect(state.offer.value).toEqual({ notice: '', action: '续费' })
  state.goOn()
  expect(host.navigations).toEqual([`navigateTo /setting/pages/equityTopUp/equityTopUpPage?idCard=${father.idCard}`])
})

it('sells new rights for the same person once his have ended for good', async () => {
  signInAs(FATHER)
  const { state, show } = await open({ idCard: father.idCard })
  rightsUnder(father.idCard)!.expireTime = '2026-06-01 09:00:00'
  show()
  await vi.waitUntil(() => state.offer.value?.action === '购买')
  state.goOn()
  const opened = new URL(host.navigations[0].split(' ')[1], 'https://app.test')
  expect([opened.pathname, opened.searchParams.get('isAffection')]).toEqual(['/setting/pages/equityIntroduce/equityIntroduce', 'true'])
  expect(JSON.parse(opened.searchParams.get('data')!)).toMatchObject({ idCard: father.idCard, realName: father.realName })
})

it('tells nothing, a failure and a missing number apart', async () => {
  signInAs(FATHER)
  expect((await open({ idCard: mother.idCard })).state).toMatchObject({ equity: { value: undefined }, status: { value: 'loaded' } })

  host.requests = []
  const { state } = await open({})
  state.goOn()
  expect([host.requests, host.navigations]).toEqual([[], ['navigateTo /setting/pages/equityIntroduce/equityIntroduce']])

  host.intercept = () => envelope({ code: 500 })
  expect((await open({ idCard: father.idCard })).state.status.value).toBe('failed')
  expect(toastTexts()).toContain('获取权益详情失败')
})
