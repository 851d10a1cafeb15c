import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS, equityStatusText, shownEquity } from '@/domain/membership/equity'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage, readQuery } from '@/utils/route'

const { OBSERVED, PROTECTED, CLOSED, TO_BE_RENEWED } = EQUITY_STATUS

export const equityTabs = [
  { label: '全部', state: undefined },
  ...[OBSERVED, PROTECTED, CLOSED, TO_BE_RENEWED].map(state => ({ label: equityStatusText(state), state })),
]

/** The rights that the account has bought, for the user himself and for his kin. */
export function useOwnEquities() {
  const query = shallowRef<PageQuery>({})
  const tabIndex = ref(0)
  /** Known once all rights have been asked for: a tab without records says nothing about it. */
  const isMember = ref<boolean>()

  const { answer, status, choose, reload } = usePeriodAnswer(async (state: number | undefined) => {
    const { data } = await ApiModel.main.getHealthEquityList({ status: state?.toString(), pageNum: 1, pageSize: 10 })
    return { isOfAll: !state, total: data?.total ?? 0, equities: (data?.records ?? []).map(equity => shownEquity(equity, 6)) }
  })
  watch(answer, (latest) => {
    if (latest?.isOfAll)
      isMember.value = latest.total > 0
  }, { flush: 'sync' })

  onLoad(raw => query.value = readQuery(raw))
  loadOnShow(reload)
  usePaymentNews(reload)

  return {
    tabIndex,
    chooseTab: (index: number) => choose(equityTabs[index].state),
    isMember,
    equities: computed(() => answer.value?.equities ?? []),
    status,
    reload,
    order: () => openPage('/setting/pages/equityIntroduce/equityIntroduce', { userId: query.value.userId, isMine: query.value.isMine }),
  }
}
