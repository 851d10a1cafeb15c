// What the shop sells. The points and orders of the past are worked out from it, so it imports no one's data.
import type { GoodsListItem } from '@/domain/shop/goods'
import { MONEY_SHOP, POINTS_PLUS_MONEY, POINTS_SHOP } from '@/domain/shop/goods'
import { SCREENING_CODE, TONGUE_SERVICE } from '@/domain/shop/order'
import { picture } from '../pictures/address'

/**
 * One entry of the catalogue, whichever shop it belongs to. What visitors see is derived from it
 * in `goods`, where the member price is worked out, so the figures here are those before any
 * discount.
 */
export interface Article extends GoodsListItem {
  /** The shop that sells it. */
  prodType: number
  /**
   * Refers to `categories`. `shopIdOf` also reads it to tell which shop an article comes from, so
   * moving an article to another category can change its shop.
   */
  classifyId: number
  /**
   * In yuan, except for goods paid wholly in points, where it is the number of points. For goods
   * that cost both it is the yuan part, and `integral` holds the points.
   */
  price: number
  /**
   * Zero for everything in the points shop.
   */
  rewardsPoints: number
  /** Members pay less for it, by their level. */
  hasMemberPrice?: boolean
  /** Names its picture, and finds its story and its varieties. */
  icon: string
  /**
   * In yuan, and zero unless `FREIGHT` names the article's icon.
   */
  freightAmount: number
  /**
   * Articles off sale stay in `articles` and are left out of `goods`.
   */
  isOnSale: boolean
  /** For a service: what kind it is. */
  virtuallyType?: number
}

/**
 * The ids tie articles to these rows. The two shops both have a category named 健康服务, so the name
 * alone does not identify one.
 */
export const categories = [
  { classifyId: 11, classifyName: '健康设备', assortId: MONEY_SHOP },
  { classifyId: 12, classifyName: '营养滋补', assortId: MONEY_SHOP },
  { classifyId: 13, classifyName: '粮油茶饮', assortId: MONEY_SHOP },
  { classifyId: 14, classifyName: '居家照护', assortId: MONEY_SHOP },
  { classifyId: 15, classifyName: '运动出行', assortId: MONEY_SHOP },
  { classifyId: 16, classifyName: '健康服务', assortId: MONEY_SHOP },
  { classifyId: 21, classifyName: '生活日用', assortId: POINTS_SHOP },
  { classifyId: 22, classifyName: '健康食品', assortId: POINTS_SHOP },
  { classifyId: 23, classifyName: '休闲好物', assortId: POINTS_SHOP },
  { classifyId: 24, classifyName: '健康服务', assortId: POINTS_SHOP },
]

// New goods go to the end of their list: the place in it is the id.
const FOR_MONEY: [classifyId: number, name: string, icon: string, price: number, oriPrice: number, rewardsPoints: number, hasMemberPrice?: true][] = [
  [11, 'T1 健康手表 心率血氧全天监测', 'watch', 899, 1099, 180, true],
  [12, '中老年高钙奶粉 800克', 'glass-of-milk', 128, 158, 25],
  [13, '西湖龙井 雨前一级 100克', 'teacup-without-handle', 168, 218, 0],
  [11, '上臂式电子血压计 语音播报', 'pressure-meter', 259, 329, 50, true],
  [15, '防滑健步鞋 宽楦软底', 'running-shoe', 199, 269, 40],
  [14, '护颈乳胶枕', 'bed', 159, 199, 0, true],
  [12, '深海鱼油软胶囊 100粒', 'fish', 139, 189, 28, true],
  [13, '有机燕麦米 2千克', 'sheaf-of-rice', 39.9, 49.9, 8],
  [11, '家用血糖仪 含50片试纸', 'drop-of-blood', 149, 199, 30],
  [14, '可调节轻便手杖', 'white-cane', 79, 99, 0],
  [12, '秦岭土蜂蜜 500克', 'honey-pot', 68, 88, 12],
  [15, '羊毛保暖围巾', 'scarf', 89, 129, 0, true],
  [13, '特级初榨橄榄油 750毫升', 'olive', 98, 128, 20],
  [11, '智能体脂秤 大字显示', 'body-scale', 129, 169, 25, true],
  [14, '人体感应小夜灯 两只装', 'light-bulb', 45, 59, 0],
  [12, '钙维生素D片 120片', 'pill', 79, 99, 15],
  [15, '乒乓球拍套装', 'ping-pong', 69, 89, 0],
  [13, '五色杂豆 1千克', 'beans', 29.9, 36, 6],
  [11, '红外额温计', 'thermometer', 99, 139, 20],
  [14, '恒温按摩足浴桶', 'bucket', 239, 319, 48, true],
  [12, '蓝莓叶黄素酯片 60片', 'blueberries', 88, 118, 0],
  [15, '轻量羽毛球拍 一对', 'badminton', 119, 159, 24],
  [13, '低钠食用盐 三袋装', 'salt', 15.9, 19.9, 0],
  [11, '一键呼叫器 家人即时收到', 'sos-button', 119, 149, 24],
  [14, '防蓝光老花镜', 'glasses', 99, 159, 0, true],
  [12, '每日坚果 30袋', 'chestnut', 109, 139, 22],
  [15, '轻便徒步背包', 'backpack', 109, 149, 0],
  [13, '红糖姜茶 20条', 'ginger-root', 32.8, 42, 6],
  [16, 'AI防癌预警 兑换码', 'microscope', 199, 299, 50],
  [15, '折叠遮阳帽', 'womans-hat', 39, 59, 0],
]

