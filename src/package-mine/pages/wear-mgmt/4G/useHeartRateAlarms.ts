import type { Lite4GHeartRateAlarm } from './heartRateAlarms'
import type { Lite4GHeartRateWarning } from '@/domain/watch/lite4G'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { isOn4G } from '@/domain/watch/lite4G'
import { useAppEvent } from '@/hooks/useAppEvent'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { alarmRowOf } from '../heartRateAlarm'
import { numberOr } from './handedOver'
import { exercisingHeart, fastHeart, slowHeart } from './heartRateAlarms'

const cardsOfKinds = [[fastHeart, slowHeart], [exercisingHeart]]

/** The alarms of a watch that has one for each occasion, as its settings list hands them over. */
export function useHeartRateAlarms() {
  const warnings = ref<Partial<Lite4GHeartRateWarning>[]>([])

  onLoad((query) => {
    const given = readJsonQuery<typeof warnings.value>(readQuery(query).hrBean)
    warnings.value = Array.isArray(given) ? given : []
  })

  // Also one that was never set before.
  useAppEvent('update-hr', changed => warnings.value = [...warnings.value.filter(({ hrState }) => hrState !== changed.hrState), changed])

  function rowOf(kind: Lite4GHeartRateAlarm) {
    const warning = warnings.value.find(({ hrState }) => hrState === kind.hrState)
    // One that was never set is listed as on.
    const isOn = !warning || isOn4G(warning.state)
    return {
      ...alarmRowOf(kind, numberOr(kind.listedLimit ?? kind.usualLimit, warning?.value)),
      isOn,
      status: isOn ? '已启动' : '已关闭',
      tap: () => openPage(`/package-mine/pages/wear-mgmt/4G/${kind.page}`, { hrBean: warning ?? {} }),
    }
  }

  return { cards: computed(() => cardsOfKinds.map(card => card.map(rowOf))) }
}
