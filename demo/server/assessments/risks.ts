/*
 * Defines the risk questionnaire, stores the answers and grades them for four diseases. DRAFTS is
 * the single source: the questions sent to the app are made from it, and scoring goes back to it
 * by questionId. Tests hold raw answers only, so a change to the drafts also changes the results
 * of tests already stored. weightOf rates one answer, scoreOf averages the weights for a disease,
 * and riskSummary and riskAnalysis shape the result for the list and the detail.
 */
import type { Person } from '../data/people'
import type { RiskAnswerItem, RiskOption, RiskQuestion, RiskReportAnalysis, RiskReportSummary } from '@/domain/assessments/risks'
import dayjs from 'dayjs'
import { RiskDisease, RiskQuestionType } from '@/domain/assessments/risks'
import { FATHER, MOTHER } from '../data/cast'
import { timeText } from '../records/recordAnswer'
import { table } from '../state'

const TEMPLATE = 31
const LETTERS = 'ABCDE'

type Disease = keyof typeof RiskDisease
const ALL: Disease[] = ['hypertension', 'heart', 'stroke', 'diabetes']

interface Draft {
  /** 0 is asked at the clinic only: the app has no step for it. */
  step: 0 | 1 | 2 | 3
  /**
   * Without options the question becomes one of type heightAndWeight, answered as "height,weight".
   */
  question: string
  /** From the harmless to the risky one; none asks for height and weight. */
  options?: string
  /** The diseases that it speaks for. */
  raises: Disease[]
  /**
   * Shown with an answer that weighs more than 0.
   */
  advice: string
}

/**
 * A question's id is its position here plus 1. Inserting or moving a draft shifts the ids and
 * makes stored answers point to other questions, so new ones belong at the end.
 */
const DRAFTS: Draft[] = [
  { step: 1, question: '您的年龄段是？', options: '40岁以下，40～54岁，55～64岁，65岁及以上', raises: ALL, advice: '年龄改变不了，习惯可以。年纪越大，越要定期体检。' },
  { step: 1, question: '您的身高和体重是？', raises: ALL, advice: 'BMI 保持在 18.5 到 24 之间最好。' },
  { step: 1, question: '父母或兄弟姐妹有高血压、糖尿病或心脏病吗？', options: '没有，一人有，两人及以上有', raises: ALL, advice: '有家族史的人，最好每半年查一次血压和血糖。' },
  { step: 1, question: '最近一次量血压，高压是多少？', options: '120以下，120～139，140及以上', raises: ['hypertension', 'stroke', 'heart'], advice: '在家每天定时量血压，连续几天偏高就去看医生。' },
  { step: 2, question: '您吸烟吗？', options: '从不，已经戒了，每天都吸', raises: ['heart', 'stroke', 'hypertension'], advice: '戒烟一年，得心脏病的风险就会明显下降。' },
  { step: 2, question: '您多久喝一次酒？', options: '几乎不喝，每周一两次，几乎每天', raises: ['hypertension', 'stroke'], advice: '能不喝就不喝，千万别用药后喝酒。' },
  { step: 2, question: '您每周运动几次？', options: '五次以上，两到四次，很少运动', raises: ALL, advice: '从每天快走十分钟开始，慢慢加到三十分钟。' },
  { step: 2, question: '您的口味是？', options: '清淡，适中，偏咸偏油，很咸很油', raises: ['hypertension', 'heart'], advice: '用限盐勺，一天的盐不超过 5 克。' },
  { step: 2, question: '您常吃甜食、喝甜饮料吗？', options: '很少，有时，经常', raises: ['diabetes'], advice: '口渴时喝白水，两餐之间吃一点水果。' },
  { step: 3, question: '最近一个月，您觉得压力大吗？', options: '不大，有时大，一直很大', raises: ['hypertension', 'heart'], advice: '和家人朋友说说话，每天留一点时间给自己。' },
  { step: 3, question: '您睡得好吗？', options: '很好，一般，经常睡不好', raises: ['heart', 'stroke', 'diabetes'], advice: '固定时间上床，睡前一小时放下手机。' },
  { step: 0, question: '腰围（由医护人员测量）', options: '正常，偏大', raises: ['diabetes'], advice: '' },
]

