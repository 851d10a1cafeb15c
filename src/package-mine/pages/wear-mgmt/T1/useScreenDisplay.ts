/*
 * Reads the T1 watch's screen settings on load and offers them as two rows and a setter for the
 * brightness. The rows stay empty until the watch has answered. A change of one value is written
 * together with the other two.
 */
import type { FeatureRow } from '../featureRow'
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { useSetting } from '../useSetting'

const CLOCKS = [{ value: 1, label: '12时制' }, { value: 0, label: '24时制' }]

const ask = watchInvoker<T1WatchManager>()

export function useScreenDisplay() {
  const { setting: screen, status, isBusy, load, change } = useSetting({
    name: 'T1屏幕参数',
    async read() {
      const { raiseHandCheck, timeFormat, brightnessLevel } = await ask({ method: 'getWatchBasicInfo' })
      return { raisesWrist: raiseHandCheck, clock: timeFormat, brightness: brightnessLevel }
    },
    // The watch takes these under other names than it reports them: raiseHandCheck goes back as
    // WRSFlag, 1 or 0.
    write: ({ raisesWrist, clock, brightness }) => ask({ method: 'setWatchBasicInfo', params: { WRSFlag: raisesWrist ? 1 : 0, timeFlag: clock, SBLevel: brightness } }),
  })
  onLoad(load)

  const rows = computed((): FeatureRow[] => screen.value
    ? [
        { ...subjects.raiseWrist, hasSwitch: true, isOn: screen.value.raisesWrist, isDisabled: isBusy.value, tap: () => change({ raisesWrist: !screen.value?.raisesWrist }) },
        { ...subjects.clock, options: CLOCKS, chosen: screen.value.clock, choose: clock => clock === screen.value?.clock || change({ clock }) },
      ]
    : [])

  // Picking the brightness that is already set ends at the comparison, so nothing is sent.
  return { screen, status, load, rows, setBrightness: (brightness: number) => brightness === screen.value?.brightness || change({ brightness }) }
}
