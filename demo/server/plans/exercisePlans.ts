import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { ExercisePlanItem, SportsAction, SportsPlan, SportsReading } from '@/domain/plans/exercisePlan'
import { SPORTS_STATUS } from '@/domain/plans/exercisePlan'
import * as bands from '@/domain/vitals/vitalSignBands'
import { FATHER, MOTHER } from '../data/cast'
import { people } from '../data/people'
import { newestReading } from '../data/readings'
import { clockText, dayOf, seconds, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { glucoseGrade, timeText } from '../records/recordAnswer'
import { table } from '../state'

type StoredLesson = Omit<SportsPlan, 'watchData'> & { userId: number }

const { DRAFT, WAITING, RUNNING, REPORTED, CLOSED } = SPORTS_STATUS

function actionsOn(day: number, sets: number, isDone: boolean): SportsAction[] {
  return [['坐姿抬腿', 9, sets], ['弹力带划船', 9.5, 3]].map(([name, hour, count]) => ({
    name: String(name),
    time: clockText(timeOn(day, Number(hour))),
    endTime: clockText(timeOn(day, Number(hour) + 0.4)),
    realTime: isDone ? clockText(timeOn(day, Number(hour) + 0.1)) : null,
    realEndTime: isDone ? clockText(timeOn(day, Number(hour) + 0.5)) : null,
    groupList: Array.from({ length: Number(count) }, () => ({ dataValue1: '12次', dataValue2: '2公斤', realDataValue1: isDone ? '10次' : '', realDataValue2: isDone ? '2公斤' : '' })),
  }))
}

const RESULT = { sportsWay: '适中', sportsStrength: 60, sportsAerobic: '快走', duration: '50分钟', distance: '3.2公里', speedResistance: '3.8公里/小时', calorie: '210', evaluationResult: '动作到位，呼吸平稳。下次可以把弹力带换成中等阻力。' }

function lesson(userId: number, lessonNumber: number, status: number, inDays: number, sets = 3): Omit<StoredLesson, 'id'> {
  const day = dayOf(Date.now()) + inDays
  const isDone = status === REPORTED || status === CLOSED
  return {
    userId,
    planName: '力量与平衡训练',
    status,
    orgName: '杭州颐和健康管理中心',
    createTime: timeText(timeOn(day - 2, 10)),
    lessonStartTime: clockText(timeOn(day, 9)),
    lessonNumber,
    beforeStamina: '良好',
    beforeSleep: '睡了7小时',
    beforeDiet: '早餐后一小时',
    beforeWarmUp: '原地踏步5分钟',
    beforeMusclePain: '右膝轻微酸胀',
    beforeStretchArea: '小腿、肩背',
    beforeTargetMuscle: '大腿、上背',
    actionList: actionsOn(day, sets, isDone),
    ...status === CLOSED && { ...RESULT, finishTime: timeText(timeOn(day, 10)) },
  }
}

/** The newest first. */
const lessons = table<StoredLesson>(() => [
  lesson(FATHER, 14, DRAFT, 4),
  lesson(FATHER, 13, WAITING, 1),
  lesson(FATHER, 12, RUNNING, 0, 11),
  lesson(FATHER, 11, REPORTED, -2),
  ...Array.from({ length: 10 }, (_, index) => lesson(FATHER, 10 - index, CLOSED, -5 - index * 3)),
  lesson(MOTHER, 1, WAITING, 1),
].map((entry, index) => ({ id: index + 1, ...entry })))

/** Of a lesson that is still to come, the newest readings are shown. */
function readingsBefore(person: Person, { lessonStartTime }: Pick<SportsPlan, 'lessonStartTime'>): SportsPlan['watchData'] {
  const start = Date.parse(`${lessonStartTime.replace(' ', 'T')}+08:00`)

  function reading<M extends Metric>(metric: M, gradeOf: (value: Reading<M>['value']) => string): SportsReading {
    const newest = newestReading(person, metric, start)
    if (!newest)
      return { message: '无', dataValue: 0, time: null }
    const { value, time } = newest
    return { message: gradeOf(value), dataValue: typeof value === 'number' ? value : typeof value === 'object' && 'systolic' in value ? `${value.systolic}/${value.diastolic}` : 0, time: seconds(time) }
  }

  return {
    hrData: reading('heartRate', value => bands.getHeartRateStatusText(bands.getHeartRateStatus(value))),
    soData: reading('bloodOxygen', value => bands.getBloodOxygenStatusText(bands.getBloodOxygenStatus(value))),
    respData: reading('respiration', value => bands.getRespirationStatusText(bands.getRespirationStatus(value))),
    tempData: reading('temperature', value => bands.getTemperatureStatusText(bands.getTemperatureStatus(value))),
    dbpData: reading('bloodPressure', ({ systolic, diastolic }) => bands.getBloodPressureStatusText(bands.getBloodPressureStatus(systolic, diastolic))),
    sugarData: reading('glucose', value => glucoseGrade(person, value).statusName),
  }
}

function lessonShown(user: Person, id: unknown) {
  const found = lessons.find(entry => entry.id === Number(id)) ?? refuse('该运动方案不存在')
  personShown(user, found.userId)
  return found
}

const rowOf = ({ id, planName, lessonNumber, status, beforeStamina, beforeSleep, sportsWay, sportsStrength, lessonStartTime: startTime }: StoredLesson): ExercisePlanItem => ({ id, planName, lessonNumber, status, beforeStamina, beforeSleep, sportsWay, sportsStrength, startTime })

export const exercisePlans: Routes = {
  'POST butler/sports/list': ({ user, params: { userId, pageNum = 1, pageSize = 10 } }) => {
    const person = personShown(user, userId)
    return lessons.filter(entry => entry.userId === person.id).slice((pageNum - 1) * pageSize, pageNum * pageSize).map(rowOf)
  },

  'GET butler/sports/findSportsPlanDetail': ({ user, params }): SportsPlan => {
    const { userId, ...plan } = lessonShown(user, params.id)
    return { ...plan, watchData: readingsBefore(people.find(({ id }) => id === userId)!, plan) }
  },

  'POST butler/sports/udpateSportsStatus': ({ user, params }) => {
    const plan = lessonShown(user, params.id)
    if (plan.status !== WAITING || Number(params.status) !== RUNNING)
      refuse('该运动方案不能开始')
    plan.status = RUNNING
  },

  // Only the actual times and values are the user's to write.
  'POST butler/sports/updateSportsPlan': ({ user, params }) => {
    const plan = lessonShown(user, params.id)
    if (plan.status !== RUNNING)
      refuse('该运动方案不在进行中')
    const actions: SportsAction[] = Array.isArray(params.actionList) ? params.actionList : []
    plan.actionList!.forEach((action, place) => {
      const { realTime, realEndTime, groupList } = actions[place] ?? {}
      Object.assign(action, { realTime, realEndTime })
      action.groupList!.forEach((group, set) => Object.assign(group, { realDataValue1: groupList?.[set]?.realDataValue1 ?? '', realDataValue2: groupList?.[set]?.realDataValue2 ?? '' }))
    })
    plan.status = REPORTED
  },
}
