export const ConstitutionQuestionType = { single: 1, multiple: 2, text: 3 } as const

export interface ConstitutionQuestion {
  id: number
  question: string
  /** A `ConstitutionQuestionType`. */
  typeId: number
  /** 1 when it must be answered. */
  required: number
  conclusionId: number
  optionsList: { id: number, optionText: string, optionScore?: number | null }[]
}

export interface Constitution {
  id: number
  dialecticalName: string
  questions: ConstitutionQuestion[] | null
}

export interface ConstitutionAnswer {
  dialecticalId: number
  userId: number
  /** Of the questions that were answered. */
  questions: {
    id: number
    conclusionId: number
    optionsList: { id?: number, optionScore: number, optionText?: string }[]
  }[]
}

export interface ConstitutionRecord {
  /** The test paper. */
  id: number
  dialecticalName: string
  score: number
  createTime: string
}

/** One test paper: what came out, and what was answered. */
export interface ConstitutionAnswerDetail extends ConstitutionRecord {
  /** The strongest type, and what to do about it. */
  conclusion: string
  advice: string
  /** Each type with its score out of 100. */
  scores: { name: string, score: number }[]
  answers: { question: string, answer: string }[]
}
