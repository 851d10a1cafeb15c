import { expect, it } from 'vitest'
import { advisedPrice } from './healthAdvice'

it.each([
  [{ price: 12.5 }, '12.50'],
  [{ price: '0.00' }, '免费'],
  [{ price: null }, '免费'],
  [{ price: 9, isFree: true }, '免费'],
  [{}, '--'],
  [{ price: '面议' }, '--'],
])('prices %j at %s', (goods, text) => {
  expect(advisedPrice({ id: 1, ...goods })).toBe(text)
})