/**
 * Labels are split at the full-width comma, so none may contain one, and LETTERS allows at most
 * five.
 */
const optionsOf = ({ options }: Draft): RiskOption[] => options?.split('，').map((label, index) => ({ value: LETTERS[index], label })) ?? []

/**
 * The options travel as JSON text, which the reader has to parse; the height and weight question
 * sends an empty list.
 */
export const riskQuestions: RiskQuestion[] = DRAFTS.map((draft, index) => ({
  questionId: index + 1,
  templateId: TEMPLATE,
  typeId: draft.options ? RiskQuestionType.choice : RiskQuestionType.heightAndWeight,
  question: draft.question,
  descAnswer: JSON.stringify(optionsOf(draft)),
  titleSort: draft.step,
}))

interface RiskTest {
  userId: number
  /**
   * Also serves as the key by which the report route finds a test.
   */
  createTime: string
  answers: RiskAnswerItem[]
}

/**
 * Blanks separate the answers, so the height and weight pair must be written without one. Eleven
 * entries answer questions 1 to 11; the clinic question stays unanswered.
 */
const answersOf = (options: string): RiskAnswerItem[] => options.split(' ').map((optiont, index) => ({ templateId: TEMPLATE, questionId: index + 1, optiont }))

const tests = table((): RiskTest[] => ([
  [FATHER, 380, 'D 171,79 C C B B C C C B B'],
  [FATHER, 200, 'D 171,76.5 C C B B B C B B B'],
  [FATHER, 35, 'D 171,74.5 C B B A B B B A B'],
  [MOTHER, 60, 'D 158,58 A A A A A B A B B'],
] as const).map(([userId, daysAgo, options]) => ({ userId, createTime: timeText(dayjs().subtract(daysAgo, 'day').hour(15).startOf('hour').valueOf()), answers: answersOf(options) })))

/** Newest first. */
export const riskTestsOf = (person: Person) => tests.filter(({ userId }) => userId === person.id).sort((a, b) => b.createTime.localeCompare(a.createTime))

/**
 * Expects answers to known questions only; the route filters them beforehand.
 */
export function addRiskTest(person: Person, answers: RiskAnswerItem[]) {
  tests.push({ userId: person.id, createTime: timeText(Date.now()), answers })
}

/** From 0, harmless, to 1. */
function weightOf(draft: Draft, optiont: string) {
  // The letter's position sets the weight: C is 2 / 2 = 1 among three options, but 2 / 3 among
  // four. An unknown letter counts as harmless. A question needs at least two options, or the
  // division is by zero.
  const options = optionsOf(draft)
  if (options.length)
    return Math.max(0, options.findIndex(({ value }) => value === optiont)) / (options.length - 1)
  // Height is in centimetres and weight in kilograms.
  const [height, weight] = optiont.split(',').map(Number)
  // A BMI up to 22 weighs 0 and one from 32 weighs 1, in a straight line between. "171,79" is a
  // BMI of about 27.0 and weighs 0.5. Text that is not a number ends as NaN, which the last step
  // turns into 0.
  return Math.min(1, Math.max(0, (weight / (height / 100) ** 2 - 22) / 10)) || 0
}

/**
 * Averages over the answered questions that speak for the disease, so an unanswered one neither
 * raises nor lowers the score.
 */
