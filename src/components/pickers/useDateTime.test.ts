/*
 * Mounts the composable in a page at a fixed date and records what it hands to its two callbacks.
 * `mountChooser` returns both records beside the state, so that a test can tell an event from a
 * silent change of the text.
 */
import type { DateTimeSelection } from './useDateTime'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useDateTime } from './useDateTime'

// 15 March 2026 is a Sunday, the last day of the week that begins on 2026-03-09.
beforeEach(() => void vi.setSystemTime(new Date(2026, 2, 15, 10)))

function mountChooser(showDayTab = true) {
  const props = reactive({ initialDate: '2020-01-01', showDayTab, showWeekTab: true, showMonthTab: true, showYearTab: true })
  const tabChanges: DateTimeSelection[] = []
  const confirms: DateTimeSelection[] = []
  const { state } = mountPage(() => useDateTime(props, { onTabChange: tabChanges.push.bind(tabChanges), onConfirm: confirms.push.bind(confirms) }))
  return { ...state, props, tabChanges, confirms }
}

it('announces the current period of its first tab when mounted', () => {
  expect(mountChooser().tabChanges).toMatchObject([{ index: 0, tabsValue: 'day', text: '2026-03-15', value: ['2026-03-15'] }])
  expect(mountChooser(false).tabChanges).toMatchObject([{ index: 0, tabsValue: 'week', tabs: [{ label: '周' }, { label: '月' }, { label: '年' }] }])
})

// 2024-04-08 lies 100 weeks before 2026-03-09, which makes it the last entry of a list of 101
// weeks.
it.each([
  ['week', ['2026-03-09', '2026-03-15'], '2024-04-08', '2024-04-08 至 2024-04-14', ['2024-04-08', '2024-04-14']],
  ['month', ['2026-03-01'], '2024-03', '2024-03', ['2024-03-01']],
  ['year', [2026], '1970', '1970', [1970]],
] as const)('begins with the current %s and hands out the one picked', (kind, current, picked, text, value) => {
  const { switchTo, pick, start, tabChanges, confirms } = mountChooser()
  switchTo(kind)
  pick(picked)
  // Entry 0 came from mounting, entry 1 from `switchTo`.
  expect(tabChanges[1]).toMatchObject({ tabsValue: kind, value: current })
  expect(confirms).toMatchObject([{ tabsValue: kind, text, value }])
  expect(start.value).toBe(picked)
})

it('shows a date that its host sets later, without an event', async () => {
  const { props, text, tabChanges, confirms } = mountChooser()
  props.initialDate = '2026-01-02'
  await nextTick()
  // The one tab change counted here is that of mounting.
  expect([text.value, tabChanges.length, confirms.length]).toEqual(['2026-01-02', 1, 0])
})
