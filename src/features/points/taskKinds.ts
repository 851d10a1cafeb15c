import { IntegralTaskType as Task } from '@/domain/points/tasks'
import { RecordType } from '@/domain/vitals/metricCodes'
import { formatNow } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

/** How a type of task looks and where it is done. With neither `open` nor `notice`, a tap does nothing. */
export interface TaskKind {
  img?: string
  /** The button's text until the task is done. A category has no button. */
  action?: string
  needsWatch?: boolean
  open?: () => void
  /** Reading it is the task. */
  notice?: string
}

const picture = (name: string) => `${imgUrl}/WeChat/newImage/icon_${name}.png`
const userId = () => storage.get('userId')

function task(img: string, action: string, path?: string, query?: () => object): TaskKind {
  return { img: picture(img), action, open: path ? () => openPage(path, query?.()) : undefined }
}

function record(img: string, option: RecordType) {
  return task(img, '去记录', '/health/pages/addBloodManagerNew/addBloodManagerNew', () => ({ option, userId: userId(), formType: 1 }))
}

function clockIn(img: string, index: RecordType) {
  return task(img, '去记录', '/health/pages/healthClockIn/healthClockIn', () => ({ index, userId: userId(), sex: storage.get('sex') }))
}

function calibration(img: string, page: string) {
  return { ...task(img, '去校准', `/package-health/pages/${page}/index`, () => ({ formType: 1 })), needsWatch: true }
}

function report(img: string, page: string) {
  const query = () => ({ deviceType: readUserInfoBean()?.user?.deviceType ?? '', userId: userId(), fromType: 1 })
  return { ...task(img, '去分享', `/subpage/pages/${page}/${page}`, query), needsWatch: true }
}

const notice = (img: string, lines: string[]) => ({ ...task(img, '去阅读'), needsWatch: true, notice: lines.join('\n') })
const invitation = (img: string) => task(img, '去邀请', '/setting/pages/inviteFriends/inviteFriends')
const purchase = (img: string, page: string) => task(img, '去购买', `/setting/pages/${page}/${page}`)

const CATEGORY = {}
const HABIT = { action: '去打卡' }

const WEAR_72_HOURS = '1、建模期间，累计有效佩戴满72小时；'
const GLUCOSE_NOTICE = [
  '血糖建模出值重要提示:',
  WEAR_72_HOURS,
  '2、最少确保一天（0-24点）有完整佩戴数据；',
  '3、高血糖用户在建模完成之后须做个人血糖模型校准；',
  '4、APP所出血糖值为前一个小时血糖平均值。',
]

function overnightNotice(metric: string) {
  return [
    WEAR_72_HOURS,
    `2、建模完成后，每天18:00至第二天6:00期间，佩戴时长累计满6小时，APP出具${metric}值；`,
    `3、${metric}值每天7：00出值。本次值为前一天18:00到当天早上6:00${metric}平均值。`,
  ]
}