function scoreOf({ answers }: RiskTest, disease: Disease) {
  const weights = answers.flatMap(({ questionId, optiont }) => {
    const draft = DRAFTS[questionId - 1]
    return draft?.raises.includes(disease) ? [weightOf(draft, optiont)] : []
  })
  // The mother's stored test has six answers for diabetes, weighing 1, 0.12, 0, 0, 0 and 0.5: 1.62
  // / 6 gives 27.1. With no matching answer the divisor becomes 1 and the score 0.
  return Number((weights.reduce((sum, weight) => sum + weight, 0) / (weights.length || 1) * 100).toFixed(1))
}

/**
 * A limit belongs to the higher level: 30 is already medium, 50 high and 75 very high.
 */
function riskLevel(score: number) {
  if (score <= 0)
    return '零风险'
  return score < 30 ? '低风险' : score < 50 ? '中风险' : score < 75 ? '高风险' : '很高风险'
}

export function riskSummary(test: RiskTest): RiskReportSummary {
  // The names on the left follow the order of the diseases on the right, so both must change
  // together: c stands for heart and a for stroke.
  const [hscore, dscore, cscore, ascore] = (['hypertension', 'diabetes', 'heart', 'stroke'] as const).map(disease => scoreOf(test, disease))
  return { createTime: test.createTime, hscore, dscore, cscore, ascore, hrisk: riskLevel(hscore), drisk: riskLevel(dscore), crisk: riskLevel(cscore), arisk: riskLevel(ascore) }
}

const ANALYSES: Record<Disease, RiskReportAnalysis['analysis']> = {
  hypertension: {
    riskFactors: '吃得太咸。<br>超重，很少活动。<br>长期紧张、睡不好。<br>家人有高血压。',
    findDisease: '多数人没有感觉，只有量血压才能发现。<br>三十五岁以后，每年至少量一次。<br>常头晕、头胀的人，要连续几天在家量。',
    precaution: '每天的盐不超过 5 克。<br>每周快走五次，每次三十分钟。<br>控制体重，戒烟少酒。',
  },
  diabetes: {
    riskFactors: '超重，特别是肚子大。<br>爱吃甜食，爱喝甜饮料。<br>很少运动。<br>家人有糖尿病。',
    findDisease: '口渴、尿多、变瘦，要查血糖。<br>四十岁以后，每年查一次空腹血糖。',
    precaution: '主食里加些粗粮。<br>饭后走一走。<br>不喝含糖饮料。',
  },
  heart: {
    riskFactors: '吸烟。<br>血压、血脂或血糖偏高。<br>超重，很少运动。',
    findDisease: '活动时胸口发闷，休息后缓解，要尽快看医生。<br>胸痛超过十五分钟，马上拨打 120。',
    precaution: '戒烟。<br>少吃肥肉和油炸食品。<br>按医嘱吃药，定期查血脂。',
  },
  stroke: {
    riskFactors: '血压偏高又不吃药。<br>吸烟、喝酒。<br>心律不齐。',
    findDisease: '突然口角歪斜、一侧手脚无力、说话不清，马上拨打 120。<br>五十岁以后，可以查一次颈动脉超声。',
    precaution: '把血压控制在目标内。<br>戒烟少酒。<br>天冷注意保暖，起床慢一点。',
  },
}

/**
 * Returns undefined for a type that matches no disease, which the route turns into a refusal.
 */
export function riskAnalysis({ answers }: RiskTest, type: number): RiskReportAnalysis | undefined {
  const disease = ALL.find(disease => RiskDisease[disease] === type)
  return disease && {
    analysis: ANALYSES[disease],
    item: answers.flatMap(({ questionId, optiont }) => {
      const draft = DRAFTS[questionId - 1]
      // Unlike scoreOf, this fails on an unknown questionId, so stored answers must refer to
      // existing questions.
      const { question, typeId, descAnswer } = riskQuestions[questionId - 1]
      return draft.raises.includes(disease) ? [{ question, type_id: typeId, optiont, desc_answer: descAnswer, analysis: weightOf(draft, optiont) > 0 ? draft.advice : null }] : []
    }),
  }
}