/**
 * The last number decides how an article is paid for. The eggs cost 300 points and 9.9 yuan, while
 * the toothbrushes have no yuan and cost 200 points alone. `oriPrice` is in yuan in both cases.
 */
const FOR_POINTS: [classifyId: number, name: string, icon: string, oriPrice: number, points: number, yuan?: number][] = [
  [21, '软毛护龈牙刷 两支装', 'toothbrush', 15.9, 200],
  [22, '农家土鸡蛋 20枚', 'egg', 39.9, 300, 9.9],
  [23, '大音量便携收音机', 'radio', 89, 1500],
  [21, '纯棉宽口袜 三双', 'socks', 29.9, 500],
  [22, '东北长粒香米 2.5千克', 'cooked-rice', 45, 800],
  [23, '玻璃养生壶', 'teapot', 159, 1200, 59],
  [21, '晴雨两用伞', 'umbrella', 49, 900],
  [22, '洛川红富士 2.5千克', 'red-apple', 49.9, 400, 19.9],
  [23, '桌面绿植盆栽', 'potted-plant', 25, 450],
  [21, '原木卷纸 12卷', 'roll-of-paper', 26.9, 480],
  [22, '黄糯玉米 8根', 'ear-of-corn', 32, 600],
  [23, '《四季养生食谱》大字版', 'open-book', 58, 1000],
  [21, '保湿身体乳 400毫升', 'lotion-bottle', 59, 500, 19],
  [22, '红心蜜薯 2.5千克', 'roasted-sweet-potato', 29.9, 550],
  [23, '带灯阅读放大镜', 'magnifying-glass-tilted-left', 39, 700],
  [21, '艾草手工皂', 'soap', 12, 150],
  [22, '徐香猕猴桃 12个', 'kiwi-fruit', 42, 300, 15],
  [23, '竹骨折扇', 'folding-hand-fan', 35, 650],
  [21, '加绒保暖手套', 'gloves', 39, 300, 12.9],
  [22, '秋梨膏 350克', 'pear', 48, 880],
  [23, '语音报时闹钟', 'alarm-clock', 69, 600, 25],
  [21, '家庭应急护理包', 'adhesive-bandage', 99, 2000],
  [24, 'AI舌诊服务 一次', 'tongue', 29.9, 400],
]

/** In yuan. All other goods travel free. */
const FREIGHT: Record<string, number> = { 'running-shoe': 8, 'bed': 8, 'sheaf-of-rice': 8, 'honey-pot': 8, 'olive': 8, 'beans': 6, 'bucket': 12, 'salt': 6, 'radio': 8, 'cooked-rice': 10, 'red-apple': 6, 'ear-of-corn': 8 }
/**
 * Withdraw an article by naming its icon here and not by deleting its row: that would shift the
 * ids of the rows after it and leave carts with a variety whose article is gone.
 */
const OFF_SALE = ['womans-hat']
/**
 * An entry here makes an article a virtual one: `prodFormOf` reports it as such and the cart
 * refuses it.
 */
const SERVICES: Record<string, number> = { microscope: SCREENING_CODE, tongue: TONGUE_SERVICE }

function article(icon: string, facts: Pick<Article, 'prodId' | 'prodType' | 'classifyId' | 'prodName' | 'oriPrice' | 'price' | 'rewardsPoints'> & Partial<Article>): Article {
  // The facts come first, so what is looked up by icon wins over them. Freight, sale and service
  // kind all hang on the icon, so two articles sharing one would share these as well. For ordinary
  // goods `virtuallyType` is undefined, which the other modules read as physical.
  return { ...facts, icon, pic: picture('goods', icon), freightAmount: FREIGHT[icon] ?? 0, isOnSale: !OFF_SALE.includes(icon), virtuallyType: SERVICES[icon] }
}

/**
 * Ids count from 101 for money and from 201 for points: the watch is 101, the toothbrushes 201,
 * the eggs 202. The first list can hold 100 articles before its ids run into those of the second.
 * Points goods get no `hasMemberPrice`, so a member level never lowers a price in points.
 */
export const articles = [
  ...FOR_MONEY.map(([classifyId, prodName, icon, price, oriPrice, rewardsPoints, hasMemberPrice], index) =>
    article(icon, { prodId: 101 + index, prodType: MONEY_SHOP, classifyId, prodName, price, oriPrice, rewardsPoints, hasMemberPrice })),
  ...FOR_POINTS.map(([classifyId, prodName, icon, oriPrice, points, yuan], index) => article(icon, {
    ...{ prodId: 201 + index, prodType: POINTS_SHOP, classifyId, prodName, oriPrice, rewardsPoints: 0 },
    ...yuan ? { integralPayType: POINTS_PLUS_MONEY, integral: points, price: yuan } : { integralPayType: 1, price: points },
  })),
]
