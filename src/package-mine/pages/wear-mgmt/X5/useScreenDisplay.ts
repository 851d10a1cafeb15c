/*
 * Gathers the X5's raise-to-wake switch and its screen-off time into two rows of one page. Each
 * has its own `useSetting` and loads by itself, so that one failed read leaves the other usable.
 * `rows` is worked out from both, and a tap reads, switches or opens the picker, depending on what
 * is known so far.
 */
import type { FeatureRow } from '../featureRow'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { watchInvoker } from '@/bluetooth/runtime'
import { choicesWith } from '../steps'
import { subjects } from '../subjects'
import { useSetting } from '../useSetting'

const ask = watchInvoker<VeepooWatchManager>()
const texts = { notRead: '部分设置获取失败，请检查蓝牙连接' }

/** Two settings, of which the watch may tell only one. */
export function useScreenDisplay() {
  const raiseWrist = useSetting({
    name: 'X5抬腕亮屏',
    read: () => ask({ method: 'getRaiseWristScreen' }),
    write: params => ask({ method: 'setRaiseWristScreen', params }),
    texts,
  })

  const choices = ref([5, 10, 15, 30, 60])
  const screenOff = useSetting({
    name: 'X5自动熄屏',
    async read() {
      const setting = await ask({ method: 'getScreenOffDuration' })
      // The watch may hold a duration that is not offered. A 20 turns the list into 5, 10, 15, 20,
      // 30, 60.
      choices.value = choicesWith(setting.duration, choices.value)
      return setting
    },
    write: params => ask({ method: 'setScreenOffDuration', params }),
    texts,
  })

  const load = () => Promise.all([raiseWrist.load(), screenOff.load()])
  onShow(load)

  const isPicking = ref(false)
  const seconds = computed(() => screenOff.setting.value?.duration)

  const rows = computed((): FeatureRow[] | undefined => {
    const isOn = raiseWrist.setting.value?.enabled
    // Being off is an answer too, hence the comparison with `undefined`, while a duration of 0
    // counts as not read. One known setting is enough to show both rows.
    if (isOn === undefined && !seconds.value)
      return undefined
    return [
      isOn === undefined
        ? { ...subjects.raiseWrist, status: '--', tap: raiseWrist.load }
        : { ...subjects.raiseWrist, hasSwitch: true, isOn, isDisabled: raiseWrist.isBusy.value, tap: () => raiseWrist.change({ enabled: !isOn }) },
      seconds.value
        ? { ...subjects.screenOff, status: `${seconds.value}秒`, isDisabled: screenOff.isBusy.value, tap: () => isPicking.value = true }
        : { ...subjects.screenOff, status: '--', tap: screenOff.load },
    ]
  })

  return {
    rows,
    status: computed(() => raiseWrist.status.value === screenOff.status.value ? raiseWrist.status.value : 'loading'),
    load,
    isPicking,
    choices,
    seconds,
    // Choosing the current duration again writes nothing and gives `true`.
    setSeconds: (duration: number) => duration === seconds.value || screenOff.change({ duration }),
  }
}
