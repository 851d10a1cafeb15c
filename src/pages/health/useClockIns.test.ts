import { expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { readJsonQuery } from '@/utils/route'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '~demo/server/data/people'
import { newestReading } from '~demo/server/data/readings'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useClockIns } from './useClockIns'

async function openGrid() {
  signInAs(FATHER)
  const person = reactive({ userId: FATHER, sex: 1 })
  const { state: grid, unload } = mountPage(() => useClockIns(person))
  await vi.waitUntil(() => grid.tiles.value.length)

  async function show(userId: number) {
    person.userId = userId
    await nextTick()
  }
  return { grid, show, unload, weightTile: () => grid.tiles.value.find(tile => tile.type === RecordType.Weight)! }
}

it('never shows one person\'s clock-ins under another\'s name', async () => {
  const { grid, show, weightTile } = await openGrid()
  expect(grid.canEdit.value).toBe(true)
  let answerForMother!: () => void
  host.intercept = ({ data }) => data?.id === MOTHER ? new Promise<void>(resolve => answerForMother = resolve) : undefined

  await show(MOTHER)
  expect(grid.tiles.value).toEqual([])
  const reloadOfMother = grid.initData()
  await vi.waitUntil(() => host.requests.length === 3)
  await show(DAUGHTER)
  await vi.waitUntil(weightTile)
  answerForMother()
  await reloadOfMother

  expect(weightTile().value).toBe(String(newestReading(personById(DAUGHTER), 'weight')!.value))
  expect(grid.canEdit.value).toBe(false)
})

it('has nothing to show for a person whose list is refused', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { grid, show } = await openGrid()
  await show(UNCLE)
  await vi.waitUntil(() => grid.status.value === 'failed')
  expect(grid.tiles.value).toEqual([])
})

it('reloads when the cards were edited, for as long as it lives', async () => {
  const { unload } = await openGrid()
  emitAppEvent('refresh-health-manageList')
  await vi.waitUntil(() => host.requests.length === 2)
  unload()
  emitAppEvent('refresh-health-manageList')
  await new Promise(resolve => setTimeout(resolve))
  expect(host.requests).toHaveLength(2)
})

it('opens weight on its own page, and hands the clock-in page all other tiles', async () => {
  const { grid, weightTile } = await openGrid()
  const navigateTo = vi.spyOn(uni, 'navigateTo')
  grid.openTile(weightTile())
  grid.openTile(grid.tiles.value[0])
  grid.openReport()

  const [weight, clockIn, report] = navigateTo.mock.calls.map(([{ url }]) => String(url))
  const beanOf = (url: string) => readJsonQuery(url.match(/bean=([^&]*)/)![1])
  expect(weight).toBe('/health/pages/weightCheckIn/weightCheckInPage?userId=1001&dataType=3')
  expect(clockIn).toMatch(/^\/health\/pages\/healthClockIn\/healthClockIn\?bean=[^&]+&index=2&userId=1001&sex=1$/)
  expect(beanOf(clockIn)).toEqual(grid.tiles.value.filter(tile => tile !== weightTile()))
  expect(beanOf(report)).toEqual(grid.tiles.value)
})
