import type { GoodsListItem } from './goods'
import { MONEY_SHOP, POINTS_PLUS_MONEY } from './goods'
import { formatCents, toCents } from './money'

export const ON_SALE = 1
export const VIRTUAL_GOODS = 2

export interface GoodsProp {
  propName: string
  propValues: { propValue: string }[]
}

/** One combination of property values that can be bought. */
export interface GoodsSku {
  skuId: number
  /** "颜色:红;尺码:大", in the order of the article's properties. */
  properties: string
  /** Yuan, or points for what costs only points. */
  price: number
  oriPrice?: number | null
  integral?: number | null
  stocks: number
  rewardsPoints?: number | null
}

/** An article with all that its own page shows. Its prices are those of its list. */
export interface Goods extends Pick<GoodsListItem, 'prodId' | 'prodName' | 'pic' | 'price' | 'oriPrice' | 'integral' | 'integralPayType' | 'isDiscount' | 'levelName' | 'discountRatio'> {
  status: number
  shopId: number
  imgUrl?: string[] | null
  /** HTML. */
  content?: string | null
  /** `VIRTUAL_GOODS`: a code or a service, one piece at a time and not returned. */
  prodForm: number
  freightAmount?: number | null
  totalStocks: number
  prodProp?: GoodsProp[] | null
  skuList?: GoodsSku[] | null
}

function pairsOf(properties?: string | null) {
  return (properties ?? '').split(';').filter(Boolean).map((pair) => {
    const [name, ...value] = pair.split(':')
    return { name, value: value.join(':') }
  })
}

/** " 红 大" */
export const varietyText = (properties?: string | null) => pairsOf(properties).map(({ value }) => ` ${value}`).join('')

/** The value of each of the article's properties in a SKU, in the order of the properties. */
export function skuValues(props: GoodsProp[], sku?: GoodsSku) {
  const pairs = pairsOf(sku?.properties)
  return props.map(({ propName }) => pairs.find(pair => pair.name === propName)?.value ?? '')
}

export function skuWithValues({ prodProp, skuList }: Goods, values: string[]) {
  const properties = (prodProp ?? []).map(({ propName }, index) => `${propName}:${values[index]}`).join(';')
  return skuList?.find(sku => sku.properties === properties)
}

/** What an article opens on: the variety that it was opened for, as an order names it, or else the first that can be had, if any can. */
export function firstSku({ skuList, totalStocks }: Goods, variety = '') {
  const wanted = skuList?.find(({ properties }) => variety && [properties, varietyText(properties).trim()].includes(variety.trim()))
  return wanted ?? (totalStocks > 0 ? skuList?.find(sku => sku.stocks > 0) : undefined) ?? skuList?.[0]
}

const MOST_PIECES = 200

/** A whole number from 1 to what one order may hold of this stock. */
export function clampCount(typed: unknown, stock: number) {
  const pieces = Math.floor(Number(typed)) || 1
  return Math.max(1, Math.min(pieces, stock, MOST_PIECES))
}

export const SOLD_OUT_NOTICE = '该规格库存不足'

/** How many pieces become of what the user typed or tapped, and what he must be told about it. */
export function chooseCount(wanted: unknown, { stock, isVirtual }: { stock: number, isVirtual?: boolean }) {
  if (stock <= 0)
    return { count: 1, notice: SOLD_OUT_NOTICE }
  if (isVirtual)
    return { count: 1, notice: Number(wanted) === 1 ? '' : '虚拟商品每次购买时只能购买一件' }
  const count = clampCount(wanted, stock)
  return { count, notice: Math.floor(Number(wanted)) > count ? '超出限购数量或商品库存上限。' : '' }
}

interface PricedPieces {
  shopType: number
  integralPayType?: number | null
  price: number
  integral?: number | null
  count: number
  freight?: number | null
}

/** The points that some pieces cost. */
export function pointsToPay({ shopType, integralPayType, price, integral, count }: PricedPieces) {
  if (shopType === MONEY_SHOP)
    return 0
  return integralPayType === POINTS_PLUS_MONEY ? Math.trunc(Number(integral) * count) || 0 : toCents(price * count)
}

/** The price of some pieces, and the same with the freight. */
export function goodsPriceTexts(pieces: PricedPieces) {
  const { shopType, integralPayType, price, count, freight } = pieces
  const carriage = Number(freight) || 0
  if (shopType === MONEY_SHOP)
    return { price: `￥${formatCents(price * count)}`, total: `￥${formatCents(price * count + carriage)}` }
  if (integralPayType === POINTS_PLUS_MONEY) {
    const points = pointsToPay(pieces)
    return { price: `${points}积分+￥${formatCents(price * count)}`, total: `${points}积分+￥${formatCents(price * count + carriage)}` }
  }
  const points = `${formatCents(price * count)}积分`
  return { price: points, total: carriage > 0 ? `${points}+￥${carriage}` : points }
}
