import type { CompareAnswer } from '@/domain/compare/compareAnswers'
import type { CompareQuery } from '@/domain/compare/comparePeriods'
import type { SignKey } from '@/domain/compare/reportTables'
import { ApiModel } from '@/api/model'
import { VitalSignType } from '@/domain/vitals/metricCodes'

interface ComparedSign {
  name: string
  key: SignKey
  request: (query: CompareQuery) => Promise<{ data: CompareAnswer | null }>
}

const { main } = ApiModel

/** The signs that share one view, by the page's `dataType`. */
export const comparedSigns: Record<number, ComparedSign | undefined> = {
  [VitalSignType.HeartRate]: { name: '心率', key: 'hr', request: main.getHrComperaDate },
  [VitalSignType.BloodOxygen]: { name: '血氧', key: 'so', request: main.getSoComperaData },
  [VitalSignType.Respiration]: { name: '呼吸率', key: 'resp', request: main.getRespComperaData },
  [VitalSignType.Temperature]: { name: '体温', key: 'temp', request: main.getTempComperaData },
  [VitalSignType.BloodPressure]: { name: '血压', key: 'dbp', request: main.getDbpCompearData },
  [VitalSignType.Glucose]: { name: '血糖', key: 'sugar', request: main.getBloodSugarComperaData },
  [VitalSignType.UricAcid]: { name: '尿酸', key: 'uric', request: main.getUricAcidComperaData },
}

/** Asks nothing, and answers nothing, for a type that is no such sign. */
export async function fetchCompareData(dataType: number, query: CompareQuery): Promise<CompareAnswer> {
  return (await comparedSigns[dataType]?.request(query))?.data ?? {}
}
