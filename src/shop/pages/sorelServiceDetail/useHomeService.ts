import type { SorelButler } from '@/domain/membership/homeServices'
import type { Modal } from '@/hooks/useModalPromise'
import type { SubmitLock } from '@/hooks/useSubmitGuard'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { HOME_SERVICE_STATUS } from '@/domain/membership/homeServices'
import { maskPhone } from '@/domain/membership/idCard'
import { emitAppEvent } from '@/events'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { shopApi } from '@/shop/shopApi'

const tabs = ['服务记录', '服务管家'].map(label => ({ label }))
const BUTLER = 1

export function useHomeService() {
  const dialog = ref<Modal>()
  const query = usePageQuery()
  const orderId = () => Number(query.value?.orderId)
  const isChoosing = ref(false)
  const tabIndex = ref(0)

  const orders = useLoaded(() => shopApi.getSorelServiceOrderDetail({ orderId: orderId() }).catch(toastFailure('获取订单详情失败')))
  const candidates = useLoaded(() => shopApi.findButlerByOrderId({ orderId: orderId() }), [])

  function startChoosing() {
    isChoosing.value = true
    return candidates.load()
  }

  async function load() {
    await orders.load()
    const { status, confirmedStatus } = orders.data.value ?? {}
    const isAwaiting = status === HOME_SERVICE_STATUS.AWAITING_BUTLER
    isChoosing.value = isAwaiting && confirmedStatus === 0
    tabIndex.value = isAwaiting && confirmedStatus === 1 ? BUTLER : 0
    if (isChoosing.value)
      await candidates.load()
  }
  onLoad(load)
  useAppEvent('refresh-detail', load)

  /** Does something about the order, and stays locked until the page shows what has become of it. */
  async function change({ lock, unlock }: SubmitLock, request: () => Promise<unknown>) {
    lock()
    try {
      await request()
      emitAppEvent('refresh-order', '')
      await load()
    }
    finally {
      unlock()
    }
  }

  const { trigger: choose } = useSubmitGuard(async (guard, { id: butlerId }: SorelButler) => {
    if (await dialog.value?.showModal({ content: '是否确认选择该管家为自己服务', confirmText: '确认', clickMaskClose: true }))
      await change(guard, () => shopApi.submitChooseButler({ orderId: orderId(), butlerId }).catch(toastFailure('选择管家失败')))
  })

  const { trigger: confirm } = useSubmitGuard(guard => change(guard, () => shopApi.confirmButler({ orderId: orderId() })))

  async function call({ mobilePhone }: SorelButler) {
    if (await dialog.value?.showModal({ content: `是否拨打管家手机号\n${maskPhone(mobilePhone)}`, confirmText: '确认', clickMaskClose: true }))
      uni.makePhoneCall({ phoneNumber: mobilePhone, fail: () => {} })
  }

  return {
    dialog,
    order: orders.data,
    status: orders.status,
    load,
    isChoosing,
    candidates: candidates.data,
    candidatesStatus: candidates.status,
    loadCandidates: candidates.load,
    tabs,
    tabIndex,
    choose,
    changeButler: startChoosing,
    confirm,
    call,
  }
}
