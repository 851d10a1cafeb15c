import { createHash } from 'node:crypto'
import { expect, it, onTestFinished, vi } from 'vitest'
import { passwordDigest } from './passwordDigest'

it.each(['', 'kestova1', '100% a&b\n', '密码é😀'])('digests %j as the back end does, on a phone without TextEncoder', (password) => {
  vi.stubGlobal('TextEncoder', undefined)
  onTestFinished(() => void vi.unstubAllGlobals())
  expect(passwordDigest(password)).toBe(createHash('md5').update(password).digest('hex'))
})
