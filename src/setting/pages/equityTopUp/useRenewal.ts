import type { EquityRenewal } from '@/domain/membership/equity'
import type { ChosenChannel } from '@/domain/pay/payment'
import type Payment from '@/features/pay/Payment/index.vue'
import { onReady } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { maskIdCard } from '@/domain/membership/idCard'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

const AMOUNT = '399.00'

export function useRenewal() {
  const paySheet = ref<InstanceType<typeof Payment>>()
  const query = usePageQuery()
  const goOn = useWayOut()
  const idCard = computed(() => query.value?.idCard ?? '')

  // The pay sheet asks for itself. This tells the user at once when he can't pay just now.
  onReady(() => ApiModel.main.getServiceGoodsPayType({ type: GOODS_TYPE.RIGHTS }).catch(failure => explainFailure(failure, '获取支付方式列表失败')))

  return {
    paySheet,
    amount: AMOUNT,
    holder: computed(() => maskIdCard(idCard.value)),
    renew: () => paySheet.value?.open({ idCard: idCard.value, amount: AMOUNT, openId: storage.get('openID') }),
    order: (request: EquityRenewal & ChosenChannel) => ApiModel.setting.rechargeHealthEquity(request),
    onPaid: () => goOn(() => openPage('/setting/pages/payHealthEquitySuccess/payHealthEquitySuccessPage', { idCard: idCard.value }), 0, '支付成功'),
  }
}
