import type { Goods, GoodsSku } from '@/domain/shop/article'
import type { CartItem } from '@/domain/shop/cart'
import type { SettleLine } from '@/domain/shop/purchase'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref, watch } from 'vue'
import { varietyText } from '@/domain/shop/article'
import { cartTotals, isInStock, linesToBuy } from '@/domain/shop/cart'
import { MONEY_SHOP } from '@/domain/shop/goods'
import { formatCents } from '@/domain/shop/money'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useManageMode } from '@/hooks/useManageMode'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { shopApi } from '@/shop/shopApi'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useCartChanges } from './useCartChanges'

/** As long as the request client's toast about it. */
const REFUSAL_MS = 2000

const keysOf = ({ prodId, skuId, shopId, basketId }: CartItem) => ({ prodId, skuId, shopId, basketId })

function settleLineOf(line: CartItem): SettleLine {
  const { prodCount, prodName, pic, price, isDiscount, prodForm, sku } = line
  return { ...keysOf(line), prodCount, prodName, pic, skuDesc: varietyText(sku.properties), price: `￥${formatCents(price * prodCount)}`, isDiscount, prodForm }
}

async function readCart(prodName = '') {
  const { data } = await shopApi.getShopCartList({ prodName })
  return (data ?? []).flatMap(shop => shop.shopCartItemDiscounts)
}

export function useShopCart() {
  const { send, afterChanges } = useCartChanges()
  const { answer, status, choose: search, reload: load } = usePeriodAnswer((prodName?: string) => afterChanges(() => readCart(prodName)))
  loadOnShow(load)

  /** As the user has ticked and counted them, which the back end learns of later. */
  const lines = ref<CartItem[]>([])
  watch(answer, loaded => lines.value = (loaded ?? []).map(line => ({ ...line })), { flush: 'sync' })

  // What has been paid for leaves the cart a little later. Nothing else may change under the user's fingers.
  usePaymentNews(async () => {
    const left = (await readCart()).map(({ basketId }) => basketId)
    lines.value = lines.value.filter(({ basketId }) => left.includes(basketId))
  })

  const dialog = ref<Modal>()
  const rows = computed(() => lines.value.map(line => ({ id: line.basketId })))
  /** What is to go is ticked apart from what is to be bought, and may be sold out. */
  const { isManaging, selection, isTicked: isMarked, toggle, untickAll, enter, leave, deleteTicked } = useManageMode(rows, {
    dialog,
    question: '确定要从购物车删除选中的商品吗？',
    remove: marked => send(() => shopApi.deleteShopCartData(marked.map(({ id }) => id))),
    onRemoved: load,
  })

  const totals = computed(() => cartTotals(lines.value))
  /** The number of ticked lines, and whether it is all of them. */
  const ticks = computed(() => isManaging.value
    ? { count: selection.value.length, isAll: selection.value.length === lines.value.length }
    : { count: totals.value.lines, isAll: totals.value.allTicked })
  const isTicked = (line: CartItem) => isManaging.value ? isMarked({ id: line.basketId }) : line.checked === 1

  async function tick(line: CartItem) {
    if (isManaging.value)
      return toggle({ id: line.basketId })
    if (!isInStock(line))
      return
    const checked = line.checked === 1 ? 0 : 1
    line.checked = checked
    await send(() => shopApi.addGoodsForShopCart({ ...keysOf(line), count: line.prodCount, checked }))
    await load()
  }

  async function tickAll() {
    const { isAll } = ticks.value
    if (isManaging.value) {
      untickAll()
      return isAll || rows.value.forEach(toggle)
    }
    const checked = isAll ? 0 : 1
    lines.value.forEach(line => line.checked = checked)
    await send(() => shopApi.saveCartAllChoose({ checked }))
    await load()
  }

  function changeCount(line: CartItem, count: number) {
    line.prodCount = count
    // Of quick taps only the last is sent.
    return send(async () => line.prodCount === count && shopApi.addGoodsForShopCart({ ...keysOf(line), count }))
  }

  /** The latest change of a variety, until its outcome shows. */
  let skuChange: Promise<unknown> | undefined
  async function changeSku({ basketId }: CartItem, { prodId, shopId }: Goods, sku: GoodsSku, count: number) {
    const { skuId, price, oriPrice, rewardsPoints } = sku
    const show = (fields: Partial<CartItem>) => Object.assign(lines.value.find(line => line.basketId === basketId) ?? {}, fields)
    show({ prodCount: count })
    const change = skuChange = send(() => shopApi.addGoodsForShopCart({ prodId, shopId, skuId, count, basketId }))
      .then(() => show({ sku, skuId, price, oriPrice, rewardsPoints }))
    try {
      await change.finally(load)
    }
    finally {
      if (skuChange === change)
        skuChange = undefined
    }
  }

  const removeMarked = () => selection.value.length ? deleteTicked() : toast('请勾选商品')

  const isShown = usePageShown()
  const { after } = usePageTimer()
  const { trigger: settle } = useSubmitGuard(async ({ lock, unlock }) => {
    if (skuChange) {
      lock()
      const isTaken = await skuChange.then(() => true, () => false)
      // After a refusal he must see first what he would get.
      if (!isTaken)
        return after(REFUSAL_MS, unlock)
      unlock()
      if (!isShown.value)
        return
    }
    const { pieces, lines: count, cash, points, freight } = totals.value
    if (!count)
      return toast('请勾选商品')
    openPage('/shop/pages/confirmOrder/confirmOrder', {
      shopType: MONEY_SHOP,
      settleList: linesToBuy(lines.value).map(settleLineOf),
      num: pieces,
      price: cash,
      score: 0,
      priceDesc: 0,
      skuPoint: points,
      integralPayType: 1,
      totalPriceDesc: `￥${formatCents(cash + freight)}`,
      totalPrice: cash,
      integerExchange: 0,
      setteFrom: 1,
      freightAmount: freight,
    })
  })

  return { dialog, lines, status, load, search, isManaging, switchMode: () => isManaging.value ? leave() : enter(), totals, ticks, isTicked, tick, tickAll, changeCount, changeSku, removeMarked, settle }
}
