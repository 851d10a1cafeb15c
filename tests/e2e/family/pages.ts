import type { PageLines } from '~tests/pages'
import { MOTHER } from '~demo/server/data/people'

export default {
  'setting/pages/familyWatchInfo/familyWatchInfo': { query: { bean: { id: 1, userJointId: MOTHER } } },
  'setting/pages/familyDetailInfo/familyDetailInfo': { query: { bean: { name: '林秀英', sex: '2', age: 66 } } },
} satisfies PageLines
