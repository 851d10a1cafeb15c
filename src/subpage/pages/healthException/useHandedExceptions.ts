import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { exceptionScopeOf } from '@/subpage/utils/exceptionScope'
import { readJsonQuery, readQuery } from '@/utils/route'

/** The opener hands the whole list over in the address. One that can't be read leaves an empty list without a title. */
export function useHandedExceptions() {
  const title = ref('')
  const dataType = ref(VitalSignType.HeartRate)
  const scope = ref(exceptionScopeOf(dataType.value))
  const points = shallowRef<ExceptionPoint[]>([])

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    const list = readJsonQuery<ExceptionPoint[]>(query.list)
    if (!Array.isArray(list))
      return
    points.value = list.filter(Boolean)
    dataType.value = Number.parseInt(query.dataType ?? '') || dataType.value
    scope.value = exceptionScopeOf(dataType.value, Number.parseInt(query.bloodFatType ?? ''))
    title.value = query.descTitle ?? ''
    uni.setNavigationBarTitle({ title: title.value })
  })

  return { title, dataType, scope, points }
}
