/*
 * Checks how the stored JSON of a picture's boxes becomes numbers and percent styles.
 */
import { expect, it } from 'vitest'
import { boxesOf } from './landingPage'

it('places the boxes of a picture, and does without those that can not be read', () => {
  const hotConfig = JSON.stringify([{ type: '3', xValue: 10, yValue: '20.5', widthPct: 30, heightPct: 40, zIndex: 2 }])
  expect(boxesOf({ imageUrl: '', hotConfig })).toEqual([{ type: 3, style: { left: '10%', top: '20.5%', width: '30%', height: '40%', zIndex: 2 } }])
  // JSON.parse throws on the cut-off text, and the catch turns that into an empty list.
  expect(boxesOf({ imageUrl: '', hotConfig: '[{"type":3' })).toEqual([])
  expect(boxesOf({ imageUrl: '' })).toEqual([])
})
