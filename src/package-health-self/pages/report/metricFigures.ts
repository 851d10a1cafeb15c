import type { AnalysisCard } from '@/package-health-self/utils/dealReportAnalysisUtils'
import { dealReportAnalysisUtils } from '@/package-health-self/utils/dealReportAnalysisUtils'

interface MetricFigure {
  label: string
  value: string
  /** The back end's word for it. */
  status: string
  color: string
}

const BLOOD_FATS = [['平均总胆固醇', 'avgTc'], ['平均甘油三酯', 'avgTg'], ['平均高密度脂蛋白', 'avgHdl'], ['平均低密度脂蛋白', 'avgLdl']]

/** What an open card says above its ring. */
export function figuresOf({ title, sourceType, synthesizeList: summary }: AnalysisCard): MetricFigure[] {
  const isBloodFat = sourceType === 'bloodFat'
  const rows = isBloodFat ? BLOOD_FATS : [[`平均${title}`, 'avg'], [`最高${title}`, 'max'], [`最低${title}`, 'min']]
  return rows.map(([label, key]) => {
    const status = summary[`${key}Status`]
    return { label, value: summary[key], status, color: dealReportAnalysisUtils.getMetricStatusColor(status) }
  })
}
