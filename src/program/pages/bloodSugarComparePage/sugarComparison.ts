// From the back end's comparison of two periods of glucose to the chart and the table.
import type { ComparePeriods } from '@/domain/compare/comparePeriods'
import type { BloodSugarCompareStatistics } from '@/domain/records/glucoseReports'
import type { Figure } from '@/domain/vitals/vitalSigns'
import type { SugarChartData } from '@/program/utils/dealChartData'
import { wholePercentText } from '@/domain/records/glucoseReports'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { buildCompareChartData } from '@/domain/vitals/periodSlots'
import { buildSugarDayCompareChartData, dealSugarDataWithMonth, dealSugarDataWithWeek, dealSugarDataWithYear, getSugarCompareMinMax, mergeSugarDayCompareData } from '@/program/utils/dealChartData'
import { knownNumber, numberOrZero } from '@/utils/numbers'

/**
 * The figures are finished texts, so a row can be shown as it is. The change carries no sign; its
 * direction is in status.
 */
export interface SugarCompareRow {
  typeName: string
  chooseValue: string
  compareValue: string
  changeValue: string
  /** Of the chosen period against the compared one. */
  status?: 'up' | 'down'
}

export interface SugarCompareGroup {
  typeName: string
  unit: string
  child: SugarCompareRow[]
}

/** Nothing when neither period has a reading. */
export function sugarCompareChartOf(answer: BloodSugarCompareStatistics, { type, date, endDate, compareDate, compareEndDate }: ComparePeriods): SugarChartData | undefined {
  // A missing list counts as an empty one. With readings on one side only, the chart is still
  // built from both.
  const [chosen, compared] = [answer.dataList ?? [], answer.compareDataList ?? []]
  if (!chosen.length && !compared.length)
    return undefined
  const { min, max } = getSugarCompareMinMax(answer, { min: answer.compareMin, max: answer.compareMax })
  if (type === PeriodType.Day)
    return buildSugarDayCompareChartData(mergeSugarDayCompareData(chosen, compared), min, max, VitalSignType.Glucose)

  // Day has returned above, so type can only be one of these three keys. One signature serves for
  // them all, as each is called with a start and an end; for a month or a year the end is an empty
  // text.
  const fill: typeof dealSugarDataWithWeek = { [PeriodType.Week]: dealSugarDataWithWeek, [PeriodType.Month]: dealSugarDataWithMonth, [PeriodType.Year]: dealSugarDataWithYear }[type]
  return buildCompareChartData(fill(chosen, date, endDate), fill(compared, compareDate, compareEndDate), type, min, max, VitalSignType.Glucose)
}

const twoDecimals = (value: number) => value.toFixed(2)

/** A side without its figure reads "--", and so does the change. */
function rowOf(typeName: string, chosenFigure: Figure, comparedFigure: Figure, write: (value: number) => string, writeChange = write): SugarCompareRow {
  // Both sides are read before the subtraction: a missing figure must not count as 0 and give a
  // change.
  const [chosen, compared] = [chosenFigure, comparedFigure].map(knownNumber)
  const [chooseValue, compareValue] = [chosen, compared].map(value => value === undefined ? '--' : write(value))
  if (chosen === undefined || compared === undefined)
    return { typeName, chooseValue, compareValue, changeValue: '--' }
  // 4.1 against 5.3 gives the text 1.20 and down. 7.201 against 7.204 gives 0.00, which reads back
  // as 0 and leaves status undefined, though the two figures differ.
  const changeValue = writeChange(Math.abs(chosen - compared))
  // A change that is rounded to nothing is none.
  return { typeName, chooseValue, compareValue, changeValue, status: Number(changeValue) ? chosen > compared ? 'up' : 'down' : undefined }
}

/**
 * The compliance rate comes as a fraction, and its change is worked out from the unrounded
 * figures: 0.856 against 0.8 is shown as 86.00 and 80.00, but the change is 5.60 and not 6.00.
 * That is why this row has a writer of its own for the change.
 */
export function sugarCompareTableOf(answer: BloodSugarCompareStatistics): SugarCompareGroup[] {
  // No one's glucose is 0: that is the back end's answer for a period without readings.
  const valueRow = (name: string, chosen: Figure, compared: Figure) => rowOf(name, Number(chosen) || null, Number(compared) || null, twoDecimals)
  // Unlike a glucose value, a count of 0 is a real answer. A missing count is taken as 0 too, so
  // these rows have a change even then.
  const countRow = (name: string, chosen: Figure, compared: Figure) => rowOf(name, numberOrZero(chosen), numberOrZero(compared), String)
  // Three normal readings and one high one, with no low count given, add up to 4.
  const sum = (...counts: Figure[]) => counts.reduce<number>((total, count) => total + numberOrZero(count), 0)
  return [
    {
      typeName: '血糖值',
      unit: 'mmol/L',
      child: [
        valueRow('最高血糖', answer.max, answer.compareMax),
        valueRow('最低血糖', answer.min, answer.compareMin),
        valueRow('平均血糖', answer.avg, answer.compareAvg),
        valueRow('中位值血糖', answer.middleValue, answer.compareMiddleValue),
      ],
    },
    {
      typeName: '测量次数',
      unit: '次',
      child: [
        countRow('累计次数', sum(answer.normalCount, answer.lowCount, answer.highCount), sum(answer.compareNormalCount, answer.compareLowCount, answer.compareHighCount)),
        countRow('正常次数', answer.normalCount, answer.compareNormalCount),
        countRow('高血糖次数', answer.highCount, answer.compareHighCount),
        countRow('低血糖次数', answer.lowCount, answer.compareLowCount),
      ],
    },
    {
      typeName: '达标率',
      unit: '%',
      child: [rowOf('达标率', answer.complianceRate, answer.compareComplianceRate, wholePercentText, change => twoDecimals(change * 100))],
    },
  ]
}
