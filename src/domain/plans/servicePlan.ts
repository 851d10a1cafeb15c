import { orDashes } from '@/utils/numbers'

// A professional service plan, which a butler draws up and carries out with the user.

export interface ServicePlanProject {
  title: string
  /** Every `cycleNum` days (1), weeks (2) or months (any other). */
  cycleType: number
  cycleNum: number
  /** Times in a cycle. */
  num: number
  content: string
}

export interface ServicePlanFile {
  fileName?: string | null
  fileSize?: string | null
  fileUrl?: string | null
}

export interface ServicePlan {
  id: number
  name: string
  /** 0 waiting, 1 running, 2 done, any other cancelled. */
  status: number
  typeList: { name: string }[] | null
  /** When it really began and ended. */
  execTime?: string | null
  finishTime?: string | null
  /** The planned period. */
  startTime: string
  endTime: string
  startTimeString?: string
  endTimeString?: string
  projectList?: ServicePlanProject[] | null
  filesList?: ServicePlanFile[] | null
  /** HTML. */
  remark?: string | null
}

export interface ServicePlanQuery {
  pageNum: number
  pageSize: number
  /** Null for all. */
  status: number | null
  name: string
  userName: string
  userId: number | string
}

export interface ServicePlanTrendQuery {
  id: number | string
  /** 1 day, 2 week, 3 month. */
  type: number
  date: string
  endDate: string
  /** The kind of record. */
  dataType: number
}

type LipidMean = 'avgTc' | 'avgTg' | 'avgHdl' | 'avgLdl'
type Bound = '' | 'High' | 'Low' | 'Bmi' | 'Tc' | 'Tg' | 'Hdl' | 'Ldl'

/** What was measured at `time`, in seconds. Its other fields depend on the kind of record. */
export interface ServicePlanTrendPoint extends Partial<Record<LipidMean | 'high' | 'low' | 'dataValue' | 'bmi', number>> {
  time: number
}

export interface ServicePlanTrend {
  model: ServicePlanTrendPoint[] | null
  value: Partial<Record<`min${Bound}` | `max${Bound}`, number>> | null
}

const DONE = 2
const STATUS_TEXTS = ['待执行', '执行中', '已完成']

export const servicePlanStatus = ({ status }: Pick<ServicePlan, 'status'>) => ({ text: STATUS_TEXTS[status] ?? '作废', isDone: status === DONE })

/** When it really ended, which only a finished plan has, when it began, and its planned period. */
export function servicePlanTimes({ status, finishTime, execTime, startTime, endTime }: ServicePlan) {
  return [
    ...status === DONE ? [`实际完成时间：${orDashes(finishTime)}`] : [],
    `实际开始时间：${orDashes(execTime)}`,
    `计划执行时间：${orDashes(startTime)}至${orDashes(endTime)}`,
  ]
}
