/*
 * Turns each article of the catalogue into the properties a buyer can choose from and into the
 * rows of one SKU table. `propsOf` and `skusOf` both read the same lists through `varietiesOf` and
 * `valuesOf`, so the value names in a SKU's `properties` match those on offer. The table joins the
 * SKUs of all articles in one flat list, numbered by their place within the article.
 */
import type { Article } from './catalogue'
import type { GoodsProp, GoodsSku } from '@/domain/shop/article'
import { randomFor } from '../data/random'
import { table } from '../state'
import { articles } from './catalogue'

interface Varieties {
  /** The values of each property, apart by a blank. "真皮+60" costs 60 more. */
  props: Record<string, string>
  /** The values of the SKUs that can't be had. */
  soldOut?: string[]
  /**
   * Goes to each SKU that isn't sold out. Without it, `randomFor` supplies the stock.
   */
  stock?: number
}

/** By the article's icon. Any other comes in one variety. */
const VARIETIES: Record<string, Varieties> = {
  'watch': { props: { 颜色: '曜石黑 月光银 玫瑰金', 表带: '硅胶 真皮+60' }, soldOut: ['玫瑰金 真皮'] },
  'running-shoe': { props: { 颜色: '深灰 藏青', 尺码: '39码 40码 41码 42码 43码' }, soldOut: ['深灰 41码', '藏青 39码', '藏青 43码'] },
  // Both properties know the same colours.
  'scarf': { props: { 围巾: '驼色 灰色 酒红', 流苏: '驼色 灰色' } },
  'glass-of-milk': { props: { 规格: '800克一罐 800克两罐+118' }, stock: 500 },
  'teacup-without-handle': { props: { 包装: '纸罐 瓷罐礼盒+48' } },
  'white-cane': { props: { 颜色: '黑色 古铜色', 手柄: '直柄 弯柄' }, soldOut: ['古铜色 弯柄'] },
  'drop-of-blood': { props: { 试纸: '50片 100片+70' } },
  'glasses': { props: { 度数: '100度 150度 200度 250度 300度' }, soldOut: ['300度'] },
  'chestnut': { props: { 规格: '30袋' }, stock: 260 },
  'backpack': { props: { 颜色: '湖蓝 橙色' }, soldOut: ['湖蓝', '橙色'] },
  'egg': { props: { 规格: '20枚' }, stock: 300 },
  'socks': { props: { 颜色: '深色 浅色', 尺码: '均码 加大码' } },
  'umbrella': { props: { 伞面: '藏青 墨绿 枣红', 伞柄: '藏青 木色' }, soldOut: ['枣红 木色'] },
  'gloves': { props: { 款式: '男款 女款' } },
  'soap': { props: { 规格: '一块' }, stock: 3 },
}

/** An article that the shop has entered without any SKU. */
const WITHOUT_SKUS = 'folding-hand-fan'

/** "钙维生素D片 120片" is sold as "120片". */
function varietiesOf({ icon, prodName }: Article): Varieties {
  // The first word is skipped, so a name without a blank gives undefined and ends up as 标准装.
  const lastWord = prodName.split(' ').slice(1).at(-1)
  return VARIETIES[icon] ?? { props: { 规格: lastWord && /[\d一两三]/.test(lastWord) ? lastWord : '标准装' } }
}

function valuesOf(list: string) {
  return list.split(' ').map((entry) => {
    // "真皮+60" gives 真皮 and 60, "硅胶" gives 硅胶 and 0.
    const [value, surcharge = '0'] = entry.split('+')
    return { value, surcharge: Number(surcharge) }
  })
}

export function propsOf(article: Article): GoodsProp[] {
  return article.icon === WITHOUT_SKUS ? [] : Object.entries(varietiesOf(article).props).map(([propName, list]) => ({ propName, propValues: valuesOf(list).map(({ value }) => ({ propValue: value })) }))
}

export interface Sku extends GoodsSku {
  prodId: number
}

/**
 * The caller makes `skuId` from the position: the second SKU of article 7 is 702. Reordering the
 * values therefore renumbers the SKUs, and more than 100 for one article could run into the
 * numbers of the next.
 */
function skusOf(article: Article): Omit<Sku, 'skuId'>[] {
  if (article.icon === WITHOUT_SKUS)
    return []
  const { props, soldOut = [], stock } = varietiesOf(article)
  // Crosses the properties one by one, starting from a single empty combination. The watch has 3
  // colours and 2 straps, which makes 6, with the last property changing fastest.
  const combinations = Object.entries(props).reduce<{ pairs: string[], values: string[], surcharge: number }[]>(
    (made, [name, list]) => made.flatMap(({ pairs, values, surcharge }) =>
      valuesOf(list).map(next => ({ pairs: [...pairs, `${name}:${next.value}`], values: [...values, next.value], surcharge: surcharge + next.surcharge }))),
    [{ pairs: [], values: [], surcharge: 0 }],
  )
  // An entry of `soldOut` must name its values in the order of `props`, since it is compared with
  // the joined text. It wins over a fixed `stock`.
  return combinations.map(({ pairs, values, surcharge }) => ({
    prodId: article.prodId,
    properties: pairs.join(';'),
    price: article.price + surcharge,
    oriPrice: Number(article.oriPrice) + surcharge,
    integral: article.integral ?? 0,
    rewardsPoints: article.rewardsPoints,
    stocks: soldOut.includes(values.join(' ')) ? 0 : stock ?? randomFor('stock', article.prodId, ...values).between(12, 90),
  }))
}

/** The stock falls when an order is paid. */
export const skus = table<Sku>(() => articles.flatMap(article => skusOf(article).map((sku, index) => ({ skuId: article.prodId * 100 + index + 1, ...sku }))))
