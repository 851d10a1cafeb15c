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
  label: string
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
