// What the pages show of an exercise lesson, and what is reported of it.
import type { SportsAction, SportsPlan } from './exercisePlan'
import { missedHighBloodPressure } from '@/domain/records/readingLevels'
import { formatDateTime } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'
import { numberToChineseOrdinal } from '@/utils/numbers'

export interface PreClassCard {
  buttonName: string
  message?: string | null
  dataValue: number | string
  time: string
  bgImg: string
  iconImg: string
  unit: string
}

const READINGS = [
  ['心率', 'hrData', '次/分', 'xinlv'],
  ['血氧', 'soData', '%', 'oo'],
  ['呼吸率', 'respData', '次/分', 'h_breath'],
  ['体温', 'tempData', '°C', 'temp'],
  ['血压', 'dbpData', 'mmHg', 'xya'],
  ['血糖', 'sugarData', 'mmol/L', 'bloodsugar'],
] as const

const NO_VALUE = '--'

/** The person's readings before the lesson. */
export function preClassCards({ watchData }: Pick<SportsPlan, 'watchData'>): PreClassCard[] {
  return READINGS.map(([buttonName, field, unit, picture]) => {
    const { message, dataValue, time } = watchData?.[field] ?? {}
    return {
      buttonName,
      message,
      dataValue: Number(dataValue) === 0 || !dataValue ? NO_VALUE : dataValue,
      time: time ? formatDateTime(time * 1000, 'YYYY-MM-DD HH:mm') : '',
      bgImg: `${imgUrl}/WeChat/images/bg_${picture}.png`,
      iconImg: `${imgUrl}/WeChat/images/icon_${picture}.png`,
      unit,
    }
  })
}

/** "正常" or "异常"; none without a figure, such as "建模中", or where the back end grades nothing. */
export function gradeWordOf({ message, dataValue }: PreClassCard) {
  if (missedHighBloodPressure({ dataValue, statusName: message }))
    return '异常'
  if (!message || message === '无' || Number.isNaN(Number.parseFloat(String(dataValue))))
    return undefined
  return message === '正常' ? message : '异常'
}

/** The heading of a set, counted from 1: the tenth is "第一十组". */
export function setName(place: number) {
  const numeral = numberToChineseOrdinal(place)
  return `第${place > 100 ? '' : place >= 10 && place < 20 ? `一${numeral}` : numeral}组`
}

/** "2026-06-17 09:30" without its year. */
export const withoutYear = (time: string | null | undefined) => time?.slice(5) ?? ''

function reportedAction(action: SportsAction) {
  return {
    ...action,
    formattedtime: withoutYear(action.time),
    formattrealTime: withoutYear(action.realTime),
    formattedEndTime: withoutYear(action.endTime),
    formattedRealEndTime: withoutYear(action.realEndTime),
    groupNames: (action.groupList ?? []).map((_, index) => setName(index + 1).slice(1, -1)),
  }
}

/** The back end takes the lesson back as a whole, with the texts that its butlers see. */
export function lessonReport(plan: SportsPlan) {
  return { ...plan, actionList: (plan.actionList ?? []).map(reportedAction), valuesArray: preClassCards(plan), waitSend: 3 }
}
