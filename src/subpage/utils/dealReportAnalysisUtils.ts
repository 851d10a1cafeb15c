// The cards of the older reports. Those of the new ones are built by the module of this name in `package-health-self/utils`.
import type { ReportCategoryCounts, ReportSignData, SignStatistics } from '@/domain/reports/olderReport'
import type { BandRow, ReportMetric } from '@/domain/reports/reportMetrics'
import { divide, getUUID, olderReportBandColors, reportMetrics } from '@/domain/reports/reportMetrics'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { numberOrZero } from '@/utils/numbers'

/**
 * Both sorts of card share this shape. Those with bands fill `listNum` and `listBean`, the plain
 * ones leave both empty and have only `lines`.
 */
interface OlderAnalysisCard {
  title: string
  sourceType: string
  /** Another one at every build. */
  type: string
  /**
   * The same counts as in `listBean`, in the same order.
   */
  listNum: { value: number }[]
  listBean: BandRow[]
  /** The lines of the summary, each of one to three texts. */
  lines: string[][]
  /** Steps and sleep have no bands, and no page of abnormal readings. */
  hasBands: boolean
}

/**
 * Leads from a metric's `sourceType` to its statistics, as some names differ: 'sugar' is found
 * under `bloodSugar`.
 */
const SIGN_FIELDS: Record<string, keyof ReportSignData> = { hr: 'hr', so: 'so', resp: 'respiratory', temp: 'temp', dbp: 'dbp', sugar: 'bloodSugar', uric: 'uricAcid', bloodFat: 'bloodFat' }
const WATCHES_WITHOUT_TEMPERATURE = ['X1', 'X2']

/**
 * Gives one decimal, so 90 minutes become '1.5'.
 */
const hoursOf = (minutes: unknown) => (numberOrZero(minutes) / 60).toFixed(1)

/** In minutes. */
function durationText(total: number) {
  // Minutes are left out when they are zero: 130 gives 2小时10分钟, but 120 gives 2小时.
  const [hours, minutes] = [Math.floor(total / 60), Math.floor(total % 60)]
  return `时长：${hours}小时${minutes ? `${minutes}分钟` : ''}`
}

/** A reading of a watch stands for ten minutes, one of glucose for an hour. */
const calDuration = (readings: unknown = 0) => durationText(numberOrZero(readings) * 10)
/**
 * Three readings give 3小时 here, whereas `calDuration` makes 30分钟 after 0小时 of them.
 */
const calDurationForSugar = (readings: unknown = 0) => durationText(numberOrZero(readings) * 60)
const calSleepDuration = (minutes: unknown = 0) => durationText(numberOrZero(minutes))

/**
 * The statistics of these two count days, which changes both the duration and the number of
 * readings shown.
 */
const isPerDay = (sourceType: string) => sourceType === 'uric' || sourceType === 'bloodFat'

function measuringTime(sourceType: string, signs: SignStatistics | undefined) {
  // A count of 3 is shown directly as three days. For other signs it is converted, so nine
  // readings of heart rate give 1小时30分钟.
  if (isPerDay(sourceType))
    return signs ? `时长:${signs.count || 0}天` : '时长：0天'
  return sourceType === 'sugar' ? calDurationForSugar(signs?.count) : calDuration(signs?.count)
}

/**
 * Combines two sources: `signData` has the average, lowest and highest value, `counts` the
 * readings in each band. For uric acid and blood fat the number of readings comes from the bands
 * first, then from the statistics, and is '--' when there are no counts at all.
 */
