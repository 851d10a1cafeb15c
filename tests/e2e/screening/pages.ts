import type { PageLines } from '~tests/pages'

export default {
  'setting/pages/aiCancerExchange/aiCancerExchange': { query: { goodsId: 1501 } },
  'setting/pages/aiPaySuccess/aiPaySuccess': { query: { type: 1, orderNo: 'KVCANCER100224' } },
} satisfies PageLines
