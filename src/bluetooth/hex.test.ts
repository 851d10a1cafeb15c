/*
 * Checks the hex conversion both ways, including a subarray that must not show its neighbours.
 */
import { expect, it } from 'vitest'
import { bytesToHex, hexToBytes } from './hex'

it('writes only the bytes in view, each with two digits', () => {
  const bytes = Uint8Array.of(0x00, 0x0A, 0xFF, 0x01)
  expect([bytes.buffer, bytes.subarray(1, 3), [1, 0xAB], []].map(bytesToHex)).toEqual(['00 0A FF 01', '0A FF', '01 AB', ''])
})

it('reads whole bytes and nothing else', () => {
  expect([...hexToBytes(' 0aFf\n01 ')]).toEqual([10, 255, 1])
  expect(() => hexToBytes('01 2')).toThrow('偶数')
  // Four characters remain without the space, so the length check passes and the G is caught.
  expect(() => hexToBytes('01 2G')).toThrow('无效')
})
