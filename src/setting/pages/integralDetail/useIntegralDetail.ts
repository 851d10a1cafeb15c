import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { transactionLabel } from '@/domain/points/points'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { usePagedList } from '@/hooks/usePagedList'
import { usePullDown } from '@/hooks/usePullDown'

export function useIntegralDetail() {
  const { items, status, moreStatus, loadMore, ...list } = usePagedList(page => ApiModel.setting.getIntegralDetail(page), 10)
  const points = usePointsBalance()

  const reload = () => Promise.all([list.reload(), points.load()])
  onLoad(reload)

  return {
    balance: points.balance,
    rows: computed(() => items.value.map(row => ({ ...row, typeName: transactionLabel(row) }))),
    status,
    moreStatus,
    loadMore,
    reload,
    ...usePullDown(reload),
  }
}
