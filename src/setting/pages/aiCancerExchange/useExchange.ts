import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery, replacePage } from '@/utils/route'
import { scanCode } from '@/utils/scanCode'
import { toast } from '@/utils/toast'

export function useExchange() {
  const code = ref('')
  const hasReadNotice = ref(false)
  let goodsId = 0
  let isTongue = false

  onLoad((raw) => {
    const query = readQuery(raw)
    goodsId = Number(query.goodsId)
    code.value = query.code ?? ''
    isTongue = query.type === '2'
    if (isTongue)
      uni.setNavigationBarTitle({ title: '兑换中医舌诊' })
  })

  async function scan() {
    code.value = await scanCode() || code.value
  }

  const goOn = useWayOut()
  const { trigger: exchange } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!code.value)
      return toast('请输入兑换码')
    if (!hasReadNotice.value)
      return toast('请阅读开通须知')
    lock()
    const request = { goodsId, channelName: 'EXCHANGE_CODE', exchangeCode: code.value } as const
    // After a success it stays locked: the code is used up, and the page gives way to the service.
    const { data: { orderNo } } = await (isTongue ? ApiModel.main.payTongueOrder(request) : ApiModel.main.payForAiCancer(request)).catch((failure) => {
      unlock()
      throw failure
    })
    toast('兑换成功', { icon: 'success' })
    // The pages below must not offer the code again.
    emitAppEvent('refresh-shop-order-detail', '')
    emitAppEvent('refresh-tongueList', '')
    emitAppEvent('refresh-mine-rights-records')
    goOn(() => replacePage(isTongue ? '/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo' : '/setting/pages/agreeLitter/agreeLitter', { orderNo }))
  })

  return { code, hasReadNotice, scan, exchange }
}
