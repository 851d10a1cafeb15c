import { onShow } from '@dcloudio/uni-app'
import { customRef, shallowRef } from 'vue'

/**
 * The `time` that a form records: the present one, until the user or the record being corrected sets another.
 * It asks the clock at every look, so a form that was opened yesterday sends the moment at which it is sent.
 */
export function usePresentTime<Time>(present: () => Time) {
  const chosen = shallowRef<Time>()
  const time = customRef<Time>((track, trigger) => {
    onShow(() => trigger())
    return {
      get() {
        track()
        return chosen.value ?? present()
      },
      set: picked => void (chosen.value = picked),
    }
  })
  return { time, followClock: () => void (chosen.value = undefined) }
}
