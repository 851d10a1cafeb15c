import type { PageLines } from '~tests/pages'

export default {
  'package-health-self/pages/healthSelfTestH5/healthSelfTestH5': { query: { surveyId: 1 } },
  'package-health-self/pages/healthSelfTestDetailH5/healthSelfTestDetailH5': { query: { testPaper: 12, surveyId: 1, surveyType: 1, userId: 1001 } },
} satisfies PageLines
