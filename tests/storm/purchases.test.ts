// Seeded random shopping, through the pages' own functions and the demo: with double taps, late and failing answers, and wallets that are put away.
import { chooseCount } from '@/domain/shop/article'
import { useConfirmOrder } from '@/shop/pages/confirmOrder/useConfirmOrder'
import { useGoodsDetail } from '@/shop/pages/goodsDetail/useGoodsDetail'
import { useShopCart } from '@/shop/pages/shopCart/useShopCart'
import { FATHER, personById } from '~demo/server/data/people'
import { orders } from '~demo/server/pay/orders'
import { balanceOf } from '~demo/server/points/points'
import { goods } from '~demo/server/shop/goods'
import { mallOrders } from '~demo/server/shop/mallOrders'
import { skus } from '~demo/server/shop/skus'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { runFor, START } from '~tests/unit/virtualTime'
import { Customer, paySheet } from './customer'
import { stormTest } from './story'

const PURCHASES = 6
const father = personById(FATHER)
const CONFIRMATION = 'navigateTo /shop/pages/confirmOrder/confirmOrder?'

const paidOrders = () => orders.filter(order => order.payTime && mallOrders.some(({ orderNumber }) => orderNumber === order.orderNo))
const stockOf = (skuId: number) => skus.find(sku => sku.skuId === skuId)!.stocks

class Shopping extends Customer {
  private readonly points = balanceOf(father)
  private readonly stocks = new Map(skus.map(({ skuId, stocks }) => [skuId, stocks]))
  private readonly before = paidOrders().length

  constructor(seed: number) {
    super('purchases', seed, START, FATHER)
  }

  /** The query that the confirmation is opened with; nothing when this can't be bought. */
  async choose() {
    const { pick, between, chance } = this.random
    host.navigations = []
    if (chance(0.4)) {
      const { state: cart, unload } = mountPage(useShopCart)
      await runFor(4000)
      for (const line of cart.lines.value) {
        if (chance(0.5))
          void cart.tick(line).catch(() => {})
        if (chance(0.3))
          void cart.changeCount(line, chooseCount(between(1, 4), { stock: line.sku.stocks }).count)?.catch(() => {})
      }
      await runFor(between(0, 4000))
      await this.tap(cart.settle)
      unload()
    }
    else {
      const article = pick(goods)
      const { state: page, unload } = mountPage(useGoodsDetail, { shopType: String(article.prodType), goodsId: String(article.prodId) })
      await runFor(4000)
      page.sku.value = pick(page.goods.value?.skuList ?? [undefined])
      page.count.value = between(1, 4)
      await this.tap(page.buy)
      unload()
    }
    const address = host.navigations.find(navigation => navigation.startsWith(CONFIRMATION))
    return address && Object.fromEntries(new URLSearchParams(address.slice(CONFIRMATION.length)))
  }

  async confirm(query: Record<string, string>) {
    const paidBefore = paidOrders().length
    const { state: { order, sheet }, unload } = mountPage(() => {
      const order = useConfirmOrder()
      const sheet = paySheet({ orderApi: order.placeOrder, successCallBack: order.onPaid, goodsType: 100, isShopPay: true })
      order.dialog.value = { showModal: async () => this.random.chance(0.8) }
      order.paySheet.value = sheet.value as never
      return { order, sheet }
    }, query)
    await runFor(4000)
    this.tell(`confirms ${query.totalPriceDesc}`)

    const bills = await this.pay(order.submit, sheet)
    if (query.totalPriceDesc.includes('￥') && bills.some(bill => Number(query.totalPriceDesc.split('￥').at(-1)) !== bill))
      this.fault(`confirmed ${query.totalPriceDesc}, paid ${bills}`)
    const paid = paidOrders().length - paidBefore
    this.tell(`  ${paid} paid`)
    if (paid > 1)
      this.fault(`one confirmation made ${paid} orders`)
    if (paid !== host.navigations.filter(navigation => navigation.includes('goodsPaySuccess')).length)
      this.fault(`${paid} orders were paid, but the user was led to ${host.navigations.length || 'no'} success page`)
    unload()
  }

  checkBooks() {
    const paid = paidOrders().slice(this.before).map(({ orderNo }) => mallOrders.find(order => order.orderNumber === orderNo)!)
    const sold = new Map<number, number>()
    for (const line of paid.flatMap(order => order.lines))
      sold.set(line.skuId, (sold.get(line.skuId) ?? 0) + line.prodCount)
    for (const [skuId, stock] of this.stocks) {
      if (stockOf(skuId) !== stock - (sold.get(skuId) ?? 0))
        this.fault(`${sold.get(skuId) ?? 0} of SKU ${skuId} were sold, but its stock went from ${stock} to ${stockOf(skuId)}`)
    }
    const spent = paid.reduce((sum, order) => sum + order.points, 0)
    const earned = paid.reduce((sum, order) => sum + (order.lines[0].virtuallyType ? Number(order.rewardsPoints) : 0), 0)
    if (balanceOf(father) !== this.points - spent + earned)
      this.fault(`${spent} points were spent and ${earned} earned, but ${this.points} became ${balanceOf(father)}`)
  }
}

stormTest('shopping with seed %i: one order for a confirmation, at the sum shown, and the books agree', seed => new Shopping(seed), async (story) => {
  for (let purchase = 0; purchase < PURCHASES; purchase++) {
    const query = await story.choose()
    if (query)
      await story.confirm(query)
  }
  story.checkBooks()
})
