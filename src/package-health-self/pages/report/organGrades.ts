import type { OrganAssessment, TrendPoint } from '@/domain/reports/healthAssessment'
import type { OrganStatusModel } from '@/domain/reports/healthStatus'
import type { StatusTrendPoint } from '@/domain/reports/statusTrend'
import { organPeriods } from '@/domain/reports/organs'
import { healthStatuUtils, startOfDay } from '@/package-health-self/utils/healthStatuUtils'

type OrganPoint = StatusTrendPoint & OrganStatusModel

/** The older form of the answer: each organ's grade under its name, and its trend under that name with "ListData". */
export type OrganKeyedData = Partial<Record<string, { model?: OrganStatusModel | null } | OrganPoint[] | null>>

function trendPointOf({ status, date: day }: TrendPoint): OrganPoint {
  const date = day ?? ''
  const result = Number(status ?? 0)
  return { createTime: startOfDay(date), date, result, idHealth: result === -2 ? result : Math.max(0, result) }
}

/** An organ's status, 1 to 4, and its trend, by organ code. */
export function organGradesOf(answer: OrganAssessment[] | { organs?: OrganAssessment[] | null } | OrganKeyedData | null | undefined) {
  const listed = Array.isArray(answer) ? answer : answer && Array.isArray(answer.organs) ? answer.organs as OrganAssessment[] : undefined
  return organPeriods.map(({ modelKey }, code) => {
    if (listed) {
      const organ = listed.filter(({ organCode }) => Number(organCode) === code).pop()
      return {
        status: healthStatuUtils.getOrganHealthStatus(organ && { idHealth: Math.max(0, Number(organ.status) || 0) }),
        points: Array.isArray(organ?.points) ? organ.points.map(trendPointOf) : [],
      }
    }
    const keyed = (answer ?? {}) as OrganKeyedData
    const points = keyed[`${modelKey}ListData`]
    return { status: healthStatuUtils.getOrganHealthStatus((keyed[modelKey] as { model?: OrganStatusModel } | undefined)?.model), points: Array.isArray(points) ? points : [] }
  })
}

/** The heart, unless the code is that of an organ. */
export const focusOrganOf = (code: unknown) => Number(code) in organPeriods ? Number(code) : 0
