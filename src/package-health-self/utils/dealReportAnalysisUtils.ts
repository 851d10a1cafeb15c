// The cards of the new reports. Those of the older ones are built by the module of this name in `subpage/utils`.
import type { MetricStatistics, PhysiologicalMetricsReport } from '@/domain/reports/physiologicalMetrics'
import type { BandRow, ReportMetric } from '@/domain/reports/reportMetrics'
import { missedHighBloodPressure } from '@/domain/records/readingLevels'
import { divide, getUUID, newReportBandColors, reportMetrics } from '@/domain/reports/reportMetrics'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { imgUrl } from '@/utils/envConfig'

/** The figures of a card with the back end's words for them; "-" stands for one that is missing. */
interface MetricSummary {
  count: string
  status: string
  /** HTML. */
  summary: string
  [figure: string]: string
}

export interface AnalysisCard {
  title: string
  sourceType: string
  /** Another one at every build. */
  type: string
  count: number
  listNum: { value: number }[]
  listBean: BandRow[]
  synthesizeList: MetricSummary
}

const MetricStatusEnum = {
  NORMAL: { text: '正常', color: '#16C495', bgColor: '#ECFAF7' },
  ABNORMAL: { text: undefined, color: '#F8B648', bgColor: '#FEF9F0' },
  EMPTY: { text: '', color: '#8C8C8C', bgColor: '#FAFAFB' },
}

const ICON_SUFFIXES = { NORMAL: '', ABNORMAL: '_abnormal', EMPTY: '_nodata' }

const METRIC_ICON_BASE_MAP: Record<string, string | undefined> = {
  心率: 'icon_report_hr',
  血氧: 'icon_report_so',
  呼吸率: 'icon_report_resp',
  体温: 'icon_report_temp',
  血压: 'icon_report_xya',
  血糖: 'icon_report_bloodsugar',
  尿酸: 'icon_report_na',
  血脂: 'icon_report_bloodfat',
}

const normalizeMetricStatus = (status?: string | null) => status?.trim() ? status : ''

function kindOf(status?: string | null) {
  const word = normalizeMetricStatus(status)
  return !word || word === '数据不足' ? 'EMPTY' : word === MetricStatusEnum.NORMAL.text ? 'NORMAL' : 'ABNORMAL'
}

type Figure = MetricStatistics[string]

/** Also "0.0" and "0/0", which the back end sends for want of readings. */
function isEmptyFigure(figure: Figure) {
  const text = String(figure ?? '').trim()
  return !text || text === '0/0' || text === 'null/null' || Number(text) === 0
}

const figureText = (figure: Figure) => isEmptyFigure(figure) ? '-' : String(figure)
/** The back end's word, but for a blood pressure that it takes for low or normal although it is high. */
const wordOf = (figure: Figure, word: Figure) => missedHighBloodPressure({ dataValue: figure, statusName: String(word ?? '') })?.text ?? String(word ?? '')
const statusOf = (figure: Figure, status: Figure) => isEmptyFigure(figure) ? '' : wordOf(figure, status)

function buildLegendBean(name: string, part: number, total: number | string | null | undefined, bgColor: string): BandRow {
  return Number(total) ? { name, count: part, ratio: divide(part, Number(total)), bgColor } : { name, count: '--', ratio: '--', bgColor }
}

/** By the card's name of a figure: where the answer holds it. */
const FIGURES = { avg: 'avg', min: 'min', max: 'max' }
const BLOOD_FATS = { avgTc: 'tcAvg', avgTg: 'tgAvg', avgHdl: 'hdlAvg', avgLdl: 'ldlAvg' }

function summaryOf({ group }: ReportMetric, statistics: MetricStatistics): MetricSummary {
  const figures = Object.entries(group === 'bloodFat' ? BLOOD_FATS : FIGURES).flatMap(([name, field]) => [
    [name, figureText(statistics[field])],
    [`${name}Status`, statusOf(statistics[field], statistics[`${field}Status`])],
  ])
  return {
    ...Object.fromEntries(figures),
    count: String(statistics.count ?? 0),
    status: normalizeMetricStatus(wordOf(statistics.avg, statistics.status)),
    summary: statistics.summary ?? '',
  }
}

function cardOf(metric: ReportMetric, statistics: MetricStatistics): AnalysisCard {
  const counts = metric.bands.map(({ field }) => Number(statistics[field] ?? 0))
  return {
    title: metric.title,
    sourceType: metric.sourceType,
    type: `${metric.keyPrefix}${getUUID()}`,
    count: Number(statistics.count ?? 0),
    listNum: counts.map(value => ({ value })),
    listBean: metric.bands.map(({ name }, index) => buildLegendBean(name, counts[index], statistics.count, newReportBandColors[index])),
    synthesizeList: summaryOf(metric, statistics),
  }
}

/** What the back end counted and graded, as the new reports arrange it. */
export const dealReportAnalysisUtils = {
  ReportInfoType,
  MetricStatusEnum,
  METRIC_ICON_BASE_MAP,
  normalizeMetricStatus,
  getMetricStatusColor: (status?: string | null) => MetricStatusEnum[kindOf(status)].color,
  getMetricStatusBgColor: (status?: string | null) => MetricStatusEnum[kindOf(status)].bgColor,
  getMetricStatusStyle(status?: string | null) {
    const { color, bgColor: backgroundColor } = MetricStatusEnum[kindOf(status)]
    return { color, backgroundColor }
  },
  getMetricStatusIconSuffix: (status?: string | null) => ICON_SUFFIXES[kindOf(status)],
  buildMetricIconUrl(metric: string, status?: string | null) {
    const icon = METRIC_ICON_BASE_MAP[metric]
    return icon ? `${imgUrl}/WeChat/images/newReport/${icon}${ICON_SUFFIXES[kindOf(status)]}.png` : ''
  },
  dealAnalysisNewData: (report?: PhysiologicalMetricsReport | null) => reportMetrics.map(metric => cardOf(metric, report?.[metric.group] ?? {})),
  getUUID,
  divide,
  buildLegendBean,
}
