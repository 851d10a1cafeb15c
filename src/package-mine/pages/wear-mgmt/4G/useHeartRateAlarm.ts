/*
 * Runs the page of one heart rate alarm. The record in hrBean is completed to a full warning on
 * load, each change is saved as part of that whole warning, and a saved one is emitted for the
 * list page.
 */
import type { Lite4GHeartRateAlarm } from './heartRateAlarms'
import type { Lite4GHeartRateWarning } from '@/domain/watch/lite4G'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { isOn4G, stateOf4G } from '@/domain/watch/lite4G'
import { emitAppEvent } from '@/events'
import { readQuery } from '@/utils/route'
import { alarmPageOf } from '../heartRateAlarm'
import { BACK_END_TEXTS, useSetting } from '../useSetting'
import { handedOver, numberOr } from './handedOver'
import { dailyLimitFacts } from './switches'

/** The page of one alarm, which gets its values from the page with all of them, and tells it of each change. */
export function useHeartRateAlarm(kind: Lite4GHeartRateAlarm) {
  // Fills in what a record lacks: for fastHeart, an empty one becomes off, hrState 0, limit 120, 3
  // times, 60 minutes. A limit of 0 counts as missing, but hrState needs ?? because 0 is a real
  // kind.
  const warningOf = ({ state, hrState, value, remindCount, intervalTime }: Partial<Lite4GHeartRateWarning>): Lite4GHeartRateWarning => ({
    state: stateOf4G(isOn4G(state)),
    hrState: hrState ?? kind.hrState,
    value: numberOr(kind.usualLimit, value),
    remindCount: numberOr(3, remindCount),
    intervalTime: numberOr(60, intervalTime),
  })

  const { setting: warning, isBusy, change } = useSetting({
    name: `4G${kind.title}`,
    initial: warningOf({}),
    // The request calls the count times; the page and the event keep remindCount.
    write: ({ remindCount, ...rest }) => ApiModel.device.Lite4GHrSetting({ ...rest, times: remindCount }),
    texts: BACK_END_TEXTS,
  })
  onLoad(query => void (warning.value = warningOf(handedOver(readQuery(query).hrBean))))

  async function changeAndTell(part: Partial<Lite4GHeartRateWarning>) {
    // A refused change is not told. The whole record goes out, because the list replaces its entry
    // of the same hrState with it.
    if (await change(part))
      emitAppEvent('update-hr', { ...warning.value })
  }

  const view = computed(() => {
    const { state, value, remindCount, intervalTime } = warning.value
    return { ...alarmPageOf(kind, value), isOn: isOn4G(state), facts: dailyLimitFacts(remindCount, intervalTime), isBusy: isBusy.value }
  })

  return { view, toggle: (isOn: boolean) => changeAndTell({ state: stateOf4G(isOn) }), choose: (value: number) => changeAndTell({ value }) }
}
