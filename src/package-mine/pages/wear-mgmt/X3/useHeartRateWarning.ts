/*
 * Holds the X3 watch's heart rate warning, which comes from the query and isn't read from the
 * watch. A toggle is written at once, a new limit only while the warning is on.
 */
import type { X3HeartRateWarning } from '@/bluetooth/x3/protocol/records'
import type { X3WatchManager } from '@/bluetooth/x3/X3WatchManager'
import { onLoad } from '@dcloudio/uni-app'
import { watchInvoker } from '@/bluetooth/runtime'
import { readJsonQuery, readQuery } from '@/utils/route'
import { switchedText } from '../feedback'
import { useSetting } from '../useSetting'

const ask = watchInvoker<X3WatchManager>()
const USUAL_LIMIT = 100

export function useHeartRateWarning() {
  const { setting: warning, isBusy, change } = useSetting({
    name: 'X3心率预警',
    initial: { isOn: false, limit: USUAL_LIMIT },
    // Both values go with each write, so a limit chosen while off arrives with the next switch on.
    write: ({ isOn, limit }) => ask({ method: 'setHeartRateWarning', params: { warningSwitch: isOn ? 1 : 0, threshold: limit } }),
  })

  onLoad((query) => {
    const { warningSwitch, threshold } = readJsonQuery<Partial<X3HeartRateWarning>>(readQuery(query).data) ?? {}
    // A warningSwitch other than 1 is off, and a threshold of 0 or none becomes 100.
    warning.value = { isOn: warningSwitch === 1, limit: threshold || USUAL_LIMIT }
  })

  async function choose(limit: number) {
    if (warning.value.isOn)
      await change({ limit })
    else
      // It goes to the watch when the warning is next switched on.
      warning.value.limit = limit
  }

  return { warning, isBusy, toggle: (isOn: boolean) => change({ isOn }, switchedText(isOn)), choose }
}
