import type { DisplayRecord } from '@/health/components/clockIn/displayRecord'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordOrder } from '@/domain/records/records'
import { weightCardSourceText } from '@/domain/scale/latestWeight'
import { RecordType } from '@/domain/vitals/metricCodes'
import { isOwn } from '@/features/account/personOf'
import { openScaleReport } from '@/features/devices/measurements'
import { openBodyFatReport, recordListRoute } from '@/features/records/RecordList/links'
import { displayRecordOf } from '@/health/components/clockIn/displayRecord'
import { resultShareCard } from '@/health/components/result/resultShareCard'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { usePullDown } from '@/hooks/usePullDown'
import { envConfig } from '@/utils/envConfig'
import { buildUrl, openPage, openWebPage, readQuery } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { goToLogin } from '@/utils/tools/navigation'
import { useBodyPhotos } from './useBodyPhotos'

export function useWeightCheckIn() {
  const userId = ref(0)
  let dataType: RecordType | string = RecordType.Weight

  // Someone without a weight gets a null, which is an answer too.
  const latest = useLoaded(async () => ({ data: (await ApiModel.main.getFindLatestWeightDetail({ userId: userId.value })).data ?? {} }))
  const newest = useLoaded(() => ApiModel.main.getHealthDataList({ userId: userId.value, dataType, dates: '', orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 2 }))
  const load = () => Promise.all([latest.load(), newest.load()])

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    dataType = query.dataType || dataType
    userId.value = Number(query.userId) || storage.get('userId')!
  })
  loadOnShow(() => void (hasLoginSession() ? load() : goToLogin()))

  function shareCard() {
    const own = readUserInfoBean()
    const path = buildUrl('/health/pages/weightCheckIn/weightCheckInPage', { dataType, sharePhone: (own?.user ?? own?.userInfo)?.phone ?? '' })
    return { ...resultShareCard(RecordType.Weight), path }
  }

  const openHosted = (page: string, query: object) => openWebPage(buildUrl(`${envConfig.getWebHost()}pages/${page}/index`, { userId: userId.value, ...query }))

  return {
    detail: latest.data,
    status: latest.status,
    cards: computed(() => (newest.data.value?.records ?? []).map(record => ({ ...displayRecordOf(record), dataTypeStr: weightCardSourceText(record.upType) }))),
    cardsStatus: newest.status,
    /** The scale files what it measures under the user. */
    canMeasure: computed(() => isOwn(userId.value)),
    photos: useBodyPhotos(userId, latest.data, latest.load),
    load,
    ...usePullDown(load),
    shareCard,
    openTrend: () => openPage('/subpage/pages/weightCheckInRend/weightCheckInRendPage', { userId: userId.value }),
    openComparison: () => openHosted('compareWeight', { id: latest.data.value?.id }),
    openIndex: (typeName: string) => openHosted('weightReport', { typeName }),
    openReport: (card: DisplayRecord) => card.pbfId ? openScaleReport(card.pbfId) : openBodyFatReport(card),
    openHistory: () => openPage(recordListRoute(RecordType.Weight), { type: dataType, userId: userId.value }),
    openEntry: () => openPage('/health/pages/addBloodManagerNew/addBloodManagerNew', { option: dataType, userId: userId.value }),
  }
}
