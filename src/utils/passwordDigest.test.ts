/*
 * Compares the digest with Node's own MD5 for texts of awkward lengths and characters, while the
 * two globals that old phones lack are taken away.
 */
import { createHash } from 'node:crypto'
import { expect, it, onTestFinished, vi } from 'vitest'

it('digests as the back end does, on a phone without TextEncoder and BigInt', async () => {
  vi.stubGlobal('TextEncoder', undefined)
  vi.stubGlobal('BigInt', undefined)
  onTestFinished(() => void vi.unstubAllGlobals())
  // Loaded only now: the library must not need them at its start either.
  const { passwordDigest } = await import('./passwordDigest')

  // The closing takes 9 bytes: 55 + 9 fills one block of 64 exactly, 56 + 9 needs a second.
  const aroundBlockEnds = [55, 56, 63, 64, 120].map(length => 'x'.repeat(length))
  for (const password of ['', 'kestova1', '100% a&b\n', '密码é😀', ...aroundBlockEnds])
    expect(passwordDigest(password), password).toBe(createHash('md5').update(password).digest('hex'))
})
