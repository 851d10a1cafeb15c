import type { EquityOrder } from '@/domain/membership/equity'
import type { PersonFacts } from '@/domain/membership/kin'
import type { ChosenChannel } from '@/domain/pay/payment'
import type Payment from '@/features/pay/Payment/index.vue'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { openPage, readJsonQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export function useRightsPurchase() {
  const dialog = ref<Modal>()
  const paySheet = ref<InstanceType<typeof Payment>>()
  const { data: goods, status, load } = useLoaded(() => ApiModel.setting.getEquityCommodity({}))

  const query = usePageQuery()
  const buyer = shallowRef<PersonFacts>()
  /** The buyer needs no more to be asked about. */
  const isComplete = ref(false)
  const hasReadNotice = ref(false)
  const hasTicked = ref(false)
  /** The page that the user was led to. Its answer is for this buyer, any other is not. */
  let awaited: 'form' | 'notice' | undefined

  onLoad(() => {
    buyer.value = readJsonQuery(query.value?.data)
    isComplete.value = query.value?.isAffection === 'true'
    load()
  })

  onShow(() => {
    const saved = storage.get('messaegData')
    storage.remove('messaegData')
    if (saved && awaited === 'form') {
      buyer.value = saved
      isComplete.value = true
    }
    awaited = undefined
  })

  useAppEvent('agreementConfirmed', ({ isRead, checked }) => {
    if (awaited !== 'notice')
      return
    hasReadNotice.value = isRead
    hasTicked.value = checked
  })

  function readNotice() {
    awaited = 'notice'
    openPage('/setting/pages/tarrowAgreement/tarrowAgreementPage', { isRead: hasReadNotice.value })
  }

  function tick() {
    if (hasReadNotice.value)
      hasTicked.value = !hasTicked.value
    else
      readNotice()
  }

  function askForBuyer() {
    awaited = 'form'
    const { userId = '', isMine } = query.value ?? {}
    openPage('/setting/pages/equityMessageConfirm/equityMessageConfirmPage', { userId, isMine: isMine !== 'false', messaegData: buyer.value })
  }

  const goOn = useWayOut()

  function buy() {
    if (!hasTicked.value)
      return dialog.value?.showModal({ content: '请阅读并确认购买须知《Tarrow会员健康告知》', confirmText: '去阅读', success: readNotice })
    if (!isComplete.value)
      return askForBuyer()
    if (!buyer.value?.idCard)
      return toast('缺少个人信息', { icon: 'error' })
    const { realName, phone, idCard, province, city, district, area } = buyer.value
    const order: EquityOrder = { realName, phone, idCard, province, city, district, area, openId: storage.get('openID') }
    return paySheet.value?.open({ ...order })
  }

  return {
    dialog,
    paySheet,
    goods,
    status,
    load,
    buyer,
    isComplete,
    hasTicked,
    tick,
    readNotice,
    buy,
    order: (request: EquityOrder & ChosenChannel) => ApiModel.setting.buyHealthEquity(request),
    onPaid() {
      // The way back leads here, where the same purchase must not stand ready again.
      hasTicked.value = false
      toast('支付成功', { icon: 'success' })
      goOn(() => openPage('/setting/pages/payHealthEquitySuccess/payHealthEquitySuccessPage', { idCard: buyer.value?.idCard }))
    },
  }
}
