import type { GoodsRecommendation, RecommendedGoods } from '@/domain/shop/goods'
import { computed, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { formatYuan, POINTS_PLUS_MONEY } from '@/domain/shop/goods'
import { replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'

/** Unlike the shop's own text, it has no "￥" before the money. */
export function pointsPriceText({ integralPayType, integral, price }: RecommendedGoods) {
  const whole = (points?: number | null) => points === null || points === undefined ? '--' : Math.trunc(points)
  return integralPayType === POINTS_PLUS_MONEY ? `${whole(integral)}积分+${formatYuan(price)}` : `${whole(price)}积分兑换`
}

export function openGoods({ prodType, prodId }: RecommendedGoods) {
  replacePage('/shop/pages/goodsDetail/goodsDetail', { shopType: prodType, goodsId: prodId })
}

/** The goods under the result of a glucose or a blood pressure, for users whose switches allow them. */
export function useRecommendedGoods() {
  const isOffered = storage.get('storeStatus') === 1 && storage.get('jfStatus') === 1 && storage.get('jfRuleStatus') === 0
  const answer = shallowRef<GoodsRecommendation | null>()

  async function load(isGlucose: boolean) {
    if (!isOffered)
      return
    try {
      const { data } = await ApiModel.programNet.getRecommendGoods({ type: `${isGlucose ? MeterKind.Glucometer : MeterKind.BloodPressureMeter}` })
      answer.value = data
    }
    catch (failure) {
      console.warn('获取推荐商品失败:', failure)
    }
  }

  return {
    isOffered,
    load,
    advice: computed(() => answer.value?.msg ?? ''),
    balance: computed(() => answer.value?.myIntegral ?? undefined),
    goods: computed(() => [answer.value?.product, answer.value?.productJf].filter(article => !!article)),
  }
}
