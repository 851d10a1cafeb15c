import type { ShopAddress } from '@/domain/shop/address'
import type { Purchase } from '@/domain/shop/purchase'
import type Payment from '@/features/pay/Payment/index.vue'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { inBackground } from '@/api/background'
import { refusalText } from '@/api/failure'
import { GOODS_TYPE, thingsIn } from '@/domain/pay/payment'
import { MONEY_SHOP, POINTS_SHOP } from '@/domain/shop/goods'
import { formatCents } from '@/domain/shop/money'
import { amountToPay, costsOnlyPoints, isVirtual, payRequestOf, pointsOrderOf, readPurchase } from '@/domain/shop/purchase'
import { mayOrder, notePayment } from '@/features/pay/recentPayments'
import { usePayment } from '@/features/pay/usePayment'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { shopApi } from '@/shop/shopApi'
import { openPage, readQuery, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const HOLDS_NO_CODE = 1

function rewardText(purchase: Purchase) {
  if (purchase.shopType !== MONEY_SHOP || purchase.rewardPoints <= 0)
    return ''
  return `${isVirtual(purchase) ? '购买' : '确认收货'}后可得${purchase.rewardPoints}积分`
}

interface Dialog { showModal: (options: { title: string, content: string, cancelText: string, confirmText: string }) => Promise<boolean> }

export function useConfirmOrder() {
  const dialog = ref<Dialog>()
  const paySheet = ref<InstanceType<typeof Payment>>()
  /** Null when what the page was opened with can't be read. */
  const purchase = shallowRef<Purchase | null>()

  const points = usePointsBalance()
  const { getPayTypeList } = usePayment()
  const channels = useLoaded(async () => ({ data: await getPayTypeList(GOODS_TYPE.SHOP) }), [])

  /** It stands whether or not the list knows it yet, until a list that was asked for later lacks it. */
  const chosen = shallowRef<ShopAddress>()
  const addresses = useLoaded(async () => {
    const known = chosen.value
    const answer = await shopApi.getAddressList({ userId: storage.get('userId') })
    if (known && known === chosen.value)
      chosen.value = answer.data?.find(({ addrId }) => addrId === known.addrId)
    return answer
  }, [])
  const address = computed(() => chosen.value ?? addresses.data.value[0])
  useAppEvent('chooseAddress', address => chosen.value = address)
  // The first one may be another now: nothing may go to the former one because that is not known yet.
  useAppEvent('refres-address', () => {
    addresses.data.value = []
    addresses.status.value = 'loading'
    addresses.load()
  })

  onLoad((query) => {
    purchase.value = readPurchase(readQuery(query)) ?? null
    if (purchase.value && isVirtual(purchase.value))
      channels.load()
  })
  // The user may come back from his addresses, or from earning points.
  onShow(() => {
    addresses.load()
    if (purchase.value?.shopType === POINTS_SHOP)
      points.load()
  })

  const buyer = () => ({ userId: storage.get('userId'), addrId: address.value!.addrId! })

  const goOn = useWayOut()
  function leaveForSuccess(told = '') {
    const { shopType, rewardPoints, integralPayType, lines } = purchase.value!
    goOn(() => replacePage('/shop/pages/goodsPaySuccess/goodsPaySuccess', { shopType, skuPoint: rewardPoints, integralPayType, prodForm: lines[0].prodForm }), 0, told)
  }

  // The sheet shows `total`, so there it is what the wallet will ask for: of points and freight only the freight.
  const pay = (ordered: Purchase) => paySheet.value?.open({ ...payRequestOf(ordered, buyer()), total: formatCents(amountToPay(ordered)) })
  const placeOrder = (request: ReturnType<typeof payRequestOf>) => shopApi.newPayShopGoods({ ...request, total: request.actualTotal })
  function onPaid() {
    toast('支付成功', { icon: 'success' })
    leaveForSuccess()
  }

  const ask = (content: string) => dialog.value?.showModal({ title: '温馨提示', content, cancelText: '取消', confirmText: '确定' })

  async function exchange(ordered: Purchase) {
    const things = thingsIn({ orderItems: ordered.lines })
    if (!await mayOrder(things))
      return
    await shopApi.buyForIntegralGoods(pointsOrderOf(ordered, buyer())).catch((failure) => {
      if (!refusalText(failure)) {
        // The points may be spent although no answer has come.
        notePayment(things)
        inBackground(points.load)
        toast('未收到兑换结果，请先查看订单', { duration: 3000 })
      }
      throw failure
    })
    return true
  }

  /** Goes as far as the order gets without a wallet. True when it is complete. */
  async function order(ordered: Purchase) {
    if (isVirtual(ordered) && channels.status.value === 'failed')
      await channels.load()
    if (isVirtual(ordered) && !channels.data.value.length)
      return toast('机构暂无开启任何支付方式')
    if (!address.value)
      return toast('请填写收货地址')

    if (costsOnlyPoints(ordered)) {
      if (!await ask('本商品为积分商品，兑换后不允许退换，是否确认兑换?'))
        return
      if (!ordered.freight)
        return exchange(ordered)
    }
    else if (ordered.shopType === MONEY_SHOP && isVirtual(ordered)) {
      const { data } = await shopApi.checkeVirtuallyGoods({ userId: storage.get('userId'), orderType: ordered.shopType, orderItems: [{ prodId: ordered.lines[0].prodId }] })
      if (data !== HOLDS_NO_CODE && !await ask('您的订单列表中存在未使用的兑换码，确认需要再次购买吗?'))
        return
    }
    await pay(ordered)
  }

  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!purchase.value)
      return
    lock()
    const isComplete = await order(purchase.value).catch((failure) => {
      unlock()
      throw failure
    })
    // After an exchange it stays locked: a second tap would spend the points again.
    if (isComplete)
      leaveForSuccess('兑换成功')
    else
      unlock()
  })

  function openAddresses() {
    if (addresses.status.value === 'failed' && !address.value)
      return addresses.load()
    openPage('/shop/pages/addressManager/addressManager', { fromType: 1 })
  }

  return {
    dialog,
    paySheet,
    purchase,
    notice: computed(() => purchase.value && isVirtual(purchase.value) ? '温馨提示：虚拟商品购买后不支持退换，请谨慎购买' : ''),
    reward: computed(() => purchase.value ? rewardText(purchase.value) : ''),
    submitText: computed(() => purchase.value && costsOnlyPoints(purchase.value) ? '立即兑换' : '立即支付'),
    address,
    addressStatus: addresses.status,
    openAddresses,
    balance: points.balance,
    submit,
    placeOrder,
    onPaid,
  }
}
