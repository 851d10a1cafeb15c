// Who is who. The simulated devices in the browser read this too, so it imports nothing.

export const FATHER = 1001
export const MOTHER = 1002
export const DAUGHTER = 1003
/** The father's brother, who has not yet accepted his application. */
export const UNCLE = 1004

export interface WatchLabel {
  /** The model code. */
  model: string
  /** Upper case, with colons. */
  mac: string
  serial: string
}

export const FATHERS_WATCH: WatchLabel = { model: 'T1', mac: 'C4:7F:51:0A:3B:21', serial: 'T1260318001' }
export const MOTHERS_WATCH: WatchLabel = { model: 'X3', mac: 'D8:2A:6C:14:9E:52', serial: 'X3260402017' }
export const FATHERS_SCALE = { name: 'VE-Vadiz', mac: 'E4:15:F6:70:2C:8D' }

export const watchNameOf = ({ model, mac }: WatchLabel) => `${model}-${mac.slice(-5).replace(':', '')}`

/** The fields of a profile that has this watch bound. */
export function bindingOf(watch: WatchLabel) {
  return { watchType: 0, deviceType: watch.model, bluetooth: watch.mac, deviceId: watch.serial, watchName: watchNameOf(watch) } as const
}
