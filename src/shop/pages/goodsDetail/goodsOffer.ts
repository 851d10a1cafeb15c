import type { Goods, GoodsSku } from '@/domain/shop/article'
import type { SharedGoods } from '@/shop/components/goodsSharing/goodsPictures'
import { goodsPriceTexts, pointsToPay, varietyText } from '@/domain/shop/article'
import { MONEY_SHOP, POINTS_PLUS_MONEY, pointsOffer } from '@/domain/shop/goods'
import { hasValue } from '@/utils/numbers'

interface Choice {
  shopType: number
  goods: Goods
  /** Missing for goods that the shop has entered without any. */
  sku?: GoodsSku
  count: number
  /** Undefined while it is not known. Then the user may order, and the back end tells whether his points do. */
  balance?: number
  /** False: the user's organisation has switched points off. */
  hasPoints: boolean
}

const isSoldOut = ({ sku }: Choice) => !sku || sku.stocks <= 0

function buyState(choice: Choice, sparePoints = 0) {
  const { shopType, hasPoints } = choice
  const isForMoney = shopType === MONEY_SHOP
  if (!isForMoney && !hasPoints)
    return { isBuyable: false, buttonText: '积分功能已关闭' }
  if (isSoldOut(choice))
    return { isBuyable: false, buttonText: '库存不足' }
  if (!isForMoney && sparePoints < 0)
    return { isBuyable: false, buttonText: '积分不足' }
  return { isBuyable: true, buttonText: isForMoney ? '立即购买' : '立即兑换' }
}

/** What the page says of the chosen pieces: their price, and whether the user can have them. */
export function goodsOffer(choice: Choice) {
  const { shopType, goods, sku, count, balance, hasPoints } = choice
  const { integralPayType, freightAmount, isDiscount } = goods
  const isForMoney = shopType === MONEY_SHOP
  // Sold out altogether, an article may have no SKU left.
  const { price, oriPrice, integral } = sku ?? goods
  const pieces = { shopType, integralPayType, price: price ?? 0, integral, count, freight: freightAmount }
  const isPriced = hasValue(price) && (isForMoney || hasPoints)
  /** All pieces as one article of the points shop. */
  const pointsPrice = { integralPayType, price: pieces.price * count, integral: Number(integral) * count }

  return {
    ...isPriced ? goodsPriceTexts(pieces) : { price: '', total: '' },
    priceLabel: isForMoney && isDiscount === 1 ? '折后' : '',
    listPrice: oriPrice && (!isForMoney || Number(oriPrice) > pieces.price) ? `${isForMoney ? '零售价:￥' : '原价:￥'}${oriPrice}` : '',
    pointsPrice,
    /** Needs saying again on the button: it is more than points. */
    isForPointsAndMoney: !isForMoney && integralPayType === POINTS_PLUS_MONEY,
    points: pointsToPay(pieces),
    variety: varietyText(sku?.properties),
    /** The points that the purchase earns. */
    reward: (Number(sku?.rewardsPoints) || 0) * count,
    isSoldOut: isSoldOut(choice),
    ...buyState(choice, pointsOffer(pointsPrice, balance).needScore),
  }
}

export type GoodsOffer = ReturnType<typeof goodsOffer>

export function sharedGoods(shopType: number, goods: Goods, { priceLabel, price, listPrice }: GoodsOffer): SharedGoods {
  const { prodId, shopId, prodName, pic, imgUrl } = goods
  return { shopType, goodsId: prodId, shopId, name: prodName, pic, pictures: imgUrl ?? [], price: priceLabel + price, listPrice }
}
