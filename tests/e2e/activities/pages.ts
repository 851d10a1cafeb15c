import type { PageLines } from '~tests/pages'

export default {
  'health/pages/step-rank/index': { query: { userId: 1001 }, moreQueries: [{ userId: 1002 }] },
  'info/pages/giftList/giftList': { query: { id: 310 } },
  'program/pages/healthRank/healthRank': { query: { userInfo: { sex: '1' } } },
} satisfies PageLines
