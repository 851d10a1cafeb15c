import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { equityNotice, heldEquity, shownEquity } from '@/domain/membership/equity'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { holderIdCard } from '@/setting/holderIdCard'
import { buyRights, renewRights } from '@/setting/rightsPurchases'
import { readQuery } from '@/utils/route'

/** One person's rights, and how they go on. */
export function useEquity() {
  const idCard = ref('')
  const { data: equity, status, load } = useLoaded(async () => {
    if (!idCard.value)
      return { data: null }
    const { data } = await ApiModel.setting.getHealthEquityParticulars({ idCard: idCard.value }).catch(toastFailure('获取权益详情失败'))
    const held = heldEquity(data)
    return { data: held ? shownEquity(held) : null }
  })
  onLoad(query => idCard.value = holderIdCard(readQuery(query)))
  loadOnShow(load)
  usePaymentNews(load)

  function refresh() {
    status.value = 'loading'
    return load()
  }

  const offer = computed(() => equity.value && equityNotice(equity.value.expireTime))

  function goOn() {
    if (offer.value?.action === '续费')
      renewRights(idCard.value)
    else
      buyRights(equity.value)
  }

  return { idCard, equity, status, refresh, offer, goOn }
}
