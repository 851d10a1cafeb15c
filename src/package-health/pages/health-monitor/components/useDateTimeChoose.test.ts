import type { PeriodKind } from '@/components/pickers/periodKinds'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { storage } from '@/utils/storage'
import { MOTHER } from '~demo/server/data/people'
import { mountPage } from '~tests/unit/page'
import { periodDetail, useDateTimeChoose } from './useDateTimeChoose'

beforeEach(() => void vi.setSystemTime(new Date(2026, 11, 15, 10)))

function mountChooser(given: object = {}, actTime?: string) {
  storage.set('userInfoBean', JSON.stringify({ userInfo: { actTime } }))
  const props = reactive({ type: 'day' as PeriodKind, showDay: true, showWeek: true, showMonth: true, showYear: true, minDate: 0, maxDate: 0, weekCount: 0, ...given })
  const changes: string[] = []
  return { ...mountPage(() => useDateTimeChoose(props, ({ text }) => changes.push(text))).state, props, changes }
}

it.each([
  ['day', '2026-03-09', '2026年3月9日（周一）', ['2026-03-09', '2026-03-09']],
  ['week', '2026-03-15', '2026年3月9日 - 3月15日', ['2026-03-09', '2026-03-15']],
  ['week', '2026-01-01', '2025年12月29日 - 2026年1月4日', ['2025-12-29', '2026-01-04']],
  ['month', '2026-03-31', '2026年3月', ['2026-03', '2026-03']],
  ['year', '2026', '2026年', ['2026', '2026']],
] as const)('names the %s of %s', (kind, moment, text, value) => {
  expect(periodDetail(kind, moment)).toEqual({ type: kind, text, value, startDate: value[0], endDate: value[1] })
})

it('announces each period once, and stays near the picked day when the kind changes', async () => {
  const { pick, switchTo, props, changes } = mountChooser()
  pick('2026-05-20')
  switchTo('month')
  for (const type of ['month', 'year'] as const) {
    props.type = type
    await nextTick()
  }
  expect(changes).toEqual(['2026年12月15日（周二）', '2026年5月20日（周三）', '2026年5月', '2026年'])
})

it.each([['month', '2026-05'], ['year', '2026']] as const)('goes from the %s of the activation to its day, not to one before it', (type, picked) => {
  const { pick, switchTo, detail } = mountChooser({ type }, '2026-05-06 08:00:00')
  pick(picked)
  switchTo('day')
  expect(detail.value.startDate).toBe('2026-05-06')
})

it('begins with a kind that it offers, and no later than its latest day', () => {
  expect(mountChooser({ showDay: false, showWeek: false, maxDate: new Date(2026, 5, 1).getTime() }).changes).toEqual(['2026年6月'])
})

it.each([
  [{ type: 'day' }, undefined, '1970-01-01'],
  [{ type: 'day' }, '昨天', '1970-01-01'],
  [{ type: 'day' }, '2020-05-06 08:00:00', '2020-05-06'],
  [{ type: 'day', userId: MOTHER }, '2020-05-06 08:00:00', '1970-01-01'],
  [{ type: 'month' }, '2020-05-06 08:00:00', '2024-12-01'],
  [{ type: 'month' }, '2026-05-06 08:00:00', '2026-05-06'],
  [{ type: 'year' }, undefined, '2017-01-01'],
  [{ minDate: new Date(2019, 0, 2).getTime() }, '2026-05-06', '2019-01-02'],
])('with %j and an activation on %s goes back to %s', (props, actTime, day) => {
  expect(mountChooser(props, actTime).earliest.value).toBe(day)
})

it('lists the weeks from this one back to the first whole one after the activation', () => {
  expect(mountChooser({ type: 'week' }).weeks.value).toHaveLength(52)
  expect(mountChooser({ type: 'week' }, '2026-12-02 09:00:00').weeks.value?.map(week => week.start)).toEqual(['2026-12-14', '2026-12-07'])
  expect(mountChooser({ type: 'week' }, '2026-11-30 09:00:00').weeks.value?.at(-1)?.start).toBe('2026-11-30')
})
