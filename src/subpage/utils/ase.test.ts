import { expect, it, vi } from 'vitest'
import { Encrypt } from './ase'

it('writes an id in whole blocks under the key', () => {
  vi.stubEnv('VITE_SHARE_LINK_KEY', '0123456789abcdef')
  // The same as `printf 1001 | openssl enc -aes-128-ecb -K 30313233343536373839616263646566 | xxd -p`.
  expect(Encrypt('1001')).toBe('9589c6707ce382e2024c85d5fa725f3e')
  expect([15, 16].map(digits => Encrypt('1'.repeat(digits)).length)).toEqual([32, 64])
  vi.stubEnv('VITE_SHARE_LINK_KEY', '')
  expect(Encrypt('1001')).toBe('')
})
