/*
 * Checks the payload encryption against Node's own AES, then its round trip with the default key
 * and with a given one.
 */
import { createDecipheriv } from 'node:crypto'
import { expect, it } from 'vitest'
import { scaleSettings } from '../settings'
import { decryptPayload, encryptPayload } from './payloadCipher'

it('encrypts what any AES can read', () => {
  const record = { resistance_50: 512, name: '陈建国' }
  const text = encryptPayload(record)
  expect(text).toMatch(/^[\dA-F]+$/)
  // ECB takes no initialisation vector, hence the null.
  const cipher = createDecipheriv('aes-128-ecb', scaleSettings.payloadKey, null)
  expect(cipher.update(text, 'hex', 'utf8') + cipher.final('utf8')).toBe(JSON.stringify(record))
  // Blanks and line breaks around the hex digits must not matter.
  expect(decryptPayload(` ${text}\n`)).toBe(JSON.stringify(record))
  expect(decryptPayload(encryptPayload(record, 'another-16-chars'), 'another-16-chars')).toBe(JSON.stringify(record))
})

it('fails with a key of another length', () => {
  // AES takes keys of 16, 24 or 32 bytes; this one has five.
  expect(() => encryptPayload({}, 'short')).toThrow()
})
