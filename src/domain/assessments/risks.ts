import { heightProblem, weightProblem } from '@/domain/account/body'
import { holdsNumber } from '@/utils/cleanNumber'
import { orDashes } from '@/utils/numbers'

/** 2 single choice, 4 height and weight. No other kind has a control. */
export const RiskQuestionType = { choice: 2, heightAndWeight: 4 } as const

export interface RiskQuestion {
  questionId: number
  templateId: number
  /** A `RiskQuestionType`. */
  typeId: number
  question: string
  /** A list of `RiskOption` as JSON. */
  descAnswer: string
  /** The step it belongs to: 1, 2 or 3. */
  titleSort: number
}

export interface RiskOption {
  value: string
  label?: string | null
}

export interface RiskAnswerItem {
  templateId: number
  questionId: number
  /** The chosen option's `value`, or height and weight joined by a comma. */
  optiont: string
}

/** One past assessment: a score and the name of its level for hypertension (h), diabetes (d), the heart (c) and stroke (a). */
export type RiskReportSummary = { createTime: string } & Record<`${'h' | 'd' | 'c' | 'a'}score`, number> & Record<`${'h' | 'd' | 'c' | 'a'}risk`, string>

/** What the report on one disease is asked for by. */
export const RiskDisease = { hypertension: 1, heart: 2, stroke: 3, diabetes: 4 } as const

export interface RiskReportAnalysis {
  /** HTML in which `<br>` ends a paragraph. */
  analysis: Record<'findDisease' | 'riskFactors' | 'precaution', string>
  item: {
    question: string
    /** A `RiskQuestionType`. */
    type_id: number
    optiont: string
    /** A list of `RiskOption` as JSON. */
    desc_answer: string
    analysis: string | null
  }[]
}

/** Height and weight as they were typed. */
export function bodyOf(optiont: string) {
  const [height = '', weight = ''] = optiont.split(',')
  return { height, weight }
}

/** As a question shows them: "A.从不". */
export const riskOptions = (json: string) => (JSON.parse(json || '[]') as RiskOption[]).map(({ value, label }) => ({ value, text: `${value}.${orDashes(label)}` }))

const STEPS = [1, 2, 3]

/** Leaves out what the form has no step or no control for. */
export function askedQuestions(questions: RiskQuestion[]) {
  return questions
    .map(question => ({ ...question, options: riskOptions(question.descAnswer) }))
    .filter(({ titleSort, typeId, options }) => STEPS.includes(titleSort) && (typeId === RiskQuestionType.heightAndWeight || (typeId === RiskQuestionType.choice && options.length > 0)))
}

/** What keeps the user on a step with these questions. */
export function riskStepProblem(questions: Pick<RiskQuestion, 'questionId' | 'typeId'>[], answers: RiskAnswerItem[]) {
  const given = questions.map(({ questionId, typeId }) => ({ typeId, optiont: answers.find(answer => answer.questionId === questionId)?.optiont }))
  if (given.some(({ optiont }) => optiont === undefined))
    return '请完成所有调查选项'

  for (const { typeId, optiont } of given) {
    if (typeId !== RiskQuestionType.heightAndWeight)
      continue
    const { height, weight } = bodyOf(optiont!)
    const figures = [height, weight]
    if (!figures.every(holdsNumber))
      return '身高体重数据不能为空'
    if (figures.some(figure => Number(figure) === 0))
      return '身高体重数据不能为0'
    const problem = heightProblem(height) || weightProblem(weight)
    if (problem)
      return problem
  }
}

/** What the report on one disease is opened with. */
export interface RiskReportBean {
  /** A `RiskDisease`. */
  type: number
  createTime: string
  score: number
  title: string
  /** The level's name. */
  level: string
}

export function riskReportsOf({ createTime, ...risks }: RiskReportSummary): RiskReportBean[] {
  return [
    { type: RiskDisease.hypertension, createTime, title: '高血压风险评估报告', score: risks.hscore, level: risks.hrisk },
    { type: RiskDisease.diabetes, createTime, title: '糖尿病风险评估报告', score: risks.dscore, level: risks.drisk },
    { type: RiskDisease.heart, createTime, title: '冠心病风险评估报告', score: risks.cscore, level: risks.crisk },
    { type: RiskDisease.stroke, createTime, title: '脑卒中风险评估报告', score: risks.ascore, level: risks.arisk },
  ]
}
