/*
 * Produces the labelled lines of averages on a report sheet. A one-day report has its figures
 * formatted here from `signData`, while a longer one supplies texts under `analyse`; both are
 * looked up with the same keys, and `LABELS` sets the order of the lines.
 */
import type { HealthReportInfo } from '@/domain/reports/olderReport'
import { numberOrZero } from '@/utils/numbers'

/**
 * These double as field names of `analyse`, so their spelling matters: `bloodsugar` here, but
 * `bloodSugar` in `signData`.
 */
type Average = 'hr' | 'so' | 'respiratory' | 'temp' | 'exerciseStep' | 'sleep' | 'dbp' | 'bloodsugar' | 'uricAcid' | 'tc' | 'tg' | 'hdl' | 'ldl'

const LABELS: Record<Average, string> = {
  hr: '平均心率:',
  so: '平均血氧:',
  respiratory: '平均呼吸率:',
  temp: '平均体温:',
  exerciseStep: '平均步数:',
  sleep: '平均睡眠时间:',
  dbp: '平均血压:',
  bloodsugar: '平均血糖:',
  uricAcid: '平均尿酸:',
  tc: '平均总胆固醇:',
  tg: '平均甘油三酯:',
  hdl: '平均高密度脂蛋白:',
  ldl: '平均低密度脂蛋白:',
}

/**
 * Zero, a missing value and text that isn't a number all give '--', with the unit kept: 0 becomes
 * '--%'.
 */
const positive = (value: unknown, unit: string) => `${Number(value) > 0 ? value : '--'}${unit}`

/** The readings of one day, each with its unit. */
function dayAverages({ signData }: HealthReportInfo): Partial<Record<Average, string>> {
  if (!signData)
    return {}
  const { hr, so, respiratory, temp, step, sleep, dbp, bloodSugar, uricAcid, bloodFat } = signData
  // A missing average becomes '' and shows '--', whereas 0 shows '0.0小时'. The figure is divided by
  // 60, so 450 reads '7.5小时'.
  const night = sleep?.avgTime ?? ''
  // Temperature is rounded only when positive, 36.54 to '36.5℃'; otherwise `false` goes in and
  // comes out as '--℃'.
  return {
    hr: positive(hr?.avg, '次/分'),
    so: positive(so?.avg, '%'),
    respiratory: positive(respiratory?.avg, '次/分'),
    temp: positive(Number(temp?.avg) > 0 && Number(temp?.avg).toFixed(1), '℃'),
    exerciseStep: positive(step?.step, '步'),
    sleep: `${night === '' ? '--' : (numberOrZero(night) / 60).toFixed(1)}小时`,
    dbp: `${!dbp?.avg || dbp.avg === '0/0' ? '--' : dbp.avg}mmHg`,
    bloodsugar: positive(bloodSugar?.avg, 'mmol/L'),
    uricAcid: positive(uricAcid?.avg, 'μmol/L'),
    tc: positive(bloodFat?.tcAvg, 'mmol/L'),
    tg: positive(bloodFat?.tgAvg, 'mmol/L'),
    hdl: positive(bloodFat?.hdlAvg, 'mmol/L'),
    ldl: positive(bloodFat?.ldlAvg, 'mmol/L'),
  }
}

/** All thirteen lines. Those of a longer period are ready texts of the back end. */
export function averageLines(report: HealthReportInfo, isOneDay: boolean) {
  const averages: Partial<Record<string, unknown>> = isOneDay ? dayAverages(report) : report.analyse ?? {}
  // A key without a text gets a bare '--', as do all lines of a day without `signData`.
  return Object.entries(LABELS).map(([key, label]) => ({ label, text: String(averages[key] || '--') }))
}
