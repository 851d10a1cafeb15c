import { reactive, ref } from 'vue'
import { usePageQuery } from '@/hooks/usePageQuery'
import { shopApi } from '@/shop/shopApi'
import { useOrderForm } from '@/shop/useOrderForm'
import { storage } from '@/utils/storage'

const RATINGS = [
  { score: 'describeScore', title: '描述相符' },
  { score: 'logisticsScore', title: '物流服务' },
  { score: 'serviceScore', title: '服务态度' },
] as const

const LABELS = ['', '非常不满意', '不满意', '一般', '满意', '非常满意']
export const ratingLabel = (stars: number) => LABELS[stars]

export function useEvaluation() {
  const query = usePageQuery()
  /** In stars; 0 is not rated yet. */
  const scores = reactive({ describeScore: 0, logisticsScore: 0, serviceScore: 0 })
  const content = ref('')

  const form = useOrderForm({
    entry: () => ({ prodId: query.value?.prodId, orderItemId: query.value?.orderItemId, userId: storage.get('userId')!, content: content.value, ...scores }),
    problemOf(review) {
      const unrated = RATINGS.find(({ score }) => !review[score])
      if (unrated)
        return `请对${unrated.title}进行评分`
      return review.content.trim() ? '' : '请输入商品评价'
    },
    send: (review, imgUrlList) => shopApi.orderEvaluate({ ...review, imgUrlList }),
    successText: '评价成功',
    failureText: '评价提交失败',
  })

  return { ratings: RATINGS, scores, content, ...form }
}