const KINDS: Record<Task, TaskKind> = {
  [Task.Registration]: task('register_task', '去完成'),
  [Task.Profile]: task('complete_info_task', '去完善', '/package-health-self/pages/improve-user-info/index'),
  [Task.RecordCategory]: CATEGORY,
  [Task.RecordBloodPressure]: record('health_dbp', RecordType.BloodPressure),
  [Task.RecordGlucose]: record('health_sugar', RecordType.Glucose),
  [Task.RecordWeight]: record('health_weight', RecordType.Weight),
  [Task.RecordBloodFat]: record('health_fat', RecordType.BloodFat),
  [Task.RecordUricAcid]: record('health_uricacid', RecordType.UricAcid),
  [Task.CalibrationCategory]: CATEGORY,
  [Task.CalibrateBloodPressure]: calibration('health_dbp', 'dbp-calib'),
  [Task.CalibrateGlucose]: calibration('health_sugar', 'sugar-calib'),
  [Task.CalibrateBloodFat]: calibration('health_fat', 'bloodfat-calib'),
  [Task.CalibrateUricAcid]: calibration('health_uricacid', 'uric-calib'),
  [Task.HealthClockIn]: { action: '已完成' },
  [Task.HabitGettingUp]: HABIT,
  [Task.HabitWater]: HABIT,
  [Task.HabitDiet]: HABIT,
  [Task.HabitWalking]: HABIT,
  [Task.HabitBreathing]: HABIT,
  [Task.HabitSleep]: HABIT,
  [Task.SignIn]: { action: '去签到' },
  [Task.NoticeCategory]: CATEGORY,
  [Task.BloodPressureNotice]: task('health_dbp', '去阅读'),
  [Task.GlucoseNotice]: notice('health_sugar', GLUCOSE_NOTICE),
  [Task.BloodFatNotice]: notice('health_fat', overnightNotice('血脂')),
  [Task.UricAcidNotice]: notice('health_uricacid', overnightNotice('尿酸')),
  [Task.ReportCategory]: CATEGORY,
  [Task.ShareDayReport]: report('daily_report', 'daliyReport'),
  [Task.ShareWeekReport]: report('week_report', 'weekReport'),
  [Task.ShareMonthReport]: report('month_report', 'monthReport'),
  [Task.ShareYearReport]: report('year_report', 'yearReport'),
  [Task.WearWatch]: task('wear_user_task', '未完成'),
  [Task.InviteToRegister]: invitation('register_task'),
  [Task.InviteToWear]: invitation('wear_user_task'),
  [Task.BuyTongueDiagnosis]: purchase('health_tongue', 'tongueDiagnosis'),
  [Task.BuyCancerScreening]: purchase('ai_cancer', 'AICancer'),
  [Task.BuyConsultationCard]: purchase('health_sanjia', 'onlineConsultationMain'),
  [Task.BuyHealthRights]: task('health_tongue', '去购买'),
  [Task.HealthPlan]: task('project_task', '去记录', '/setting/pages/editDiet/editDiet', () => ({ userId: userId() })),
  [Task.DietClockIn]: clockIn('health_drink', RecordType.Diet),
  [Task.WaterClockIn]: clockIn('health_drink', RecordType.Water),
  [Task.ExerciseClockIn]: clockIn('health_excrise', RecordType.Exercise),
  [Task.SleepClockIn]: clockIn('health_sleep', RecordType.Sleep),
  [Task.NutrientsClockIn]: task('health_sleep', '去记录', '/health/pages/addNutrientsClockin/addNutrientsClockinPage', () => ({ userId: userId(), dataType: RecordType.Nutrients, isIntegral: true })),
}

function userDefined(type: number | string): TaskKind {
  return {
    img: `${imgUrl}/icon_health_custom.png`,
    action: '去记录',
    open: () => openPage('/health/pages/addCustomeClockIn/index', { userId: userId(), type, date: formatNow('YYYY-MM-DD') }),
  }
}

export const taskKindOf = (type: number) => KINDS[type as Task] ?? userDefined(type)

const planClockIn = (index: number): TaskKind => ({ open: () => openPage('/health/pages/healthClockIn/healthClockIn', { index, userId: userId(), formType: 1 }) })

/** Kinds of records for which the entry page has no form, and what has no page at all. */
const WITHOUT_PAGE = [6, 7, 9, 23, 38, 39]
const USER_DEFINED_IN_PLANS = [14, 15, 16, 17, 27, 32]

/** The tasks of a plan's day, whose low codes are kinds of records. The other codes are those of the points. */
export function planTaskKindOf(code: number | string): TaskKind {
  if (typeof code !== 'number' || USER_DEFINED_IN_PLANS.includes(code))
    return userDefined(code)
  if (WITHOUT_PAGE.includes(code))
    return {}
  if (code <= RecordType.BloodFat)
    return record('', code)
  return code === RecordType.Diet || (code >= 18 && code <= 22) ? planClockIn(code) : taskKindOf(code)
}

export function btnDesc(type: number, isDone: boolean) {
  const { action } = taskKindOf(type)
  return action && isDone ? '已完成' : action
}
