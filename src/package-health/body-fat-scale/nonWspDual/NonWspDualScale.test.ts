/*
 * Checks which sequences of packets yield a body composition result. The packets are handed to the
 * connected scale's callback one by one, each awaited, so they are handled in the order of the
 * table. A result needs a steady, current weight, then a whole first part, then a whole second
 * part.
 */
import { expect, it } from 'vitest'
import { VendorServiceScale } from '~demo/devices/scales/dual/vendorService'
import { connectScale } from '~tests/unit/scales'
import { runFor } from '~tests/unit/virtualTime'

/**
 * Bytes 11 and 12 hold 0x0578, which is 1400 steps of 0.05, or 70. Flag byte 0x08 marks the weight
 * as steady.
 */
const WEIGHT = [0xA4, 0x0E, 0x08, 0xAA, 0xEA, 0x07, 5, 12, 7, 4, 5, 0x78, 0x05, 0]
const FIRST = [0xA5, 0x14, 1, 0xF4, 0x01, 0xAE, 0x01, 240, 0, 0xDC, 0, 0x26, 0x02, 0x90, 0x01, 0xDC, 0x05, 52, 0, 0]
const SECOND = [0xA5, 0x13, 2, 72, 28, 9, 60, 5, 0xBE, 0, 160, 0, 0x20, 0x03, 0xE8, 0x03, 0x1A, 0x04, 0]
/**
 * 0xF5 makes the resistance 501 in place of 500, which tells whether the later first part won.
 */
const OTHER_FIRST = Object.assign([...FIRST], { 3: 0xF5 })
const STORED_WEIGHT = Object.assign([...WEIGHT], { 2: 0x0C })
const SETTLING_WEIGHT = Object.assign([...WEIGHT], { 2: 0, 11: 0xF6, 12: 0x01 })

it.each([
  ['the parts in order', [WEIGHT, FIRST, SECOND], 500],
  ['a part told again', [WEIGHT, FIRST, OTHER_FIRST, SECOND, SECOND], 501],
  ['no first part', [WEIGHT, SECOND], undefined],
  ['no second part', [WEIGHT, FIRST, WEIGHT, SECOND], undefined],
  ['no weight', [FIRST, SECOND], undefined],
  ['no weight but that of stepping on', [SETTLING_WEIGHT, FIRST, SECOND], undefined],
  ['the weight of the body before', [STORED_WEIGHT, FIRST, SECOND, FIRST, SECOND], undefined],
  ['a first part cut short', [WEIGHT, FIRST.slice(0, 18), SECOND], undefined],
  ['a second part cut short', [WEIGHT, FIRST, SECOND.slice(0, 17)], undefined],
])('makes a result of what has arrived whole: %s', async (_, packets, resistance50) => {
  const { api, device, heard } = await connectScale(new VendorServiceScale('E4:15:F6:70:2C:8D'))
  await runFor(4000)
  for (const data of packets)
    await api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  // Expects a single event even where the second part came twice.
  expect(heard('onGetRawScaleData').map(({ weight, resistance50 }) => [weight, resistance50])).toEqual(resistance50 ? [[70, resistance50]] : [])
})
