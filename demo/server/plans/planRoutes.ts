import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { StoredPlan } from './planTable'
import type { PlanNotice, PlanRow, WeightPlanDetail } from '@/domain/plans/planDetail'
import { bmiOf } from '@/domain/plans/body'
import { PLAN_NOTICE } from '@/domain/plans/planDetail'
import { PlanType } from '@/domain/plans/plans'
import { getWeekdayName } from '@/utils/DateUtils'
import { people, profileOf } from '../data/people'
import { prose } from '../data/prose'
import { newestReading } from '../data/readings'
import { clockText, dayOf, timeOn } from '../data/readings/calendar'
import { pageOf, refuse } from '../endpoint'
import { picture } from '../pictures/address'
import { packageOf } from '../services/signedServices'
import { packageFor } from '../services/signRoutes'
import { addPlan, planShown, planState, planTableOf, showPlan } from './planTable'
import { tasksOn } from './tasks'

const dateText = (day: number) => clockText(timeOn(day)).slice(0, 10)

const ICONS: Record<PlanType, string> = { [PlanType.Weight]: 'body-scale', [PlanType.Glucose]: 'drop-of-blood', [PlanType.Sleep]: 'crescent-moon', [PlanType.Diet]: 'green-salad' }

/** By their state: the running plans first, those that are over last. */
const LIST_ORDER = [1, 0, 2]

function rowOf(plan: StoredPlan): PlanRow {
  const { id, name, startDay, length, proType } = plan
  return {
    id,
    serviceName: name,
    validityDate: startDay === null ? `开启后${length}天` : `${dateText(startDay)} 至 ${dateText(startDay + length - 1)}`,
    imageUrl: picture('cover', ICONS[proType]),
    status: planState(plan),
  }
}

function detailOf(user: Person, plan: StoredPlan, dayIndex: number, origin: string): WeightPlanDetail {
  const { proType, startDay, length, packageId } = plan
  const owner = people.find(({ id }) => id === plan.personId)!
  const { name, phone, sex, age, avatarUrl, height, weight } = profileOf(owner)
  const bought = packageId ? packageOf(packageId) : undefined
  return {
    programmeInfo: {
      programmeName: plan.name,
      proType,
      bmi: bmiOf(height ?? 0, plan.initWeight ?? newestReading(owner, 'weight')?.value ?? weight ?? 0) || null,
      dimensions: tasksOn(owner, plan, dayIndex, origin),
      userName: name,
      phone,
      sex,
      age,
      avatarUrl,
    },
    initWeight: plan.initWeight,
    targetWeight: plan.targetWeight,
    targetCycle: length,
    days: length,
    dayList: Array.from({ length }, (_, index) => startDay === null
      ? { day: `第${index + 1}天`, week: '' }
      : { day: dateText(startDay + index), week: getWeekdayName(timeOn(startDay + index)) }),
    startTime: startDay === null ? '' : dateText(startDay),
    signServiceInfo: bought && packageFor(user, bought, origin),
  }
}

const notices: Record<number, PlanNotice> = {
  [PLAN_NOTICE.PLAN]: {
    content: prose(`
      # 开始之前
      - 计划按您填写的身高、体重和问卷制定。身体状况有变化时，请先告诉管家。
      - 正在服用降糖药、降压药或利尿剂的，请先征得医生同意。
      # 每天怎么做
      + 早晨空腹称重，记下体重。
      + 按当天的任务吃饭、运动和休息，做完一项打一次卡。
      + 晚上看看还有哪些没有完成。漏了一项也不要紧，第二天继续。
      > 一周减重不宜超过一公斤。出现头晕、心慌、出冷汗，请马上停下并进食。`),
  },
  [PLAN_NOTICE.CLEANSING]: {
    appShow: 1,
    content: prose(`
      # 为什么先清肠
      减脂开始前清理一次肠道，可以减轻腹胀，让头一周的体重变化更准确。
      # 怎样清肠
      + 前一天晚餐只喝粥和蔬菜汤。
      + 当天早晨空腹饮用清肠饮，半小时内再喝两杯温水。
      + 中午以后从软食开始恢复饮食。
      # 这些情况不要清肠
      - 肠胃手术后不满半年，或有肠梗阻病史。
      - 正在腹泻、发烧。
      - 肾功能不全，或医生要求限制饮水。
      > 拿不准时，请先咨询您的健康管家。`),
  },
}

export const planRoutes: Routes = {
  'GET customer/weight/weightPlanDetail': ({ user, params, origin }) => detailOf(user, planShown(user, params.planId), Number(params.dayIndex), origin),

  'POST customer/weight/list': ({ user, params }) => pageOf(planTableOf(user)
    .filter(plan => plan.isBought && plan.proType === Number(params.proType))
    .map(rowOf)
    .sort((one, other) => LIST_ORDER.indexOf(one.status) - LIST_ORDER.indexOf(other.status)), params),

  'POST customer/weight/createProgramme': ({ user, params }) => {
    const [targetWeight, length] = [Number(params.targetWeight), Number(params.targetCycle)]
    const bought = packageOf(params.serviceId) ?? refuse('套餐不存在')
    if (!(targetWeight >= 20 && targetWeight <= 300) || !(length >= 1 && length <= 999))
      refuse('请填写正确的目标体重和周期')
    const initWeight = user.weight ?? newestReading(user, 'weight')?.value
    const { id } = addPlan(user, { proType: PlanType.Weight, name: bought.name, length, startDay: null, initWeight, targetWeight, packageId: bought.id, isBought: false, isShown: false })
    return { id }
  },

  'POST customer/weight/openPlan': ({ user, params }) => {
    const plan = planShown(user, params.planId)
    const startDay = dayOf(Date.parse(`${params.startTime}T00:00+08:00`))
    if (!plan.isBought)
      refuse('请先购买该计划')
    if (plan.startDay !== null)
      refuse('该计划已经开启')
    if (!(startDay >= dayOf(Date.now())))
      refuse('请选择今天或以后的日期')
    plan.startDay = startDay
    // Another one keeps its place until it is over, or the user changes it.
    if (!planTableOf(user).some(other => other.isShown && other.proType === plan.proType && planState(other) !== 2))
      showPlan(plan)
  },

  'GET customer/weight/changePlan': ({ user, params }) => {
    const plan = planShown(user, params.planId)
    if (!plan.isBought || planState(plan) === 2)
      refuse('该计划不能使用')
    showPlan(plan)
  },

  'POST customer/operation/getCustomerInstructions': ({ params }) => notices[Number(params.dictId)] ?? refuse('说明不存在'),
}