function gradedCard({ title, sourceType, keyPrefix, group, unit, bands }: ReportMetric, signData: ReportSignData, counts: ReportCategoryCounts | null | undefined): OlderAnalysisCard {
  const signs = signData[SIGN_FIELDS[sourceType]] as SignStatistics | undefined
  // Glucose, uric acid and blood fat use their band counts only when they have statistics too. The
  // other metrics show their bands even without statistics.
  const graded = signs || !['sugar', 'uric', 'bloodFat'].includes(sourceType) ? counts?.[group] ?? {} : {}
  // Temperature keeps one decimal, so 36 shows as 36.0; other values appear as they came, or as 0
  // when missing.
  const figure = (value: SignStatistics['avg']) => `${sourceType === 'temp' ? numberOrZero(value).toFixed(1) : value || 0}${unit}`
  // The statistics of uric acid and blood fat count days, the bands readings.
  const readings = isPerDay(sourceType) ? counts ? graded.count || signs?.count || 0 : '--' : signs?.count || 0
  // Follows the order of `bands`, because names, counts and colors are matched by index below.
  const values = bands.map(({ field }) => graded[field] || 0)
  // Each ratio is a band's count against the total of its group. Blood fat has no line of average,
  // lowest and highest.
  return {
    title,
    sourceType,
    type: `${keyPrefix}${getUUID()}`,
    hasBands: true,
    listNum: values.map(value => ({ value })),
    listBean: bands.map(({ name }, index) => ({ name, count: values[index], ratio: divide(values[index], graded.count || 0), bgColor: olderReportBandColors[index] })),
    lines: [
      [`累计:${readings}次`, measuringTime(sourceType, signs)],
      ...sourceType === 'bloodFat' ? [] : [[`平均:${figure(signs?.avg)}`, `最低:${figure(signs?.min)}`, `最高:${figure(signs?.max)}`]],
    ],
  }
}

function plainCard(title: string, sourceType: string, lines: string[][]): OlderAnalysisCard {
  return { title, sourceType, type: `${sourceType}${getUUID()}`, hasBands: false, listNum: [], listBean: [], lines }
}

/**
 * The day and hour reports cover one night, so the average is that night's duration. Longer
 * periods also get the shortest and longest night.
 */
function sleepLines({ avgTime, minTime, maxTime, avgDeep, avgLight, count }: NonNullable<ReportSignData['sleep']>, reportType: number) {
  const isOneNight = reportType === ReportInfoType.Day || reportType === ReportInfoType.Hour
  const total = `累计:${count || 0}天`
  if (isOneNight)
    return [[total, calSleepDuration(avgTime)], [`深睡:${hoursOf(avgDeep)}小时`, `浅睡:${hoursOf(avgLight)}小时`]]
  // The total is the average times the number of days: 420 minutes over 7 days are 2940 minutes,
  // shown as 49.0 hours.
  return [
    [total, `时长:${hoursOf(numberOrZero(avgTime) * numberOrZero(count))}小时`],
    [`平均:${hoursOf(avgTime)}小时`, `最短:${hoursOf(minTime)}小时`, `最长:${hoursOf(maxTime)}小时`],
    [`平均深睡:${hoursOf(avgDeep)}小时`, `平均浅睡:${hoursOf(avgLight)}小时`],
  ]
}

/** What the back end counted, as the older reports arrange it. */
export const dealReportAnalysisUtils = {
  calDuration,
  calDurationForSugar,
  calSleepDuration,
  // Returns the metrics in the order of `reportMetrics`, then steps and sleep. Missing data
  // removes no card: each is built from an empty object and shows zeros or '--'. Only the
  // temperature card can drop out, for the two watches listed above.
  dealAnalysisData(signData: ReportSignData | null | undefined, counts: ReportCategoryCounts | null | undefined, deviceType: string, reportType: number) {
    const { avg, min, max, count } = signData?.stepData ?? {}
    return [
      ...reportMetrics
        .filter(({ sourceType }) => sourceType !== 'temp' || !WATCHES_WITHOUT_TEMPERATURE.includes(deviceType))
        .map(metric => gradedCard(metric, signData ?? {}, counts)),
      plainCard('运动', 'step', [[`累计:${count || 0}天`], [`平均:${avg || 0}步`, `最低:${min || 0}步`, `最高:${max || 0}步`]]),
      plainCard('睡眠', 'sleep', sleepLines(signData?.sleep ?? {}, reportType)),
    ]
  },
}
