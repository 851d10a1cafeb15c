import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { comparedSigns } from './comparedSigns'

/** Here 5 is not steps. */
const SLEEP = 5

const ownViews: Record<number, { view: 'sleep' | 'bloodFat', name: string } | undefined> = {
  [SLEEP]: { view: 'sleep', name: '睡眠' },
  [VitalSignType.BloodFat]: { view: 'bloodFat', name: '血脂' },
}

export function useChildDataCompare() {
  /** None until the query is read: a view loads as soon as it is made. */
  const view = ref<'sign' | 'sleep' | 'bloodFat'>()
  const dataType = ref(0)
  const userId = ref(0)

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    dataType.value = Number(query.dataType) || 0
    userId.value = Number(query.userId || storage.get('userId'))
    view.value = ownViews[dataType.value]?.view ?? 'sign'
    uni.setNavigationBarTitle({ title: `${(ownViews[dataType.value] ?? comparedSigns[dataType.value])?.name ?? ''}数据对比` })
  })

  return { view, dataType, userId }
}
