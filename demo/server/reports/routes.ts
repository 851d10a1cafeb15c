/*
 * Connects the report addresses to the functions that compute them. For a report about someone,
 * personShown first settles whose data the signed-in user gets, and only then is the period worked
 * out. The older addresses name the person and the period differently, so olderPeriod translates
 * them and both generations share the same calculations. Recipes and acupoints belong to no one
 * and are looked up by id alone.
 */
import type { Person } from '../data/people'
import type { Call, Routes } from '../endpoint'
import type { ReportPeriod } from './reportDays'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { acupoints } from './acupoints'
import { healthAssessmentOf } from './assessment'
import { physiologicalMetricsOf } from './metrics'
import { olderReportOf } from './olderReport'
import { recipes } from './recipes'
import { reportDaysOf } from './reportDays'
import { sleepPeriodOf } from './sleepPeriod'
import { motionAnalysisOf } from './steps'

/**
 * The id may come as text: "3" finds 3. Anything that is not a number becomes NaN, which equals no
 * id, so the route refuses.
 */
const withId = <Entry extends { id: number }>(entries: Record<string, Entry>, id: unknown) => Object.values(entries).find(entry => entry.id === Number(id))

const olderPeriod = ({ type, date, endDate }: Record<string, any>): ReportPeriod => ({ dateType: Number(type), startTime: date, endTime: endDate })

/**
 * The order matches the parameters of motionAnalysisOf and sleepPeriodOf, which receive the tuple
 * spread out.
 */
const shown = ({ user, params }: Call<Person>) => [personShown(user, params.userId), reportDaysOf(params as ReportPeriod), params as ReportPeriod] as const

export const reports: Routes = {
  'POST v2/user/healthmanage/report/healthAssessment': ({ user, params }) => healthAssessmentOf(personShown(user, params.userId), user, params as ReportPeriod),
  'POST v2/user/healthmanage/report/physiologicalMetrics': (call) => {
    // Only two of the three are taken, as the metrics do not depend on the kind of period.
    const [person, days] = shown(call)
    return physiologicalMetricsOf(person, days)
  },
  'POST v2/user/healthmanage/report/motionAnalysis': call => motionAnalysisOf(...shown(call)),
  'POST v2/user/healthmanage/report/rangSummary': call => sleepPeriodOf(...shown(call)),
  'POST customer/report/getInfo': ({ user, params }) => olderReportOf(personShown(user, params.id), user, olderPeriod(params)),
  'POST customer/report/twentyFourHoursReport': ({ user, params }) => olderReportOf(personShown(user, params.id), user, { dateType: ReportInfoType.Hour }),
  'POST customer/report/percentageNew': ({ user, params }) => physiologicalMetricsOf(personShown(user, params.id), reportDaysOf(olderPeriod(params))),
  'POST v2/user/healthmanage/report/foodDetail': ({ params }) => withId(recipes, params.id) ?? refuse('没有找到这道食谱'),
  'POST v2/user/healthmanage/report/acupointDetail': ({ params }) => withId(acupoints, params.id) ?? refuse('没有找到这个穴位'),
}
