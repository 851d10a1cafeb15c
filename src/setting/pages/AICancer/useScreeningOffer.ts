import type Payment from '@/features/pay/Payment/index.vue'
import type { OrderAnswer } from '@/features/pay/Payment/usePaySheet'
import type UnfinishedOrderDialog from '@/setting/components/UnfinishedOrderDialog.vue'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { isScreeningOpen } from '@/domain/screening/order'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { useWayOut } from '@/hooks/useWayOut'
import { useOfferedCode } from '@/setting/useOfferedCode'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export const RECORDS = '/setting/pages/AICancerRecord/AICancerRecord'

export function useScreeningOffer() {
  const dialog = ref<InstanceType<typeof UnfinishedOrderDialog>>()
  const paySheet = ref<InstanceType<typeof Payment>>()
  const { data: goods, status, load } = useLoaded(() => ApiModel.main.getPayGoods())
  const orders = useLoaded(() => ApiModel.main.getEstimateRecord({}), [])
  const withCode = useOfferedCode(SERVICE_CODE.SCREENING)

  onLoad(load)
  loadOnShow(orders.load)

  async function buy() {
    if (!orders.data.value.some(isScreeningOpen) || await dialog.value?.ask())
      await paySheet.value?.open({ goodsId: goods.value!.id })
  }

  const goOn = useWayOut()
  function onPaid({ data }: OrderAnswer) {
    toast('支付成功', { icon: 'success' })
    goOn(() => openPage('/setting/pages/aiPaySuccess/aiPaySuccess', { type: 1, orderNo: data.orderNo }))
  }

  return {
    dialog,
    paySheet,
    goods,
    status,
    load,
    buy,
    order: ApiModel.main.payForAiCancer,
    onPaid,
    openExchange: () => withCode(code => openPage('/setting/pages/aiCancerExchange/aiCancerExchange', { goodsId: goods.value!.id, code })),
  }
}
