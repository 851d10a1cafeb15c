import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { formatNumber } from '@/utils/tools/format'

/** The user's points. Until they have come `balance` is undefined and `text` is "--": 0 would tell him that they are gone. */
export function usePointsBalance() {
  const { data: balance, load } = useLoaded(async () => {
    const { data } = await ApiModel.main.getUserIntegralInfo({})
    return { data: Number(data?.balance) || 0 }
  })
  return { balance, text: computed(() => formatNumber(balance.value) || '--'), load }
}
