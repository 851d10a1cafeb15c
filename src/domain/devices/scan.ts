import { WATCH_MODELS } from '../watch/watchModels'

/** A device is of a kind when its advertised name contains one of the kind's fragments. */
export const watchDeviceNames = [...Object.values(WATCH_MODELS).flat(), 'HUAWEI', 'GJ-SH-01']
export const iotDeviceNames = ['VE', 'GBF', 'VI-ZU']

export const hasFragment = (name: string, fragments: readonly string[]) => fragments.some(fragment => name.includes(fragment))

/** In dBm. Phones also report figures such as 0 or 127, which say nothing of the distance. */
const isReliable = (signal?: number): signal is number => signal !== undefined && signal >= -100 && signal <= -30
const strengthOf = ({ RSSI }: { RSSI?: number }) => isReliable(RSSI) ? RSSI : -Infinity

/** The strongest reliable signal first. The newcomer goes behind its equals, and the others keep their order. */
export function insertBySignal<Device extends { RSSI?: number }>(devices: Device[], device: Device) {
  const place = devices.filter(listed => strengthOf(listed) >= strengthOf(device)).length
  return [...devices.slice(0, place), device, ...devices.slice(place)]
}

/** A mattress's code reads "IMEI:…,SN:…". Empty for any other text. */
export function mattressSnIn(code: string) {
  const { IMEI, SN }: Record<string, string | undefined> = Object.fromEntries(code.split(',').map(pair => pair.split(':')))
  return (IMEI && SN) || ''
}
