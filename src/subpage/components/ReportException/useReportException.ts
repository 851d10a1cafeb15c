import type { ReportedSign } from './exceptionKinds'
import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { markRaw } from 'vue'
import { ApiModel } from '@/api/model'
import { regradedBloodPressures } from '@/domain/records/readingLevels'
import { abnormalListsOf } from '@/domain/vitals/abnormalAnswer'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { useNormalRanges } from '@/features/vitals/useNormalRanges'
import { useLoaded } from '@/hooks/useLoaded'
import { exceptionScopeOf } from '@/subpage/utils/exceptionScope'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { exceptionKinds } from './exceptionKinds'

export interface KindList {
  points: ExceptionPoint[]
  /** The normal range in words. */
  scope: string
}

/** The query's `type` for health records, whose `exceptionType` is a `RecordType`. Otherwise it is a `WatchSignType`. */
const FROM_RECORDS = 1

function askAbnormal({ type, userId, timeType, date, endDate, exceptionType }: PageQuery) {
  const period = { id: userId, type: timeType, date, endDate }
  return Number(type) === FROM_RECORDS
    ? ApiModel.main.getStaticDataException({ ...period, dataType: exceptionType })
    : ApiModel.main.getWatchAbnormalData({ ...period, signType: exceptionType })
}

/** The abnormal readings of a report's period: one list for each of the sign's `exceptionKinds`. */
export function useReportException(sign: ReportedSign) {
  let query: PageQuery = {}
  const personId = () => Number(query.userId) || 0
  const ranges = useNormalRanges(personId, () => personId() === storage.get('userId'))
  // Only blood fat is captioned with bounds that are the person's own.
  const needsRanges = sign === VitalSignType.BloodFat

  const { data: lists, status, load } = useLoaded(async () => {
    const [{ data: answer }] = await Promise.all([askAbnormal(query), needsRanges && ranges.load()])
    const data = answer && sign === VitalSignType.BloodPressure ? regradedBloodPressures(answer) : answer
    // A year of a watch's readings can be thousands.
    const kinds = exceptionKinds[sign]
    const lists = abnormalListsOf(data, kinds.map(({ key }) => key))
    return { data: markRaw(kinds.map(({ bloodFatType }, index): KindList => ({ points: lists[index], scope: exceptionScopeOf(sign, bloodFatType, query.sex) }))) as KindList[] }
  })

  onLoad((rawQuery) => {
    query = readQuery(rawQuery)
    if (needsRanges)
      ranges.startOver()
    load()
  })

  return { sign, lists, status, load }
}
