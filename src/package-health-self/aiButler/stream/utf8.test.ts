/*
 * Checks the repair of misread text and the chunk decoder, both with the platform's `TextDecoder`
 * and with the app's own decoding.
 */
import { Buffer } from 'node:buffer'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { decodeUtf8Bytes } from '@/utils/utf8'
import { createChunkDecoder, repairMisdecodedUtf8 } from './utf8'

const misread = (text: string) => Buffer.from(text).toString('latin1')
afterEach(() => vi.unstubAllGlobals())

describe.each([TextDecoder, undefined])('with the decoder %o', (decoder) => {
  it('repairs Chinese that was read as Latin-1, and nothing else', () => {
    vi.stubGlobal('TextDecoder', decoder)
    expect(repairMisdecodedUtf8(`血压${misread('正常，120')}`)).toBe('血压正常，120')
    // "36.5°C" is no valid UTF-8, and "café" decodes well but holds no Chinese, so both stay as
    // they came.
    for (const text of ['体温36.5°C', misread('café')])
      expect(repairMisdecodedUtf8(text)).toBe(text)
    expect(repairMisdecodedUtf8(null)).toBe('')
  })

  it('decodes characters of every length byte by byte', () => {
    vi.stubGlobal('TextDecoder', decoder)
    const decode = createChunkDecoder()
    // Ten bytes make ten calls; the six that complete no character give empty strings, which the
    // filter drops.
    expect([...Buffer.from('a°血💡')].map(byte => decode(Uint8Array.of(byte))).filter(Boolean)).toEqual(['a', '°', '血', '💡'])
  })
})

it('gives bytes that are no UTF-8 as Latin-1', () => {
  expect(decodeUtf8Bytes([0x61, 0xE9])).toBe('aé')
})
