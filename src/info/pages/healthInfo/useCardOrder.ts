import type { HolderFacts } from '@/domain/membership/kin'
import type { HealthCardOrder } from '@/domain/membership/serviceCards'
import type { ChosenChannel } from '@/domain/pay/payment'
import type Payment from '@/features/pay/Payment/index.vue'
import type { OrderAnswer } from '@/features/pay/Payment/usePaySheet'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { personProblem } from '@/domain/membership/kin'
import { openProtocol } from '@/features/membership/cardProtocols'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useWayOut } from '@/hooks/useWayOut'
import { showCard, useCardFlow } from '@/info/healthCard/cardFlow'
import { openPage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

export function useCardOrder() {
  const paySheet = ref<InstanceType<typeof Payment>>()
  const flow = useCardFlow()
  const user = readUserInfoBean()?.user
  const holder = ref<HolderFacts>({ realName: user?.name ?? '', phone: user?.phone ?? '', idCard: '', province: '', city: '', district: '', area: '' })
  const hasAgreed = ref(false)
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  function confirm() {
    const problem = personProblem(holder.value, { phone: '请输入手机号', region: '请选择所在地区', shortIdCard: '请输入正确的18位身份证号' }) || (hasAgreed.value ? '' : '请阅读同意相关协议')
    if (problem || !flow.value)
      return tellProblem(problem)
    const { type, goodsId, code } = flow.value
    if (type === 'code')
      return openPage('/info/pages/healthExChange/healthExChange', { goodsId, code, info: holder.value })
    return paySheet.value?.open({ goodsId, extraInfo: { ...holder.value } })
  }

  return {
    paySheet,
    holder,
    change: (fields: Partial<HolderFacts>) => Object.assign(holder.value, fields),
    hasAgreed,
    price: computed(() => flow.value?.price),
    read: (dictId: number) => openProtocol(flow.value?.protocolList ?? [], dictId),
    confirm,
    order: (request: HealthCardOrder & ChosenChannel) => ApiModel.main.orderHealthServiceCard(request) as Promise<OrderAnswer>,
    onPaid() {
      toast('支付成功', { icon: 'success' })
      goOn(showCard)
    },
  }
}
