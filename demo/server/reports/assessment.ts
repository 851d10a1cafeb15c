// The first answer of a report: how the period went as a whole, organ by organ, and what to do about it.
import type { Person } from '../data/people'
import type { GradedMetric, Health } from './dayHealth'
import type { ReportPeriod } from './reportDays'
import type { AssessmentTag, HealthAssessmentReport, HealthyTrend, OrganFunctionAnalysis, TrendPoint } from '@/domain/reports/healthAssessment'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import { HealthStatusCode, STATUS_TREND_COLORS } from '@/domain/reports/healthStatus'
import { profileOf } from '../data/people'
import { nightsOf, scoreOfNight } from '../data/readings'
import { assessmentPicture } from '../pictures/address'
import { bmiOf } from '../scale/bodyComposition'
import { scoreGradeOf } from '../sleep/daySummary'
import { reportMetricOf } from '../vitals/bandCounts'
import { mean } from '../vitals/monitorPeriods'
import { adviceFor, adviceWithoutFigures } from './advice'
import { dayHealthOf, healthOver, NOT_ON_RECORD } from './dayHealth'
import { blocksOf, reportDaysOf, spanOf } from './reportDays'
import { motionAnalysisOf } from './steps'

/**
 * Picked by position, with the first colour skipped, so reordering the shared list would change
 * the tags.
 */
const [, GREY, GREEN, AMBER, RED] = STATUS_TREND_COLORS

/**
 * Has a picture for five states. `NOT_ON_RECORD` is not among them and has to be replaced before
 * the lookup.
 */
const PICTURES = { [HealthStatusCode.Healthy]: 'healthy', [HealthStatusCode.SubHealthy]: 'strained', [HealthStatusCode.Ill]: 'ill', [HealthStatusCode.Modelling]: 'modelling', [HealthStatusCode.TooLittleData]: 'unknown' } as const

const EXPLANATION = [
  '综合评估根据手表和健康记录里的心率、血氧、呼吸率、体温、血压、血糖、尿酸和血脂得出。',
  '五颗星表示各项指标都平稳，每有一项经常异常就少一颗星。有三项以上经常异常，或者发热，评为“疾病”。',
  '结果仅供参考，不能代替医生的诊断。',
].join('')

/** What to look after when an organ is strained. By its code. */
const CARE_OF_ORGANS = [
  '心脏：避免情绪激动和突然用力，按时服用降压药。',
  '小肠：饮食清淡，细嚼慢咽，肚子注意保暖。',
  '膀胱：多喝水、不憋尿，少吃海鲜和动物内脏。',
  '肾：少盐，不乱吃止痛药，每半年查一次尿常规。',
  '心包：保持心情舒畅，晚饭后散步半小时。',
  '淋巴：发热期间多休息，注意有没有咽痛、咳嗽。',
  '胆囊：按时吃早餐，少吃肥肉和油炸食品。',
  '肝脏：晚上11点前入睡，不喝酒。',
  '肺：每天开窗通风，做几次深呼吸，远离二手烟。',
  '大肠：多吃蔬菜和粗粮，每天定时排便。',
  '胃：三餐定时，七分饱，少喝甜饮料。',
  '脾脏：少吃甜食和冷饮，饭后走一走。',
]

interface Block { date: string, health: Health }

const titleOf = (metric: GradedMetric) => reportMetricOf(metric).title
/**
 * Relies on the numbering of the codes: whatever lies above Healthy counts as strained.
 */
const isWorse = (status: number) => status > HealthStatusCode.Healthy

/** One block for each day, or each month of a year. */
const trendOf = (blocks: Block[], statusOf: (health: Health) => number): TrendPoint[] => blocks.map(({ date, health }) => ({ date, status: statusOf(health) }))

const daysWith = (days: Health[], code: HealthStatusCode) => days.filter(({ status }) => status === code).length

/**
 * The points follow the blocks, but the counts are of days, so a year draws months and still
 * counts days.
 */
function healthyTrendOf(days: Health[], blocks: Block[]): HealthyTrend {
  return {
    points: trendOf(blocks, ({ status }) => status),
    healthy: daysWith(days, HealthStatusCode.Healthy),
    subHealthy: daysWith(days, HealthStatusCode.SubHealthy),
    disease: daysWith(days, HealthStatusCode.Ill),
    dataInsufficient: daysWith(days, HealthStatusCode.TooLittleData),
    building: daysWith(days, HealthStatusCode.Modelling),
  }
}

function organAnalysisOf({ organs }: Health, blocks: Block[]): OrganFunctionAnalysis {
  // The code is attached before filtering, as the position would be lost afterwards. The worst
  // come first, and equal ones stay in the order of their codes, since the sort is stable.
  const strained = organs.map((status, organCode) => ({ status, organCode })).filter(({ status }) => isWorse(status)).sort((a, b) => b.status - a.status)
  // With nothing strained the focus falls on code 0, the heart, and the note is empty. Otherwise
  // the note covers three organs at most, starting with the one in focus.
  return {
    organs: organs.map((status, organCode) => ({ organCode, status, points: trendOf(blocks, health => health.organs[organCode]) })),
    focusOrganCode: strained[0]?.organCode ?? 0,
    focusNote: strained.slice(0, 3).map(({ organCode }) => `<p>${CARE_OF_ORGANS[organCode]}</p>`).join(''),
  }
}

