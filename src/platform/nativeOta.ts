// The closed modules that upgrade the rings and the X3. They download the firmware and make their own link to the watch.
import { findPlugin } from '#phone/plugin'

/** Takes one of the records of `bluetooth/driver/ota.ts`. */
type Tell = (record: any) => void

export interface NativeOta {
  /** Tells of the progress many times, and of one outcome. */
  startOTAByJs: (firmware: { deviceId: string, firmwareUrl: string }, onProgress: Tell, onSuccess: Tell, onFail: Tell) => void
  stopOTAByJs: (onSuccess: Tell, onFail: Tell) => void
}

/** For the Q3 and Q5. Nothing in an app that was packed without it. */
export const yhOta = () => findPlugin<NativeOta>('yh-ota')
/** For the X3. */
export const x3Ota = () => findPlugin<NativeOta>('x3-ota')
