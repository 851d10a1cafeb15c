// What medicine says in the older reports. The advice is that of the new ones.
import type { Person } from '../data/people'
import type { GradedMetric, Health } from './dayHealth'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import type { AnalysisList, AnalysisText } from '@/domain/reports/olderReport'
import type { PhysiologicalMetricsReport } from '@/domain/reports/physiologicalMetrics'
import { organPeriods } from '@/domain/reports/organs'
import { prose } from '../data/prose'
import { reportMetricOf } from '../vitals/bandCounts'
import { adviceFor } from './advice'

type Analysis = Record<AnalysisList, AnalysisText[]>

/**
 * Only the first worry chooses a pattern, so the order of the worries decides which text is read.
 */
const CONSTITUTIONS: Record<GradedMetric, [pattern: string, explanation: string]> = {
  heartRate: ['心神不宁', '心气不足时容易心慌、多梦。宜早睡、少操心，多听舒缓的音乐。'],
  bloodOxygen: ['肺气不足', '说话容易累，一动就气短。宜练深呼吸，多吃润肺的梨和银耳。'],
  respiration: ['肺失宣降', '呼吸偏快，常和着凉、情绪紧张有关。宜保暖，练腹式呼吸。'],
  temperature: ['外感发热', '受了风寒或风热。宜清淡饮食、多休息，不要盖太厚的被子发汗。'],
  bloodPressure: ['肝阳偏亢', '容易头胀、急躁、脸红。宜心平气和，少吃咸和辛辣的食物。'],
  glucose: ['脾虚湿盛', '饭后犯困、身体沉重。宜七分饱，少吃甜食和冷饮，饭后散步。'],
  uricAcid: ['湿热内蕴', '口苦、关节不舒服。宜多喝水，少吃肥肉、海鲜，不喝酒。'],
  bloodFat: ['痰湿体质', '体型偏胖、痰多。宜清淡饮食，每天活动到微微出汗。'],
}
const BALANCED = ['平和体质', '阴阳调和，精力充沛。请继续保持规律的作息和饮食。']

/**
 * The name serves as `dictName` too, and the single entry is wrapped because the report expects
 * lists.
 */
const entry = (name: string, content = ''): AnalysisText[] => [{ name, dictName: name, content }]

const UNKNOWN = entry('采集数据不足，暂无分析', prose('请坚持佩戴手表，晚上睡觉也不要摘下，第二天就能看到分析和建议。'))

/**
 * All eight lists are the same array, so changing one in place would change the others.
 */
export const analysisWithoutFigures: Analysis = { TcmAnalysis: UNKNOWN, tcm: UNKNOWN, WmAnalysis: UNKNOWN, wm: UNKNOWN, diet: UNKNOWN, exercise: UNKNOWN, sleep: UNKNOWN, nutrition: UNKNOWN }

/**
 * Draws on `adviceFor`, so old and new reports give the same counsel. The non-null assertions hold
 * because that function fills in all the sections read here, which the advice without figures does
 * not.
 */
export function analysisTextsOf(visitor: Person, { worries, organs }: Health, metrics: PhysiologicalMetricsReport, sleepScore: number | undefined, motion: MotionAnalysis): Analysis {
  const advice = adviceFor(visitor, worries, sleepScore, motion)
  const { recommendedFood, avoidedFoods } = advice.dietaryAdvice!.dietaryGuidance!
  const [pattern, explanation] = worries.length ? CONSTITUTIONS[worries[0]] : BALANCED
  // An organ's place in `organPeriods` is taken as its code, so both lists must keep the same
  // order.
  const strained = organPeriods.filter((_, code) => organs[code] > 1).map(({ label }) => label)
  // Turns worries into report metrics, which supply the title and the group whose summary is read;
  // `metrics` must hold that group for each worry.
  const kinds = worries.map(reportMetricOf)
  // Without worries the joined summaries are an empty text, which is falsy, so the reassuring
  // sentence takes their place.
  return {
    TcmAnalysis: entry(pattern, prose(`${explanation}${strained.length ? `\n> 这段时间需要留意：${strained.join('、')}。` : ''}`)),
    tcm: entry('穴位保健', prose(`每天选两个穴位按一按，每次两三分钟：${advice.acupointList!.map(({ name }) => name).join('、')}。`)),
    WmAnalysis: entry(kinds.length ? `${kinds.map(({ title }) => title).join('、')}需关注` : '各项指标平稳', kinds.map(({ group }) => metrics[group]!.summary).join('') || prose('心率、血压、血糖等指标大多在正常范围内，请继续保持。')),
    wm: entry(kinds.length ? '定期复查，按时服药' : '每年体检一次', prose('把最近的记录带给医生看，不要自己加药、减药或停药。')),
    diet: entry('少盐少油，七分饱', prose(`- 宜吃：${recommendedFood}。\n- 忌吃：${avoidedFoods}。`)),
    exercise: entry('每周活动五天', advice.sportAdvice!.sportAdviceText!),
    sleep: entry('规律作息', advice.sleepAdvice!.sleepAdviceText!),
    nutrition: entry('吃得均衡', advice.nutritionalAdvice!.nutritionalAdviceText!),
  }
}
