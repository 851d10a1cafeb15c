import { expect, it } from 'vitest'
import { shorten } from './shorten'

it('shortens a name between its characters, and counts an emoji as one', () => {
  expect(['陈建国爷爷', '陈建国👴爷', '陈建国👴', ''].map(name => shorten(name, 4))).toEqual(['陈建国爷...', '陈建国👴...', '陈建国👴', ''])
})
