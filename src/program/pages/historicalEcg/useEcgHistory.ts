import type { DatedEcgRecord } from '@/domain/vitals/ecg'
import { onLoad, onReachBottom } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { withTimeString } from '@/domain/vitals/ecg'
import { usePagedList } from '@/hooks/usePagedList'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

const PAGE_SIZE = 10

export function useEcgHistory() {
  const { items: records, status, moreStatus, reload, loadMore } = usePagedList(async (page) => {
    const { data } = await ApiModel.programNet.watchEcgList({ userId: storage.get('userId'), ...page })
    return { data: { records: data?.map(withTimeString) } }
  }, PAGE_SIZE)
  onLoad(reload)
  onReachBottom(loadMore)

  const openReport = (record: DatedEcgRecord) => openPage('/program/pages/historicalEcgReport/historicalEcgReport', { data: record })

  return { records, status, moreStatus, reload, loadMore, openReport }
}
