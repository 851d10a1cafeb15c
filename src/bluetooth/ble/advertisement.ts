import type { ScannedBleDevice } from './types'

const MAC_LENGTH = 6

/** Where each maker puts the address in its manufacturer data. The first rule that fits the name holds. */
const MAC_RULES = [
  { names: ['GBF'], start: 5, reversed: false },
  { names: ['VE'], start: 7, reversed: true },
  { names: ['X5', 'ET620'], start: 2, reversed: true },
  { names: ['T1', '2203', 'GJ-SH-01', 'Q2', 'Q3', 'Q5'], start: 2, reversed: false },
]

/** How a bound device is recognised on phones that hide MAC addresses. Without a rule it is the system's id. */
export function getMacFromAdvertisement({ name, byteString, deviceId }: Partial<ScannedBleDevice>) {
  const rule = MAC_RULES.find(({ names }) => names.some(fragment => name?.includes(fragment)))
  if (!rule || !byteString)
    return deviceId ?? ''
  const bytes = byteString.split(' ').slice(rule.start, rule.start + MAC_LENGTH).map(byte => byte.padStart(2, '0'))
  return (rule.reversed ? bytes.reverse() : bytes).join(':').toUpperCase()
}
