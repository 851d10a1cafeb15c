import { expect, it, vi } from 'vitest'
import { pointsPriceText } from '@/features/records/result/useRecommendedGoods'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useReadingResult } from './useReadingResult'

it.each([
  [{ type: '1', tips: '' }, '血糖仪', '1200积分+59.00', '粗粮'],
  [{ type: '2', tips: '按时测量' }, '血压计', '2000积分兑换', '按时测量'],
])('recommends goods that suit %j', async (query, name, price, advice) => {
  signInAs(MOTHER)
  const { state } = mountPage(useReadingResult, query)
  await vi.waitUntil(() => state.goods.value.length)
  const [forMoney, forPoints] = state.goods.value
  expect([forMoney.prodName, pointsPriceText(forPoints), state.advice.value]).toEqual([expect.stringContaining(name), price, expect.stringContaining(advice)])
})

it('offers neither goods nor advice while the switches forbid them, and leads on to the list', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useReadingResult, { type: '2', userId: `${MOTHER}`, tips: '按时测量' })
  await new Promise(resolve => setTimeout(resolve))
  state.openRecords()
  expect([state.advice.value, host.requests]).toEqual(['', []])
  expect(host.navigations).toEqual([`redirectTo /health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList?type=2&userId=${MOTHER}`])
})

it.each([
  [{ type: '2', value: '185', low: '95' }, true],
  [{ type: '2', value: '118', low: '112' }, true],
  [{ type: '2', value: '118', low: '76' }, false],
  [{ type: '1', value: '16.8' }, true],
  [{ type: '1', value: '5.6' }, false],
])('praises nobody for an abnormal reading: %j', (query, isAbnormal) => {
  signInAs(FATHER)
  expect(mountPage(useReadingResult, query).state.reading.value.isAbnormal).toBe(isAbnormal)
})

it('grades his own glucose by his own bounds, although the health tab shows a member', () => {
  signInAs(FATHER)
  appCache.set('health-normal-ranges', { glucose: { min: 4, max: 7 } })
  storage.set('sugarMax', 11.1)
  expect(mountPage(useReadingResult, { type: '1', value: '9' }).state.reading.value.isAbnormal).toBe(true)
})

it('grades a glucose by his targets also when he came past the health tab, and nobody else\'s', async () => {
  signInAs(FATHER)
  const query = { type: '1', value: '13.3', remark: '空腹' }
  const { state } = mountPage(useReadingResult, query)
  await vi.waitFor(() => expect(state.reading.value.grade?.text).toBe('偏高'))

  const wifes = mountPage(useReadingResult, { ...query, value: '6.1', userId: String(MOTHER) }).state.reading.value
  expect([wifes.grade, wifes.isAbnormal]).toEqual([undefined, true])
})
