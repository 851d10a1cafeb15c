import { beforeEach, expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useFoodCatalogue } from './useFoodCatalogue'
import { useMealChoice } from './useMealChoice'

beforeEach(() => void signInAs(FATHER))

it('tries failed categories again, pages through one, and searches inside the chosen one', async () => {
  host.intercept = () => envelope({ code: 500 })
  const { state } = mountPage(useFoodCatalogue)
  await vi.waitUntil(() => state.status.value === 'failed')
  host.intercept = undefined
  await state.retry()
  await vi.waitUntil(() => state.foods.value.length)

  await state.choose(state.categories.value[1].id)
  for (let reached = 0; reached < 4; reached++)
    await state.loadMore()
  expect(host.requests.slice(-3).map(({ data }) => data.pageNum)).toEqual([1, 2, 3])

  await state.search('黄瓜')
  expect(state.foods.value).toEqual([])
  await state.choose(state.categories.value[2].id)
  expect(state.foods.value).toMatchObject([{ foodName: '凉拌黄瓜' }])
})

it('holds each food once with its last portions, and hands an unknown meal code on', () => {
  vi.setSystemTime(new Date(2026, 5, 17, 15, 4, 5))
  const { state } = mountPage(useMealChoice, { userId: `${MOTHER}`, mealType: '5', date: '2026-06-02' })
  function choose(id: number, portions: string) {
    state.askPortions({ id, foodName: '米饭', imageUrl: '', kcal: 150, grams: 100 })
    state.portionsText.value = portions
    state.confirmPortions()
  }

  choose(1, '-2')
  state.goOn()
  expect([state.title.value, state.sheet.value, toastTexts(), host.navigations]).toEqual(['06月02日 加餐', 'portions', ['请输入份数'], []])

  choose(1, '2')
  choose(2, '1')
  choose(1, '3')
  expect(state.totalKcal.value).toBe(600)
  state.remove(state.chosen.value[1])
  state.goOn()
  const { list, ...query } = Object.fromEntries(new URLSearchParams(host.navigations[0].split('?')[1]))
  expect([query, JSON.parse(list)]).toMatchObject([{ userId: `${MOTHER}`, mealType: '5', time: expect.stringMatching(/^2026-06-02 15:04/) }, [{ foodId: 1, quantity: 3 }]])
})

it('offers no food again that was saved late, but keeps what was chosen since', () => {
  const { state } = mountPage(useMealChoice)
  function choose(id: number) {
    state.askPortions({ id, foodName: '米饭', imageUrl: '', kcal: 150, grams: 100 })
    state.confirmPortions()
  }
  choose(1)
  choose(2)
  state.goOn()
  choose(2)
  choose(3)
  emitAppEvent('addDataRefresh-diet')
  expect(state.chosen.value.map(({ id }) => id)).toEqual([2, 3])
})
