// Who is who. The simulated devices in the browser read this too, so it imports nothing.

export const FATHER = 1001
export const MOTHER = 1002
export const DAUGHTER = 1003
/** The father's brother, who has not yet accepted his application. */
export const UNCLE = 1004

/** In cm. */
export const HEIGHTS: Record<number, number> = { [FATHER]: 171, [MOTHER]: 158, [DAUGHTER]: 164, [UNCLE]: 169 }

/** Counted back from the demo's start. */
export const REGISTERED_DAYS_AGO: Record<number, number> = { [FATHER]: 430, [MOTHER]: 415, [DAUGHTER]: 260, [UNCLE]: 12 }

export interface WatchLabel {
  /** The model code. */
  model: string
  /** Upper case, with colons. */
  mac: string
  serial: string
}

export const FATHERS_WATCH: WatchLabel = { model: 'T1', mac: 'C4:7F:51:0A:3B:21', serial: 'T1260318001' }
export const MOTHERS_WATCH: WatchLabel = { model: 'X3', mac: 'D8:2A:6C:14:9E:52', serial: 'X3260402017' }
/** One of each family, which no one has bound. */
export const FREE_WATCHES: WatchLabel[] = [
  { model: 'T1', mac: 'C4:7F:51:6E:80:88', serial: 'T1260520114' },
  { model: 'X3', mac: 'D8:2A:6C:39:57:A6', serial: 'X3260520231' },
  { model: 'X5', mac: 'F2:61:9B:25:C4:70', serial: 'X5260520348' },
  { model: 'HUAWEI_10', mac: 'A8:3B:76:5C:17:E3', serial: 'HUAWEI10260520465' },
]
export const FATHERS_SCALE = { name: 'VE-Vadiz', mac: 'E4:15:F6:70:2C:8D' }

/** Of the meters whose codes can be scanned. */
export const SERIAL_NUMBERS = { free: 'G2605220417', mattress: 'M2605300652', butlers: 'B2601150933', strangers: 'G2603080275', fathers: 'B2504120158' }

/** On cards that no one has used yet. */
export const PRINTED_CODES = { tongue: 'SHEZHEN26ABC', screening: 'FANGAI26XYZ8' }
/** The code among the father's rights that opens a health service card. */
export const FATHERS_HEALTH_CARD = 'VANTQR26CARD'

export const watchNameOf = ({ model, mac }: WatchLabel) => `${model}-${mac.slice(-5).replace(':', '')}`

/** The fields of a profile that has this watch bound. */
export function bindingOf(watch: WatchLabel) {
  return { watchType: 0, deviceType: watch.model, bluetooth: watch.mac, deviceId: watch.serial, imei: null, watchName: watchNameOf(watch) } as const
}

/** Watches that report over the mobile network, and never to the phone. */
export const FOUR_G_MODELS = ['X2', 'A3', 'T2', 'A2', 'H18', 'H19', 'ZE12']

/** The fields of a profile that has the wearer's own 4G watch of this model bound. */
export function fourGBindingOf(model: string, wearerId: number) {
  const imei = `8675300${FOUR_G_MODELS.indexOf(model)}${String(wearerId).padStart(7, '0')}`
  return { watchType: 1, deviceType: model, bluetooth: null, deviceId: imei, imei, watchName: `${model}-${imei.slice(-4)}` } as const
}
