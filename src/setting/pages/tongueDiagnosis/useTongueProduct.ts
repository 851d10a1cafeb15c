import type { OrderAnswer } from '@/features/pay/Payment/usePaySheet'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { tongueOffer } from '@/domain/tongue/offer'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useOfferedCode } from '@/setting/useOfferedCode'
import { envConfig } from '@/utils/envConfig'
import { openPage, readQuery, replacePage } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { toast } from '@/utils/toast'

export const RECORDS_PAGE = '/setting/pages/tongueRecords/tongueRecords'

interface Dialogs {
  /** Whether the user wants another order although one is unfinished. */
  askForAnother: () => Promise<boolean>
  pay: (order: { goodsId: number }) => unknown
}

export function useTongueProduct({ askForAnother, pay }: Dialogs) {
  const isGuest = ref(false)
  const withCode = useOfferedCode(SERVICE_CODE.TONGUE)
  let sharePhone = ''

  // Both or neither: without the number of trials, a user would pay for what he can have for nothing.
  const { data: offer, status: offerStatus, load } = useLoaded(async () => {
    const [goods, trials] = await Promise.all([
      ApiModel.main.getTongueGoodsInfo({ appId: envConfig.wxAppId }),
      isGuest.value ? { data: 0 } : ApiModel.main.getUserTongueExpCount(),
    ])
    return { data: goods.data && tongueOffer(goods.data, trials.data ?? 0) }
  })

  function loadOffer() {
    isGuest.value = !hasLoginSession()
    return load()
  }

  onLoad(query => sharePhone = readQuery(query).sharePhone ?? '')
  // The page stays open under a purchase, which may have used up a trial.
  loadOnShow(loadOffer)
  useAppEvent('bindResult', loadOffer)

  function askSignedIn() {
    if (hasLoginSession())
      return true
    openPage('/package-login/pages/login/index', { formType: 99, sharePhone, inviteType: 1 })
    return false
  }

  const goOn = useWayOut()

  async function openFreeOrder(isSoldOut: boolean) {
    if (isSoldOut)
      return toast('机构舌诊库存不足！')
    const { data: { orderNo } } = await ApiModel.main.createTongueFreeOrder()
    goOn(() => replacePage('/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo', { orderNo }), 0, '舌诊已开通')
  }

  async function hasUnfinishedOrder() {
    const { data } = await ApiModel.main.getTongueHasNoFinishOrder({ loading: { title: '加载中', delay: 0, mask: true } }).catch(toastFailure('获取订单状态失败，请重试'))
    return data
  }

  const { trigger: start } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!askSignedIn() || !offer.value)
      return
    lock()
    try {
      if (await hasUnfinishedOrder() && !await askForAnother())
        return
      const { goodsId, isFree, isSoldOut } = offer.value
      if (isFree)
        await openFreeOrder(isSoldOut)
      else
        pay({ goodsId })
    }
    finally {
      unlock()
    }
  })

  return {
    isGuest,
    offer,
    offerStatus,
    loadOffer,
    start,
    openRecords: () => askSignedIn() && openPage(RECORDS_PAGE),
    exchange: () => withCode(code => openPage('/setting/pages/aiCancerExchange/aiCancerExchange', { type: 2, goodsId: offer.value?.goodsId, code })),
    goOnPaid({ data: { orderNo } }: OrderAnswer) {
      toast('支付成功', { icon: 'success' })
      goOn(() => openPage('/setting/pages/aiPaySuccess/aiPaySuccess', { type: 2, orderNo }))
    },
  }
}
