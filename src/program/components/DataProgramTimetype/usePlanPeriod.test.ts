/*
 * Checks which period is chosen, and which weeks are offered, as the kind, the plan and the last
 * date change. The props are reactive, so a test can change them after the composable has started.
 * What follows from that shows only once the watchers have run, hence nextTick before such checks.
 */
import type { PlanRange } from './usePlanPeriod'
import { expect, it } from 'vitest'
import { nextTick, reactive } from 'vue'
import { formatNow } from '@/utils/DateUtils'
import { usePlanPeriod } from './usePlanPeriod'

function chooser(given: Partial<PlanRange> = {}) {
  const props = reactive({ lastDate: '2024-05-09', startTime: '2024-05-08 09:30:00', endTime: '2024-05-14', ...given })
  return { props, ...usePlanPeriod(props) }
}

const [LATER, EARLIER] = ['2024-05-13至2024-05-19', '2024-05-06至2024-05-12']

// The last date, 9 May 2024, falls in the week of 6 May. In the second case 1 June lies outside
// both weeks, so the latest is chosen. A plan that ends in the week before it starts, or whose end
// is no date, offers none.
it.each([
  [{}, [LATER, EARLIER], EARLIER],
  [{ lastDate: '2024-06-01', endTime: '2024-05-13' }, [LATER, EARLIER], LATER],
  [{ startTime: '2024-05-05', endTime: '2024-05-05' }, ['2024-04-29至2024-05-05'], '2024-04-29至2024-05-05'],
  [{ endTime: '2024-05-05' }, [], ''],
  [{ endTime: '长期' }, [], ''],
])('with %j offers the weeks %j', (given, texts, chooseDate) => {
  const { switchTo, weeks } = chooser(given)
  expect(switchTo('week')).toEqual({ dateType: 'week', chooseDate })
  expect(weeks.value?.map(week => week.text)).toEqual(texts)
})

it('begins each kind at the last date, whatever was picked', () => {
  const { chooseDate, pick, switchTo } = chooser({ endTime: '2024-07-01' })
  expect([chooseDate.value, pick('2024-06-20')]).toEqual(['2024-05-09', { chooseDate: '2024-06-20' }])
  expect(switchTo('month')).toEqual({ dateType: 'year-month', chooseDate: '2024-05' })
  switchTo('week')
  expect(pick('2024-05-13')).toEqual({ chooseDate: LATER })
  expect(switchTo('day')).toEqual({ dateType: 'date', chooseDate: '2024-05-09' })
})

it('follows a plan that comes later, and keeps its limits when that goes again', async () => {
  const { props, limits, chooseDate, switchTo } = chooser({ startTime: '' })
  expect(limits.value).toEqual({ min: '1970-02-01', max: formatNow('YYYY-MM-DD') })
  switchTo('week')
  await nextTick()
  // The second pass empties the start again: the range last read must stand.
  for (const startTime of ['2024-05-08', '']) {
    props.startTime = startTime
    await nextTick()
    expect([limits.value, chooseDate.value]).toEqual([{ min: '2024-05-08', max: '2024-05-14' }, EARLIER])
  }

  switchTo('month')
  await nextTick()
  props.lastDate = '2024-06-02'
  await nextTick()
  expect(chooseDate.value).toBe('2024-06')
})
