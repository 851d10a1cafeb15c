// The closed modules that upgrade the rings and the X3. They download the firmware and make their own link to the watch.
import { nativePlugin } from './nativePlugin'

export interface NativeOta {
  /** Calls `onProgress`, `onSuccess` and `onFail` of the record. */
  startOTAByJs: (options: object) => void
  stopOTAByJs: (callbacks: object) => void
}

/** For the Q3 and Q5. Nothing in an app that was packed without it. */
export const yhOta = () => nativePlugin<NativeOta>('yh-ota')
/** For the X3. */
export const x3Ota = () => nativePlugin<NativeOta>('x3-ota')
