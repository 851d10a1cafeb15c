import type { PageLines } from '~tests/pages'

export default {
  'health/pages/healthClockIn/healthClockIn': {
    query: { index: 19 },
    moreQueries: [
      { index: 19, userId: 1002, sex: 2 },
    ],
  },
} satisfies PageLines
