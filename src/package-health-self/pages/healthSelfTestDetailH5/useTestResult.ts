/*
 * Shows a test's result as a web page, at an address taken or built from the query. `onLoad` also
 * keeps the survey and its id for the share card, which is why `shareCard` is a function that
 * reads them when called.
 */
import type { SurveyDetail } from '@/domain/assessments/surveys'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { hostedTests } from '@/features/assessments/hostedTests'
import { surveyCard } from '@/package-health-self/shareCards'
import { useTestWebPage, withoutCache } from '@/package-health-self/useTestWebPage'
import { envConfig } from '@/utils/envConfig'
import { readJsonQuery, readQuery } from '@/utils/route'

/** A link may be a whole address or a path on our web host. */
function resultAddress({ link, testPaper, surveyId, surveyType, userId }: PageQuery) {
  // Only an absent link leads to the built address; a blank one comes back as an empty text.
  if (link === undefined)
    return hostedTests.surveyResult({ testPaper, surveyId, surveyType, userId })
  const path = link.trim()
  // The scheme may be in either case. Otherwise ' /h5/a ' is trimmed, loses its leading slash and
  // is appended to the web host.
  return !path || /^https?:/i.test(path) ? path : envConfig.getWebHost() + path.replace(/^\//, '')
}

export function useTestResult() {
  const { address, show, receive } = useTestWebPage()
  let survey: SurveyDetail = {}
  let surveyId = ''

  onLoad((options) => {
    const query = readQuery(options)
    survey = readJsonQuery<SurveyDetail>(query.surveyData) ?? {}
    surveyId = query.surveyId ?? ''
    show('自测结果', withoutCache(resultAddress(query)))
  })

  return { address, receive, shareCard: () => surveyCard(survey, surveyId) }
}
