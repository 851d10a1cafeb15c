import type { PageLines } from '~tests/pages'

export default {
  'health/pages/tongueDetailInfo/tongueDetailInfo': { query: { orderNo: 'KVTONGUE100112', active: 'report' }, moreQueries: [{ orderNo: 'KVTONGUE100112' }, { orderNo: 'KVTONGUE100112', active: 'inquiry' }] },
} satisfies PageLines