function tagsOf({ organs, worries }: Health, sleepScore: number | undefined, { avgSteps, stepReference }: MotionAnalysis): AssessmentTag[] {
  const strained = organs.filter(isWorse)
  // One ill organ is enough to turn the tag red, however many are merely strained.
  const organColor = strained.includes(HealthStatusCode.Ill) ? RED : AMBER
  // The 0 only lets the grade be unpacked; without a score the tag says that there is no sleep
  // data and the grade goes unused.
  const { scoreName, scoreColor } = scoreGradeOf(sleepScore ?? 0)
  // Unknown steps become NaN, which fails the comparison, so they read as too little activity. The
  // indicator tag names the first worry and turns red from the third one on.
  return [
    { type: 'organ', ...strained.length ? { label: `${strained.length}个器官需关注`, color: organColor } : { label: '器官功能良好', color: GREEN } },
    { type: 'sleep', ...sleepScore === undefined ? { label: '暂无睡眠数据', color: GREY } : { label: `睡眠${scoreName}`, color: scoreColor } },
    { type: 'step', ...Number(avgSteps) >= Number(stepReference) ? { label: '步数达标', color: GREEN } : { label: '活动偏少', color: AMBER } },
    { type: 'indicator', ...worries.length ? { label: `${titleOf(worries[0])}需关注`, color: worries.length > 2 ? RED : AMBER } : { label: '指标平稳', color: GREEN } },
  ]
}

function summaryOf(days: Health[], { worries }: Health, sleepScore: number | undefined, { avgSteps }: MotionAnalysis) {
  // Only the three graded states are counted, so the numbers may add up to less than the period.
  // Five healthy days and two sub-healthy ones read '健康5天、亚健康2天', and states without a day are
  // left out.
  const counts = Object.entries({ 健康: HealthStatusCode.Healthy, 亚健康: HealthStatusCode.SubHealthy, 疾病: HealthStatusCode.Ill })
    .map(([name, code]) => ({ name, count: daysWith(days, code) }))
    .filter(({ count }) => count)
  // For a single day the count of days and the words for an average make no sense and are dropped.
  const isOneDay = days.length === 1
  return [
    isOneDay ? '' : `这段时间里${counts.map(({ name, count }) => `${name}${count}天`).join('、')}。`,
    worries.length ? `${worries.map(titleOf).join('、')}经常不在正常范围，请留意。` : '各项指标总体平稳，请继续保持。',
    sleepScore === undefined ? '' : `睡眠${isOneDay ? '' : '平均'}${sleepScore}分，`,
    avgSteps ? `${isOneDay ? '' : '日均'}步数${avgSteps}步。` : '',
  ].join('')
}

const WITHOUT_GRADE = {
  [HealthStatusCode.Modelling]: '刚开始佩戴手表，正在建立您的健康模型，大约需要7天。',
  [HealthStatusCode.TooLittleData]: '采集数据不足，暂时无法评估。请坚持佩戴手表，晚上睡觉也不要摘下。',
}

/**
 * Figures come from `person`, while `visitor` is passed on for the goods, whose offers depend on
 * who is reading.
 */
export function healthAssessmentOf(person: Person, visitor: Person, period: ReportPeriod): HealthAssessmentReport {
  const days = dayHealthOf(person, reportDaysOf(period))
  // The health of a block is worked out afresh from its days, and that of the whole period from
  // all days, not from the blocks.
  const blocks = blocksOf(days, period).map(({ date, rows }) => ({ date, health: healthOver(rows) }))
  const health = healthOver(days)
  const { name, avatarUrl, sex, age, height, weight } = profileOf(person)
  // A missing or zero height or weight gives no BMI, which avoids a division by nothing.
  const profile = { name, avatarUrl, sex, age, height, weight, bmi: height && weight ? bmiOf(weight, height) : null }
  const organFunctionAnalysis = organAnalysisOf(health, blocks)
  // Days not on record are reported as too little data, so that the picture and the text below
  // always find an entry.
  const status = (health.status === NOT_ON_RECORD ? HealthStatusCode.TooLittleData : health.status) as keyof typeof PICTURES
  // Spreading `false` adds nothing, so the report of a single day has no trend.
  const assessment = {
    status,
    healthScore: health.stars,
    explainText: EXPLANATION,
    avatarUrl: assessmentPicture(PICTURES[status]),
    ...days.length > 1 && { healthyTrend: healthyTrendOf(days, blocks) },
  }
  // Leaves before sleep and steps are worked out: without a grade there are no tags, and the
  // advice is reduced to the season. The organs are still included.
  if (status === HealthStatusCode.Modelling || status === HealthStatusCode.TooLittleData)
    return { ...profile, assessment: { ...assessment, analysisSummary: WITHOUT_GRADE[status] }, organFunctionAnalysis, healthAdviceVO: adviceWithoutFigures() }

  const motion = motionAnalysisOf(person, days, period)
  const nights = nightsOf(person, ...spanOf(days))
  // No nights give undefined and not 0, so missing data isn't taken for bad sleep. Nights of 80
  // and 71 average 75.5 and count as 76, which is above the limit for sleep advice.
  const sleepScore = nights.length ? Math.round(mean(nights.map(scoreOfNight))) : undefined
  return {
    ...profile,
    assessment: { ...assessment, tags: tagsOf(health, sleepScore, motion), analysisSummary: summaryOf(days, health, sleepScore, motion) },
    organFunctionAnalysis,
    healthAdviceVO: adviceFor(visitor, health.worries, sleepScore, motion),
  }
}
