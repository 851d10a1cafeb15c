import { expect, it } from 'vitest'
import { emitAppEvent } from '@/events'
import { mountPage } from '~tests/unit/page'
import { useServiceOrder } from './useServiceOrder'

it.each([['ABCDEFGHJKLM', 1], ['another card', 0]])('offers a card until it is activated, and not when that was %s', (activated, isExchange) => {
  const { order } = mountPage(useServiceOrder, { bean: JSON.stringify({ subject: '8', exchangeCode: 'ABCDEFGHJKLM', isExchange: 0 }) }).state
  emitAppEvent('closeDetail', activated)
  expect(order.value?.isExchange).toBe(isExchange)
})
