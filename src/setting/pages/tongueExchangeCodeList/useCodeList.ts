import type { ServiceCode } from '@/domain/membership/codes'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { serviceCodeLook } from '@/domain/membership/codeLook'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { useCardProtocols } from '@/features/membership/cardProtocols'
import { openOneCard } from '@/features/membership/serviceCards'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { envConfig } from '@/utils/envConfig'
import { withNumbers } from '@/utils/numbers'
import { buildUrl, openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const STATE_TEXTS: Record<number, string> = { [CODE_STATE.EXPIRED]: '已失效', [CODE_STATE.CLOSED]: '已关闭' }
export const codeStateText = ({ state }: ServiceCode) => STATE_TEXTS[state] ?? '已兑换'

export function useCodeList() {
  /** Of a service, or else the id of goods that a store hands out. */
  let codeType = 0
  let isForGoods = false
  const purposeOf = ({ name }: ServiceCode) => isForGoods ? name : serviceCodeLook(codeType).name
  const isHealthCard = ref(false)

  const { items, status, moreStatus, reload, loadMore } = usePagedList<ServiceCode>(page => ApiModel.main.getMineRightsRecords({ codeType, ...page }))
  const codes = computed(() => items.value.map(code => withNumbers(code, 'state')))
  const { protocols, load: loadProtocols, read } = useCardProtocols()

  onLoad((query) => {
    codeType = Number(query?.codeType)
    isForGoods = query?.type === '1'
    isHealthCard.value = !isForGoods && codeType === SERVICE_CODE.HEALTH_CARD
    if (isHealthCard.value)
      loadProtocols()
  })
  loadOnShow(reload)
  useAppEvent('refresh-tongueList', reload)

  const isShown = usePageShown()
  async function openHealthCard(code: string) {
    const { data: card } = await ApiModel.main.getHealthServiceCardInfo({})
    if (!card)
      return toast('兑换码已失效')
    if (isShown.value)
      openPage('/info/pages/healthNoticeInfo/healthNoticeInfo', { type: 'code', goodsId: card.id, price: card.price, code, protocolList: protocols.value })
  }

  /** The app has no page that takes the code of any other package. */
  async function offerButler() {
    const { confirm } = await uni.showModal({ title: '提示', content: '手机上不能兑换这个服务包，请联系您的管家。', confirmText: '联系管家' })
    if (confirm && isShown.value)
      openPage('/setting/pages/majordom/majordom')
  }

  /** Not the service's own page, which would sell what has been paid for. */
  async function openExchange(code: string, service: Promise<{ data: { id: number } | null }>, type?: number) {
    const { data: goods } = await service
    if (!goods)
      return toast('商品已下架')
    if (isShown.value)
      openPage('/setting/pages/aiCancerExchange/aiCancerExchange', { type, goodsId: goods.id, code })
  }

  const services: Record<number, ((code: string) => unknown) | undefined> = {
    [SERVICE_CODE.TONGUE]: code => openExchange(code, ApiModel.main.getTongueGoodsInfo({ appId: envConfig.wxAppId }), 2),
    [SERVICE_CODE.SCREENING]: code => openExchange(code, ApiModel.main.getPayGoods()),
    [SERVICE_CODE.CONSULTATION_CARD]: code => openOneCard({ userId: storage.get('userId'), productPage: buildUrl('/setting/pages/activateOnlineConsultation/activateOnlineConsultation', { pwd: code }) }),
    [SERVICE_CODE.HEALTH_CARD]: openHealthCard,
  }

  const { trigger: redeem } = useSubmitGuard(async ({ lock, unlock }, code: ServiceCode) => {
    lock()
    try {
      await (isForGoods ? openPage('/setting/pages/quiltyDetail/quiltyDetail', { bean: code }) : (services[codeType] ?? offerButler)(code.code))
    }
    finally {
      unlock()
    }
  })

  return { codes, status, moreStatus, reload, loadMore, purposeOf, isHealthCard, readProtocol: read, redeem }
}
