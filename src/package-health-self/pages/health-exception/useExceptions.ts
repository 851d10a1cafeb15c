import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import { onLoad, onUnload } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { normalRangeCaption } from '@/domain/vitals/abnormalReadings'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { appCache } from '@/utils/cache'
import { readQuery } from '@/utils/route'

/** The opener leaves the list in the cache, since it can be too long for an address. */
export function useExceptions() {
  const title = ref('')
  const dataType = ref(VitalSignType.HeartRate)
  const scope = ref('')
  const points = shallowRef<ExceptionPoint[]>([])

  onLoad((options) => {
    const query = readQuery(options)
    title.value = query.navTitle || '异常监测'
    uni.setNavigationBarTitle({ title: title.value })
    if (query.dataType)
      dataType.value = Number(query.dataType)
    scope.value = normalRangeCaption(dataType.value, query.sex, Number(query.bloodFatType))
    points.value = appCache.get('health-exception-data') || []
  })
  onUnload(() => appCache.remove('health-exception-data'))

  return { title, dataType, scope, points }
}
