import type { HealthMainInfo } from '@/domain/healthIndex'
import { formatDateTime } from '@/utils/DateUtils'

interface Reading {
  value: number | string
  time: number | string
  /** The back end's verdict. */
  message?: string
}

interface Metric {
  name: string
  unit: string
  icon: string
  read: (info: HealthMainInfo) => Reading | false | undefined
}

const metrics: Metric[] = [
  { name: '心率', unit: '次/分', icon: 'i-tabler-heartbeat text-danger', read: ({ hrData: r }) => r && { value: r.hr, time: r.hrTime, message: r.hrMessage } },
  { name: '血压', unit: 'mmHg', icon: 'i-tabler-gauge text-low', read: ({ dbpData: r }) => r && { value: r.GDbp && `${r.GDbp}/${r.DDbp}`, time: r.DbpTime, message: r.DbpMessage } },
  { name: '血氧', unit: '%', icon: 'i-tabler-lungs text-accent', read: ({ soData: r }) => r && { value: r.so, time: r.soTime, message: r.soMessage } },
  { name: '体温', unit: '℃', icon: 'i-tabler-temperature text-caution', read: ({ tempData: r }) => r && { value: r.esTemp, time: r.tempTime, message: r.tempMessage } },
  { name: '血糖', unit: 'mmol/L', icon: 'i-tabler-droplet text-danger', read: ({ bloodSugarData: r }) => r && r.model !== 1 && { value: r.bloodsugar, time: r.time } },
  { name: '呼吸', unit: '次/分', icon: 'i-tabler-wind text-accent', read: ({ respiratoryData: r }) => r && { value: r.respiratory, time: r.respiratoryTime, message: r.respiratoryMessage } },
  { name: '睡眠', unit: '小时', icon: 'i-tabler-moon text-low', read: ({ sleepData: r }) => r && { value: Number(r.sleep) && (Number(r.sleep) / 60).toFixed(1), time: r.sleepTime } },
  { name: '步数', unit: '步', icon: 'i-tabler-walk text-good', read: ({ stepData: r }) => r && { value: r.step, time: r.stepTime } },
]

/** One tile for each metric that has a reading. */
export function tilesOf(info: HealthMainInfo | undefined) {
  if (!info || info.demonstrate)
    return []
  return metrics.flatMap(({ read, ...metric }) => {
    const reading = read(info)
    if (!reading || !reading.value)
      return []
    const verdict = reading.message === '无' ? '' : reading.message ?? ''
    return { ...metric, value: reading.value, time: formatDateTime(reading.time, 'MM-DD HH:mm'), verdict, isNormal: verdict.includes('正常') }
  })
}
