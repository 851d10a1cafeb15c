/*
 * Checks how advertisements are sorted into scale families and how an address and a signal level
 * are read from them. Two helpers build the input, so the cases differ just in name, services,
 * size and last byte.
 */
import { expect, it } from 'vitest'
import { heightWeightAdvertVariant, isCommonScaleAdvertisement, isWspCommonRuleTargetDevice, macBackwardsFrom, rssiLevel } from './advertisement'

/**
 * The size counts the whole list: sized(20) is two 0xFF, 17 zeros and the last byte.
 */
const sized = (size: number, last = 0) => [0xFF, 0xFF, ...Array.from<number>({ length: size - 3 }).fill(0), last]
const advertised = (bluetoothName: string, services: string[], manufacturer: number[]) => ({ bluetoothName, services, manufacturer })

// With 181D as the sole service, a list must have 10 to 16 bytes; with FFF0 it has no upper bound,
// so 20 bytes pass there while 17 fail here.
it.each([
  ['VE-Vadiz', ['FFF0'], sized(20), true],
  ['VE-Vadiz', ['0000fff0-0000-1000-8000-00805f9b34fb'], sized(10), true],
  ['VE-Vadiz', ['FFF0'], sized(9), false],
  ['VE-Vadiz', ['181D'], sized(12), true],
  ['VE-Vadiz', ['181D'], sized(17), false],
  ['VI-ZU', ['FFF0'], sized(20), false],
  ['VE-Vadiz', ['FFF0'], [0xFF, 0xFE, ...sized(18)], false],
])('tells whether %s with %s is a scale of the common kind', (name, services, manufacturer, isOne) => {
  expect(isCommonScaleAdvertisement(advertised(name, services, manufacturer))).toBe(isOne)
})

it('knows the scales that know their users, and those that measure the height', () => {
  expect([17, 16].map(size => isWspCommonRuleTargetDevice(advertised('Hi-1', ['FFA0'], sized(size))))).toEqual([true, false])
  // The third case fails by length: 13 bytes are one too few, although 0x50 is an accepted last
  // byte.
  const variants = [['VI-ZU', sized(14, 0x53)], ['VI-ZU', sized(14, 0x51)], ['VI-ZU', sized(13, 0x50)], ['K12H000123', []]] as const
  expect(variants.map(([name, manufacturer]) => heightWeightAdvertVariant(advertised(name, [], [...manufacturer])))).toEqual([1, 0, 0, 2])
})

it('reads an address backwards, and the signal in bars', () => {
  // Six bytes are taken from index 1, so the leading 0 and the trailing 9 stay out of the address.
  expect(macBackwardsFrom([0, 0x8D, 0x2C, 0x70, 0xF6, 0x15, 0x04, 9], 1)).toBe('04:15:F6:70:2C:8D')
  expect([-101, -100, -86, -85, -70, -56, -55].map(rssiLevel)).toEqual([0, 1, 1, 2, 3, 3, 4])
})
