// Seeded random shopping, through the pages' own functions and the demo: with double taps, late and failing answers, and wallets that are put away.
import type { CartItem } from '@/domain/shop/cart'
import type { SettleLine } from '@/domain/shop/purchase'
import type { SentRequest } from '~tests/unit/host'
import { chooseCount } from '@/domain/shop/article'
import { useConfirmOrder } from '@/shop/pages/confirmOrder/useConfirmOrder'
import { useGoodsDetail } from '@/shop/pages/goodsDetail/useGoodsDetail'
import { useShopCart } from '@/shop/pages/shopCart/useShopCart'
import { shopApi } from '@/shop/shopApi'
import { FATHER, personById } from '~demo/server/data/people'
import { orders } from '~demo/server/pay/orders'
import { balanceOf } from '~demo/server/points/points'
import { goods } from '~demo/server/shop/goods'
import { mallOrders } from '~demo/server/shop/mallOrders'
import { skus } from '~demo/server/shop/skus'
import { deliver, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { runFor, settled, START } from '~tests/unit/virtualTime'
import { Customer, paySheet } from './customer'
import { stormTest } from './story'

const PURCHASES = 6
const father = personById(FATHER)
const CONFIRMATION = 'navigateTo /shop/pages/confirmOrder/confirmOrder?'

/**
 * Orders for other things, such as rights, have no mall order of the same number and drop out.
 */
const paidOrders = () => orders.filter(order => order.payTime && mallOrders.some(({ orderNumber }) => orderNumber === order.orderNo))
/** So long the app asks before the same is paid once more. */
const ASKING_MS = 110_000
const stockOf = (skuId: number) => skus.find(sku => sku.skuId === skuId)!.stocks

/**
 * Shops in turns of choose() and confirm(), and settles up once in checkBooks(). The fields keep
 * the points, stocks and number of paid orders from before the first purchase, against which the
 * books are checked.
 */
class Shopping extends Customer {
  private readonly points = balanceOf(father)
  private readonly stocks = new Map(skus.map(({ skuId, stocks }) => [skuId, stocks]))
  private readonly before = paidOrders().length
  /** When each article was last paid for. */
  private readonly paidAt = new Map<number, number>()

  constructor(seed: number) {
    super('purchases', seed, START, FATHER)
  }

  /** The query that the confirmation is opened with; nothing when this can't be bought. */
  async choose() {
    // Taken off the object, so these functions must work without their `this`.
    const { pick, between, chance } = this.random
    host.navigations = []
    if (chance(0.4)) {
      const { state: cart, unload } = mountPage(useShopCart)
      await runFor(4000)
      for (const line of cart.lines.value) {
        if (chance(0.5))
          void cart.tick(line).catch(() => {})
        // Neither this nor the tick is awaited, so changes to several lines overlap. A refused
        // change is part of the game and is swallowed.
        if (chance(0.3))
          void cart.changeCount(line, chooseCount(between(1, 4), { stock: line.sku.stocks }).count)?.catch(() => {})
      }
      // Waits for the article only; the change of variety itself is still running when this
      // returns.
      const wanted = chance(0.5) && cart.lines.value.length ? await this.changeVariety(cart, pick(cart.lines.value)) : undefined
      // Half the time there is no pause, and the cart is settled while its changes are still on
      // their way.
      await runFor(pick([0, 0, 100, 4000]))
      await this.tap(cart.settle)
      await runFor(6000)
      this.checkSettled(wanted)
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
    // Stays undefined when the tap did not lead to the confirmation, and the story then skips this
    // purchase.
    const address = host.navigations.find(navigation => navigation.startsWith(CONFIRMATION))
    return address && Object.fromEntries(new URLSearchParams(address.slice(CONFIRMATION.length)))
  }

  private async changeVariety(cart: ReturnType<typeof useShopCart>, line: CartItem) {
    const { data: article } = await settled(shopApi.getGoodsDetail({ prodId: line.prodId })).catch(() => ({ data: null }))
    const sku = article && this.random.pick(article.skuList!)
    if (!sku)
      return
    // Handed back before the outcome is known. The catch below sets isRefused on this same object,
    // so checkSettled() sees a refusal that came in the meantime.
    const wanted = { basketId: line.basketId, skuId: sku.skuId, isRefused: false }
    this.tell(`  changes line ${line.basketId} from ${line.skuId} to ${sku.skuId}`)
    // Keeps the count between 1 and 2: a stock of 0 or 1 gives 1, a stock of 5 gives 2.
    void Promise.resolve(cart.changeSku(line, article, sku, Math.max(1, Math.min(2, sku.stocks)))).catch(() => wanted.isRefused = true)
    return wanted
  }

  /** What goes to the confirmation is the variety chosen last. */
  private checkSettled(wanted?: { basketId: number, skuId: number, isRefused: boolean }) {
    const query = host.navigations.find(navigation => navigation.startsWith(CONFIRMATION))?.slice(CONFIRMATION.length)
    const lines: SettleLine[] = query ? JSON.parse(new URLSearchParams(query).get('settleList')!) : []
    const line = lines.find(({ basketId }) => basketId === wanted?.basketId)
    // Says nothing about a line that isn't being settled, nor about a change that was refused,
    // since the old variety then rightly stays.
    if (wanted && !wanted.isRefused && line && line.skuId !== wanted.skuId)
      this.fault(`chose SKU ${wanted.skuId} in the cart, and settles ${line.skuId}`)
  }

  /** A lost answer may be that of an exchange which has taken the points. */
  protected override async carry(request: SentRequest) {
    if (!request.url.endsWith('/integralOrder') || this.random.chance(0.8))
      return super.carry(request)
    // The back end handles the exchange in full before the app is told of a timeout.
    const { data } = await deliver(request) as { data: { code: number } }
    this.tell('  the answer to an exchange is lost')
    // Adds 1 only if the exchange was accepted. confirm() then expects one success page fewer.
    this.untold += Number(data.code === 0)
    return { errMsg: 'request:fail timeout' }
  }

  private ordersPaid() {
    // An order also counts when this customer has paid for it but it has no payTime yet.
    return orders.filter(order => (order.payTime || this.paid.has(order.orderNo)) && mallOrders.some(({ orderNumber }) => orderNumber === order.orderNo))
  }

  async confirm(query: Record<string, string>) {
    const [before, untoldBefore] = [this.ordersPaid(), this.untold]
    const { state: { order, sheet }, unload } = mountPage(() => {
      const order = useConfirmOrder()
      const sheet = paySheet({ orderApi: order.placeOrder, successCallBack: order.onPaid, goodsType: 100, isShopPay: true })
      // Stands for the app's question to the user, and is answered with yes in 80% of cases.
      order.dialog.value = { showModal: async () => this.random.chance(0.8) }
      order.paySheet.value = sheet.value as never
      return { order, sheet }
    }, query)
    await runFor(4000)
    this.tell(`confirms ${query.totalPriceDesc}`)

    const bills = await this.pay(order.submit, sheet)
    // Compares what follows the last ￥ as a number: "￥12.50" must give bills of 12.5. A sum in
    // points alone has no ￥ and is not compared.
    if (query.totalPriceDesc.includes('￥') && bills.some(bill => Number(query.totalPriceDesc.split('￥').at(-1)) !== bill))
      this.fault(`confirmed ${query.totalPriceDesc}, paid ${bills}`)
    // Compared by identity, which holds because both lists are filtered from the same order
    // objects.
    const paid = this.ordersPaid().filter(order => !before.includes(order))
    this.tell(`  ${paid.length} paid`)
    if (paid.length > 1)
      this.fault(`one confirmation made ${paid.length} orders`)
    // With 1 order paid and its answer lost, 1 - 1 = 0 success pages are right.
    if (paid.length - (this.untold - untoldBefore) !== host.navigations.filter(navigation => navigation.includes('goodsPaySuccess')).length)
      this.fault(`${paid.length} orders were paid, but the user was led to ${host.navigations.length || 'no'} success page`)
    paid.forEach(({ orderNo }) => this.checkWanted(orderNo))
    unload()
  }

  /** Who has paid for the same just before was asked, and has said no. */
  private checkWanted(orderNo: string) {
    const paidAt = this.paid.get(orderNo)
    // An order without an entry in this.paid is passed over.
    for (const { prodId } of paidAt ? mallOrders.find(order => order.orderNumber === orderNo)!.lines : []) {
      // An article paid for at 200 s and again at 290 s is a fault, as 90 s is under the 110 s. A
      // first payment is compared with 0 and so lies far beyond the limit.
      if (paidAt! - (this.paidAt.get(prodId) ?? 0) < ASKING_MS)
        this.fault(`article ${prodId} was paid for twice`)
      this.paidAt.set(prodId, paidAt!)
    }
  }

  async checkBooks() {
    await this.allHeard()
    // Leaves out the orders that were paid before this story began.
    const paid = paidOrders().slice(this.before).map(({ orderNo }) => mallOrders.find(order => order.orderNumber === orderNo)!)
    const sold = new Map<number, number>()
    for (const line of paid.flatMap(order => order.lines))
      sold.set(line.skuId, (sold.get(line.skuId) ?? 0) + line.prodCount)
    // Goes through all SKUs known at the start, so the stock of one that was never sold must not
    // have moved either.
    for (const [skuId, stock] of this.stocks) {
      if (stockOf(skuId) !== stock - (sold.get(skuId) ?? 0))
        this.fault(`${sold.get(skuId) ?? 0} of SKU ${skuId} were sold, but its stock went from ${stock} to ${stockOf(skuId)}`)
    }
    const spent = paid.reduce((sum, order) => sum + order.points, 0)
    // Reward points count only for orders whose first line has a virtuallyType. With 1000 points,
    // 200 spent and 50 earned, the balance must be 850.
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
  await story.checkBooks()
})
