import type { HolderFacts } from '@/domain/membership/kin'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { showCard } from '@/info/healthCard/cardFlow'
import { readJsonQuery, readQuery } from '@/utils/route'
import { scanCode } from '@/utils/scanCode'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

export function useCardExchange() {
  const code = ref('')
  const hasReadNotice = ref(false)
  let goodsId = ''
  let extraInfo: HolderFacts | undefined

  onLoad((raw) => {
    const query = readQuery(raw)
    goodsId = query.goodsId ?? ''
    code.value = query.code ?? ''
    extraInfo = readJsonQuery(query.info)
  })

  async function scan() {
    code.value = await scanCode() || code.value
  }

  const goOn = useWayOut()
  const { trigger: exchange } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!hasReadNotice.value)
      return toast('请阅读开通须知')
    lock()
    await ApiModel.main.orderHealthServiceCard({ goodsId, channelName: 'EXCHANGE_CODE', exchangeCode: code.value, extraInfo }).catch((failure) => {
      unlock()
      return toastFailure('兑换失败，请稍后重试')(failure)
    })
    emitAppEvent('refresh-mine-rights-records')
    toast('兑换成功', { icon: 'success' })
    goOn(showCard)
  })

  return { user: readUserInfoBean()?.user, code, hasReadNotice, scan, exchange }
}
