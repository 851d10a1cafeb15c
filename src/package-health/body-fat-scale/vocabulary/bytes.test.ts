/*
 * Pins down the byte helpers with worked values: number conversion in both byte orders, weights,
 * scrambled impedances, the checksum and the cutting into frames. The cases sit at the edges, such
 * as the sign bit, a count of zero and an empty list.
 */
import { expect, it } from 'vitest'
import { bytesToHex, bytesToIntBE, bytesToIntLE, crc16Modbus, decodeScaledWeight, intToBytesBE, intToBytesLE, resistanceDecoder, restoreResistanceByte, splitInto16, textToCodes } from './bytes'

it('reads and writes numbers of 32 bits', () => {
  // Reversed, the last list starts with 128, and 128 << 24 sets the sign bit, hence the negative
  // result.
  expect([bytesToIntLE([1, 2]), bytesToIntBE([1, 2]), bytesToIntLE([0, 0, 0, 128])]).toEqual([513, 258, -2147483648])
  // A count of 0 still yields one byte, and the shift drops the fraction of 12.7.
  expect([intToBytesLE(258, 2), intToBytesBE(258, 2), intToBytesLE(5, 0), intToBytesBE(12.7, 2)]).toEqual([[2, 1], [1, 2], [5], [0, 12]])
  // After January 2038
  expect(bytesToHex(intToBytesLE(2_200_000_000, 4))).toBe('00562183')
})

// 0x7530 is 30000, which by 100 gives 300; that is above 250, so it is divided by ten once more
// and becomes 30.
it.each([[0x1B, 0x58, 100, 70], [0x02, 0xBC, 10, 70], [31, 64, undefined, 80], [0x75, 0x30, 100, 30], [0xFF, 0xFF, 100, 65.535]])('weighs %i %i by %s as %s kg', (high, low, divisor, weight) => {
  expect(decodeScaledWeight(high, low, divisor)).toBe(weight)
})

it('restores the scrambled bytes of an impedance', () => {
  // In 0x01 bit 0 moves to bit 4, giving 0x10; in 0x11 both bits are equal, so nothing changes.
  expect([0x01, 0x08, 0x11, 0x28, 0xA5, 0x3C].map(restoreResistanceByte)).toEqual([0x10, 0x20, 0x11, 0x28, 0x9C, 0x2D])
  expect([resistanceDecoder(true)(0x01, 0x08), resistanceDecoder(false)(0x01, 0x08)]).toEqual([4128, 264])
})

it('gives the published check value of CRC-16/MODBUS', () => {
  expect([crc16Modbus(textToCodes('123456789')), crc16Modbus([])]).toEqual([0x4B37, 0xFFFF])
})

it('cuts what is too long for one frame', () => {
  expect(splitInto16(textToCodes('a'.repeat(33))).map(({ length }) => length)).toEqual([16, 16, 1])
})
