import type { TongueOrder } from '@/domain/tongue/order'
import { expect, it } from 'vitest'
import { emitAppEvent } from '@/events'
import { mountPage } from '~tests/unit/page'
import { useTongueComparison } from './useTongueComparison'

const report = (id: number, constitutionNames: string): TongueOrder => ({ id, orderNo: `T${id}`, realName: '陈&100%', status: 5, tongueResultJson: { constitutionNames } })

it('compares with one other report until it is cancelled', () => {
  const { state } = mountPage(useTongueComparison, { data: JSON.stringify(report(1, '气虚质')) })
  const shownRows = () => state.tables.value.map(({ rows }) => rows.length)
  expect(state.first.value?.realName).toBe('陈&100%')

  emitAppEvent('addReport', report(2, '平和质'))
  state.showsDifferencesOnly.value = true
  expect(shownRows()).toEqual([1, 0, 0])

  state.cancel()
  expect([state.second.value, state.showsDifferencesOnly.value, shownRows()]).toEqual([undefined, false, [3, 5, 6]])
})
