// The cards that begin with the trend of the newest records: blood fat, weight, and every kind of a single value.
import type { RecordKind } from '@/domain/records/records'
import type { RecentField } from '@/domain/records/trendAnswers'
import type { UnitType } from '@/domain/vitals/chartSeries'
import { comparedFats } from '@/domain/compare/bloodFats'
import { comparedKindOf } from '@/domain/compare/recordComparison'
import { RecordType, VitalSignType } from '@/domain/vitals/metricCodes'

interface TrendLine {
  /** Where a section has several charts. */
  name?: string
  field: RecentField
  unitType: UnitType
}

interface TrendCardView {
  sections: { title: string, lines: TrendLine[] }[]
  /** Of the comparison's charts, where there are several. */
  comparedNames?: string[]
  listSize: number
  /** The user's own card leads to his scale. */
  offersScale?: true
}

const bloodFats = comparedFats.map(({ name, key }) => ({ name, field: key, unitType: VitalSignType.BloodFat }))

const views: Partial<Record<RecordType, TrendCardView>> = {
  [RecordType.Weight]: {
    sections: [
      { title: '体重数据趋势', lines: [{ field: 'dataValue', unitType: 10 }] },
      { title: 'BMI数据趋势', lines: [{ field: 'bmi', unitType: 11 }] },
    ],
    listSize: 3,
    offersScale: true,
  },
  [RecordType.BloodFat]: { sections: [{ title: '数据趋势', lines: bloodFats }], comparedNames: bloodFats.map(fat => fat.name), listSize: 2 },
}

export function trendCardOf(kind: RecordKind): TrendCardView {
  return views[kind] ?? { sections: [{ title: '数据趋势', lines: [{ field: 'dataValue', unitType: comparedKindOf(kind).unitType }] }], listSize: 2 }
}
