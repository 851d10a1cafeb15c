import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBodyComparison } from './useBodyComparison'

it('keeps the compared day before the chosen one, and no former figures under a new date', async () => {
  signInAs(FATHER)
  const { days, comparison, newest, status, choose } = mountPage(useBodyComparison, { userId: `${FATHER}` }).state
  await vi.waitUntil(() => status.value === 'loaded')
  expect(comparison.value).toContainEqual(expect.objectContaining({ label: '体重', change: -1 }))

  host.intercept = () => envelope({ code: 500 })
  const dayBefore = days.compareDate
  await choose({ date: dayBefore })
  expect(days.date).toBe(dayBefore)
  expect(days.compareDate < dayBefore).toBe(true)
  expect([comparison.value, status.value]).toEqual([undefined, 'failed'])
  expect(newest.value[0].value).not.toBe('--')
})
