import type { ServiceOrder } from '@/domain/shop/serviceOrder'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { isConsultationCard, serviceOrderTexts } from '@/domain/shop/serviceOrder'
import { useAppEvent } from '@/hooks/useAppEvent'
import { copyToClipboard } from '@/utils/clipboard'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

/** The order that the page was opened with. It can't be loaded again. */
export function useServiceOrder() {
  const order = ref<ServiceOrder>()
  onLoad(query => order.value = readJsonQuery(readQuery(query).bean))

  const texts = computed(() => order.value && serviceOrderTexts(order.value))
  const rows = computed(() => order.value && texts.value
    ? [
        ...texts.value.price ? [['商品总价：', texts.value.price]] : [],
        ['支付类型：', texts.value.payment],
        ['订单编号：', order.value.orderNo],
        ['支付时间：', order.value.payTime],
        ['成交时间：', order.value.createTime],
      ]
    : [])

  // An answer that comes late may be about another card.
  useAppEvent('closeDetail', (code) => {
    if (order.value?.exchangeCode === code)
      order.value.isExchange = 1
  })

  return {
    order,
    texts,
    rows,
    isCard: computed(() => !!order.value && isConsultationCard(order.value)),
    copyPassword: () => copyToClipboard(order.value?.exchangeCode ?? '').then(() => toast('复制成功', { icon: 'success' })),
    activate: () => openPage('/setting/pages/activateOnlineConsultation/activateOnlineConsultation', { pwd: order.value?.exchangeCode }),
  }
}
