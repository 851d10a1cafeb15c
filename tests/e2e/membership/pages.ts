import type { PageLines } from '~tests/pages'
import { FATHER } from '~demo/server/data/cast'
import { orders } from '~demo/server/pay/orders'

export default {
  'package-health-self/pages/healthEquityNotData/healthEquityNotDataPage': { query: { title: '救助公示' } },
  'package-health-self/pages/healthyRightsAndInterestsList/healthyRightsAndInterestsList': { query: { type: 1, userInfo: { status: 3 } }, moreQueries: [{ type: 2 }, { type: 3 }] },
  'setting/pages/buyOnlineConsultationSuccess/buyOnlineConsultationSuccess': { query: { orderNo: orders.find(({ userId }) => userId === FATHER)?.orderNo } },
  'setting/pages/quiltyDetail/quiltyDetail': { query: { bean: { code: '2YB5PR2SXN5B', state: 0, name: '社区食堂营养早餐' } } },
  'setting/pages/tongueExchangeCodeList/tongueExchangeCodeList': { query: { codeType: 8, type: 0 }, moreQueries: [{ codeType: 5, type: 0 }, { codeType: 9001, type: 1 }] },
} satisfies PageLines
