// What the entry form and its result pages ask for, besides the records themselves.
import type { Routes } from '../endpoint'
import type { GoodsRecommendation, RecommendedGoods } from '@/domain/shop/goods'
import { MeterKind } from '@/domain/devices/meters'
import { personShown } from '../family/family'
import { balanceOf } from '../points/points'
import { goods, offeredTo } from '../shop/goods'

/**
 * The two goods are words to look for in product names, not ids, so renaming a product can empty
 * its slot.
 */
const FOR_GLUCOSE = { msg: '主食里搭配些粗粮，饭后散步二十分钟，血糖会更平稳。', forMoney: '血糖仪', forPoints: '养生壶' }
const FOR_PRESSURE = { msg: '每天吃盐不超过5克，早晚各量一次血压，心里更有数。', forMoney: '血压计', forPoints: '应急护理包' }

export const recordEntry: Routes = {
  'GET customer/device/findUserBaseInfo': ({ user, params }) => {
    const { height, weight, sex, birthday } = personShown(user, params.userId)
    // Height goes out as text with two decimals, 170 as "170.00", and a missing or zero height as
    // null.
    return { height: height ? Number(height).toFixed(2) : null, weight, sex, birthday }
  },

  'GET customer/healthData/getProductRec': ({ user, params }): GoodsRecommendation => {
    // Anything but the glucometer, a missing type included, gets the blood pressure advice.
    const { msg, forMoney, forPoints } = Number(params.type) === MeterKind.Glucometer ? FOR_GLUCOSE : FOR_PRESSURE
    function named(word: string): RecommendedGoods | null {
      // The first product whose name contains the word wins, so the order of the goods matters;
      // without a match the slot is null.
      const article = goods.find(({ prodName }) => prodName.includes(word))
      return article ? { ...offeredTo(user, article), prodType: article.prodType } : null
    }
    return { msg, myIntegral: balanceOf(user), product: named(forMoney), productJf: named(forPoints) }
  },
}
