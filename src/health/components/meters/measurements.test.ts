/*
 * Runs the full list of measurements and the small card against the demo server. The first case
 * mounts both, to see that a deletion in the list reaches the card without a direct call between
 * them. The others cover the choice of a month and a card whose reload fails.
 */
import { expect, it, vi } from 'vitest'
import { nextTick, reactive, ref } from 'vue'
import { MeterKind } from '@/domain/devices/meters'
import { useMeasureList } from '@/features/devices/MeasureList/useMeasureList'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMeasureCard } from './MeasureCard/useMeasureCard'

/**
 * Longer than Vitest's usual second, since the card reloads only after a delay.
 */
const PATIENCE = { timeout: 10_000 }
const idsOf = (rows: { id: number }[]) => rows.map(({ id }) => id)

async function openList(deviceType: MeterKind) {
  signInAs(FATHER)
  const { state } = mountPage(() => useMeasureList({ deviceType, userId: FATHER }, ref({ showModal: async () => true })))
  await vi.waitUntil(() => state.status.value === 'loaded', PATIENCE)
  state.enter()
  return state
}

it.each([[MeterKind.BloodPressureMeter, 'delete', 10], [MeterKind.Scale, 'deletePbf', 20]])('kind %i keeps its ticks over a further page, and the card follows the deletion', async (deviceType, path, pageSize) => {
  const list = await openList(deviceType)
  const card = mountPage(() => useMeasureCard({ deviceType, userId: FATHER })).state
  await vi.waitUntil(() => card.rows.value.length)
  const ids = idsOf(list.rows.value)
  expect(ids).toHaveLength(pageSize)

  // Ticked in reverse on purpose: the request is expected to name the ids in the order of the
  // list, `ids[0]` before `ids[2]`. The page loaded in between must not lose the ticks.
  list.toggle(list.rows.value[2])
  list.toggle(list.rows.value[0])
  await list.loadMore()
  await list.deleteTicked()

  expect(host.requests.find(({ url }) => url.includes('delete'))!.url).toMatch(new RegExp(`device/${path}\\?ids=${ids[0]}(,|%2C)${ids[2]}$`))
  // With the first and third gone, the second, fourth and fifth move up, and these are the three
  // rows the card shows.
  const left = [ids[1], ids[3], ids[4]]
  expect(idsOf(list.rows.value).slice(0, 3)).toEqual(left)
  await vi.waitFor(() => expect(idsOf(card.rows.value)).toEqual(left), PATIENCE)
})

it('narrows the weighings to a month, and unticks', async () => {
  const list = await openList(MeterKind.Scale)
  // The first seven characters of the time are year and month, as in '2026-06'.
  const month = list.rows.value[0].time!.slice(0, 7)
  list.toggle(list.rows.value[0])
  await list.chooseMonth(month)
  expect([...new Set(list.rows.value.map(({ time }) => time!.slice(0, 7)))]).toEqual([month])
  expect(list.selection.value).toEqual([])
})

it('shows neither the former kind nor today\'s date on a card that could not be loaded', async () => {
  signInAs(FATHER)
  const props = reactive({ deviceType: MeterKind.BloodPressureMeter, userId: FATHER })
  const card = mountPage(() => useMeasureCard(props)).state
  // Waits for a filled card first; on an empty one the checks below would prove nothing.
  await vi.waitUntil(() => card.charts.value[0].series && card.rows.value.length, PATIENCE)
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  props.deviceType = MeterKind.Scale
  await nextTick()
  await vi.waitUntil(() => card.rowsStatus.value === 'failed')
  expect([card.rows.value, card.charts.value[0].series, card.latest.value.date]).toEqual([[], undefined, '--'])
  // The list has failed, so this loads it again and must not open a report.
  card.openReport()
  expect(host.navigations).toEqual([])
})
