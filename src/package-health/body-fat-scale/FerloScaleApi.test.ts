/*
 * Checks which scale family is chosen for a device from its Bluetooth name, its services and its
 * manufacturer data. Each row describes one advertisement and names the expected class, or
 * undefined where no family accepts it. The whole list of families takes part, so a row also
 * covers the choice between several that would accept.
 */
import type { ScaleNativeDevice } from './api/device'
import { expect, it } from 'vitest'
import { FerloScaleApi } from './FerloScaleApi'
import { fullUuid } from './vocabulary/uuids'

/** Begins with the vendor's mark. */
function manufacturerData(length: number, bytes: Record<number, number> = {}) {
  // The later object wins, so a row can set single bytes by their index and leave the rest 0. An
  // index beyond `length` would lengthen the array.
  return Object.assign(Array.from<number>({ length }).fill(0), { 0: 0xFF, 1: 0xFF, ...bytes })
}

const EIGHT_ELECTRODES = { 10: 0x10 }

// Neighbouring rows differ in little, to show what decides: with the same name, service and
// length, 0x50 or 0x51 at index 13 gives two different families. The service "FFA0" is accepted
// only in its full form, unless the eight electrodes are set.
it.each<[string, string, string[], number[], string | undefined]>([
  ['an ordinary scale', 'VE-Vadiz', ['FFF0'], manufacturerData(20, { 13: 0x30 }), 'NormalBleScale'],
  ['one with eight electrodes and Wi-Fi', 'VE-Vadiz', ['FFF0', '181D'], manufacturerData(20, EIGHT_ELECTRODES), 'EightElectrodeScale'],
  ['one with Wi-Fi on the standard services', 'Hi-01', ['181D'], manufacturerData(19), undefined],
  ['one with Wi-Fi on the vendor\'s service', 'Hi-01', [fullUuid('FFA0')], manufacturerData(19), 'NonWspDualScale'],
  ['the same, with the service in short', 'Hi-01', ['FFA0'], manufacturerData(19), undefined],
  ['the same with eight electrodes', 'Hi-01', [fullUuid('FFA0')], manufacturerData(19, EIGHT_ELECTRODES), 'EightElectrodeScale'],
  ['one with eight electrodes alone', 'VE-Vadiz', ['FFF0'], manufacturerData(20, { 13: 0x50 }), 'SingleBleEightElectrodeScale'],
  ['the same that knows its users', 'VE-Vadiz', ['FFF0'], manufacturerData(20, { 13: 0x51 }), 'SingleBleEightElectrodeUserScale'],
  ['one with four electrodes that knows its users', 'VE-Vadiz', ['FFF0'], manufacturerData(20, { 13: 0x62 }), 'SingleBleTNScale'],
  ['a height-weight scale', 'VI-ZU', ['ABF0'], manufacturerData(14, { 13: 0x53 }), 'CP30BHeightWeightScale'],
  ['another device of that name', 'VI-ZU', ['ABF0'], manufacturerData(14, { 13: 0x51 }), undefined],
  ['a height-weight scale without data', 'K12H-000017', [], [], 'CP30BHeightWeightScale'],
])('knows %s', (_, bluetoothName, services, manufacturer, family) => {
  // The cast is needed because a row fills only these three fields of a device.
  const found = new FerloScaleApi().getWhatProtocolToApply({ bluetoothName, services, manufacturer } as unknown as ScaleNativeDevice)
  // Compares the class's own name, so renaming a family class means changing its rows.
  expect(found?.name).toBe(family)
})
