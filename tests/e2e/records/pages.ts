import type { PageLines } from '~tests/pages'

export default {
  'health/pages/dataDetailManagerList/dataDetailManagerList': { query: { type: 10 } },
  'health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList': { query: { type: 1 }, moreQueries: [{ type: 2 }] },
} satisfies PageLines
