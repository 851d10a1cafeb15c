/*
 * Serves the service plans as a paged list, a detail and a trend of what was measured while a plan
 * ran. The rows hold their dates as days from now, so calendar dates are worked out anew for each
 * answer, while the status is fixed in the row and does not follow from the dates. Detail and
 * trend first go through planShown, which finds the plan and passes its owner to personShown. The
 * trend then reads the records of that owner, who need not be the signed-in user.
 */
import type { Person } from '../data/people'
import type { Metric } from '../data/readings'
import type { Routes } from '../endpoint'
import type { ServicePlan, ServicePlanTrend, ServicePlanTrendPoint } from '@/domain/plans/servicePlan'
import { RecordType } from '@/domain/vitals/metricCodes'
import { paperPath } from '../archive/papers'
import { FATHER, MOTHER } from '../data/cast'
import { people } from '../data/people'
import { prose } from '../data/prose'
import { clockText, DAY, dayOf, seconds, timeOn } from '../data/readings/calendar'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { recordAnswer } from '../records/recordAnswer'
import { metricOfKind, recordsOf } from '../records/records'
import { boundsOf } from '../records/trendRoutes'
import { spanOfPeriod } from '../vitals/monitorPeriods'

interface StoredServicePlan {
  id: number
  userId: number
  name: string
  status: number
  types: string[]
  /** In days from now. */
  from: number
  /**
   * The last day of the plan, which trendOf still counts in full.
   */
  to: number
}

const [WAITING, RUNNING, DONE, CANCELLED] = [0, 1, 2, 7]

/** From the demo's start on they stay as they are: no one in the demo carries them out. */
const plans: StoredServicePlan[] = [
  { userId: FATHER, name: '三高联合管理计划', status: RUNNING, types: ['血压', '血脂', '饮食'], from: -38, to: 52 },
  { userId: FATHER, name: '冬季血压随访计划', status: WAITING, types: ['血压'], from: 20, to: 110 },
  { userId: FATHER, name: '尿酸控制计划', status: DONE, types: ['尿酸', '饮食'], from: -64, to: -4 },
  { userId: FATHER, name: '体重管理服务计划', status: CANCELLED, types: ['体重'], from: -60, to: 30 },
  ...['第九', '第八', '第七', '第六', '第五', '第四', '第三', '第二', '第一'].map((turn, index) => ({ userId: FATHER, name: `${turn}次季度随访`, status: DONE, types: ['随访'], from: -90 * (index + 2), to: -90 * (index + 1) })),
  { userId: MOTHER, name: '血糖管理计划', status: RUNNING, types: ['血糖', '饮食'], from: -20, to: 70 },
].map((plan, index) => ({ id: index + 1, ...plan }))

/**
 * Turns an offset into the date part of a time text; -38 gives the date 38 days before today.
 */
const dateIn = (days: number) => clockText(timeOn(dayOf(Date.now()) + days)).slice(0, 10)

function rowOf({ id, name, status, types, from, to }: StoredServicePlan): ServicePlan {
  // Waiting and cancelled plans get an empty execTime, and only a finished one gets a finishTime.
  // startTime and endTime are the planned dates and are filled for each status.
  const hasBegun = status === RUNNING || status === DONE
  return {
    id,
    name,
    status,
    typeList: types.map(name => ({ name })),
    execTime: hasBegun ? dateIn(from) : '',
    finishTime: status === DONE ? dateIn(to) : '',
    startTime: dateIn(from),
    endTime: dateIn(to),
  }
}

/**
 * Only the row's own fields depend on the plan; projects, files and remark are the same for each
 * one.
 */
function detailOf(plan: StoredServicePlan, origin: string): ServicePlan {
  const { startTime, endTime } = rowOf(plan)
  return {
    ...rowOf(plan),
    startTimeString: startTime,
    endTimeString: endTime,
    projectList: [
      { title: '每日血压测量', cycleType: 1, cycleNum: 1, num: 2, content: '起床后和睡前各量一次。坐稳休息五分钟再量，把结果记下来。' },
      { title: '电话随访', cycleType: 2, cycleNum: 1, num: 1, content: '管家了解您的感受和用药情况。' },
      { title: '门诊复查', cycleType: 3, cycleNum: 3, num: 1, content: '复查血脂、尿酸和肝功能。去之前空腹十小时。' },
    ],
    filesList: [{ fileName: '体检总结与管理方案.pdf', fileSize: '1.2KB', fileUrl: origin + paperPath('summary', 'pdf') }, { fileName: '', fileSize: null, fileUrl: '' }],
    remark: prose(`
      # 管家的话
      - 您的血压晚上偏高，请把晚饭后的散步坚持下去。
      - 少吃咸菜和腊肉，菜里最后放盐。
      > 血压连续三天高于160/100，请马上联系我。`),
  }
}

