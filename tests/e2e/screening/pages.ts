/*
 * Holds the queries for opening the screening pages, including a report whose order isn't valid
 * JSON and one without a questionnaire.
 */
import type { PageLines } from '~tests/pages'

export default {
  'setting/pages/aiCancerExchange/aiCancerExchange': { query: { goodsId: 1501 } },
  'setting/pages/aiPaySuccess/aiPaySuccess': { query: { type: 1, orderNo: 'KVCANCER100224' } },
  'setting/pages/aiCancerReport/aiCancerReport': { query: { orderBean: { orderNo: 'KVCANCER100110', status: 5, questionnaireId: 10 } }, moreQueries: [{ orderBean: '{' }, { orderBean: { orderNo: 'KVCANCER100226', status: 0 } }] },
} satisfies PageLines
