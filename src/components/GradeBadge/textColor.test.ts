/*
 * Checks textColorOn on either side of its luminance limit.
 */
import { expect, it } from 'vitest'
import { colors } from '@/theme'
import { textColorOn } from './textColor'

it('writes dark on a pale ground and white on any other', () => {
  expect(['#81E8D7', '#fc7867', '#fd0'].map(textColorOn)).toEqual(Array.from({ length: 3 }).fill(colors.ink.DEFAULT))
  // For 'red' the luminance is NaN, which fails the comparison.
  expect(['#333', '#087F8C', 'red'].map(textColorOn)).toEqual(['#FFFFFF', '#FFFFFF', '#FFFFFF'])
})
