import type { ListedRecords } from './links'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { isRecordKind, recordKinds } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { readQuery } from '@/utils/route'

/** The records that a list page was opened for. Undefined until its query is read, which in WeChat is after the first render. */
export function useRecordListQuery(usualType: RecordType, { isOfPlan = false } = {}) {
  const listed = ref<ListedRecords>()

  onLoad((query) => {
    const { type = '', userId = '', startTime = '', endTime = '' } = readQuery(query)
    const pageType = Number.parseInt(type) || usualType
    listed.value = isOfPlan ? { pageType, userId, plan: { startTime, endTime } } : { pageType, userId: Number.parseInt(userId) || undefined }
    // A page may serve several kinds. That of weights keeps its "体脂管理".
    if (pageType !== RecordType.Weight && isRecordKind(pageType))
      uni.setNavigationBarTitle({ title: `${recordKinds[pageType].name}管理` })
  })

  return listed
}
