import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { GOODS_TYPE, thingsIn } from '@/domain/pay/payment'
import { useCheckout } from '@/features/pay/useCheckout'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useOfferedCode } from '@/setting/useOfferedCode'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const WALLETS = ['WEIXIN_APP', 'WEIXIN_XCX', 'ALIPAY_APP']

export function useConsultationCard() {
  const dialog = ref<Modal>()
  const { data: goods, status, load } = useLoaded(() => ApiModel.main.getTrimethylateGoodsOne({}))
  const channels = useLoaded(() => ApiModel.main.getServiceGoodsPayType({ type: GOODS_TYPE.CONSULTATION_CARD }), [])
  const withCode = useOfferedCode(SERVICE_CODE.CONSULTATION_CARD)

  onLoad(() => {
    load()
    channels.load()
  })

  /** Says what stands against it. */
  async function canBuy() {
    if (channels.status.value !== 'loaded')
      await channels.load()
    // The request client has told the user of the failure.
    if (channels.status.value !== 'loaded')
      return
    if (!channels.data.value.some(({ payType }) => WALLETS.includes(payType)))
      return toast('机构暂无开启任何支付方式')
    const { data: stock } = await ApiModel.main.checkTrimethylateGoodsStock({})
    if (!(Number(stock) > 0))
      return toast('库存不足')
    const { data: unused } = await ApiModel.main.getNoUseTrimethylateCode({ userId: storage.get('userId')! })
    if (!unused)
      return true
    dialog.value?.showModal({ title: '购买提示', content: '您当前订单中有未兑换的三甲一卡通订单，不能再次购买', showCancel: false, confirmText: '我知道了' })
  }

  const checkOut = useCheckout()
  const goOn = useWayOut()
  const { trigger: buy } = useSubmitGuard(async (guard) => {
    guard.lock()
    const { goodsId, goodsType: subject } = goods.value!
    if (!await canBuy().catch(() => false))
      return guard.unlock()
    await checkOut(guard, {
      things: thingsIn({ goodsId }),
      order: channel => ApiModel.main.payFunctionOrder({ goodsId, subject, ...channel }),
      onPaid({ data }) {
        toast('支付成功', { icon: 'success' })
        goOn(() => openPage('/setting/pages/buyOnlineConsultationSuccess/buyOnlineConsultationSuccess', { orderNo: data.orderNo }))
      },
    })
  })

  return {
    dialog,
    goods,
    picture: computed(() => goods.value?.advUrl || goods.value?.goodsImg || ''),
    status,
    load,
    redeem: () => withCode(pwd => openPage('/setting/pages/activateOnlineConsultation/activateOnlineConsultation', { pwd })),
    buy,
  }
}
