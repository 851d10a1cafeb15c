import type { PageLines } from '~tests/pages'

export default {
  'subpage/pages/childDataCompare/childDataCompare': {
    query: { dataType: 1 },
    moreQueries: [5, 6, 9, 77].map(dataType => ({ dataType })),
  },
} satisfies PageLines