function planShown(user: Person, id: unknown) {
  const plan = plans.find(plan => plan.id === Number(id)) ?? refuse('该服务计划不存在')
  // Called for its check alone: the plan is found by id among those of all people, so its owner
  // has to go through personShown before the plan is handed out.
  personShown(user, plan.userId)
  return plan
}

function pointsOf(person: Person, dataType: number, [from, to]: [number, number]): ServicePlanTrendPoint[] {
  // A data type without a metric, including NaN from a missing parameter, is refused here before
  // records are read.
  const metric: Metric = metricOfKind[dataType as keyof typeof metricOfKind] ?? refuse('不支持的数据类型')
  return recordsOf(person, metric, from, to).map((record): ServicePlanTrendPoint => {
    const time = seconds(record.time)
    // Plain numbers must be handled first, because the `in` test below throws on a number. The bmi
    // stays undefined where recordAnswer gives no bmiInfo.
    if (typeof record.value === 'number')
      return { time, dataValue: record.value, bmi: recordAnswer(person, record).bmiInfo?.bmi }
    // A value with systolic is a blood pressure; what is left after this is read as blood fats.
    if ('systolic' in record.value)
      return { time, high: record.value.systolic, low: record.value.diastolic }
    const { tc, tg, hdl, ldl } = recordAnswer(person, record)
    return { time, avgTc: tc, avgTg: tg, avgHdl: hdl, avgLdl: ldl } as ServicePlanTrendPoint
  })
}

/** What was measured in the period that is asked for, as far as the plan reaches. */
function trendOf(plan: StoredServicePlan, params: Record<string, any>): ServicePlanTrend {
  const owner = people.find(({ id }) => id === plan.userId)!
  const [from, to] = spanOfPeriod({ type: Number(params.type), date: params.date, endDate: params.endDate })
  const today = dayOf(Date.now())
  // Takes the later start and the earlier end of period and plan. For a plan from -20 to 70 and a
  // period that began 30 days ago, records count from 20 days ago. Adding DAY - 1 takes in the
  // whole last day of the plan.
  const model = pointsOf(owner, Number(params.dataType), [Math.max(from, timeOn(today + plan.from)), Math.min(to, timeOn(today + plan.to) + DAY - 1)])
  const bounds = (name: string, field: keyof ServicePlanTrendPoint) => boundsOf(name, model.map(point => point[field]))
  // Blood pressure has its own pair of bounds. All other types share one branch, so a field that
  // the points do not have reaches boundsOf as a list of undefined values.
  const value = Number(params.dataType) === RecordType.BloodPressure
    ? { ...bounds('High', 'high'), ...bounds('Low', 'low') }
    : { ...bounds('', 'dataValue'), ...bounds('Bmi', 'bmi'), ...bounds('Tc', 'avgTc'), ...bounds('Tg', 'avgTg'), ...bounds('Hdl', 'avgHdl'), ...bounds('Ldl', 'avgLdl') }
  return { model, value }
}

export const servicePlans: Routes = {
  'POST customer/programme/professional/professionalList': ({ user, params }) => {
    const person = personShown(user, params.userId)
    // A status of null or none lets each plan through; otherwise it must strictly equal the row's
    // number. An empty or blank name also matches each plan. Both filters run before pageOf, so
    // that the pages hold matching plans only.
    return pageOf(plans
      .filter(plan => plan.userId === person.id && [null, undefined, plan.status].includes(params.status))
      .filter(({ name }) => name.includes(String(params.name ?? '').trim()))
      .map(rowOf), params)
  },
  'GET customer/programme/professional/professionalDetail': ({ user, params, origin }) => detailOf(planShown(user, params.id), origin),
  'POST customer/programme/professional/executeDataTrend': ({ user, params }) => trendOf(planShown(user, params.id), params),
}
