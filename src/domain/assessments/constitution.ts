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

/** What the form holds of a question's answer: the ids of the options, or a text. */
interface ConstitutionGiven {
  chosen: number[]
  text: string
}

/** By the question's id. */
export type ConstitutionForm = Record<number, ConstitutionGiven>

const isChoice = ({ typeId }: ConstitutionQuestion) => typeId === ConstitutionQuestionType.single || typeId === ConstitutionQuestionType.multiple
const isText = ({ typeId }: ConstitutionQuestion) => typeId === ConstitutionQuestionType.text

/** Names the first required question without an answer. */
export function constitutionProblem(questions: ConstitutionQuestion[], form: ConstitutionForm) {
  for (const [index, question] of questions.entries()) {
    const { chosen, text } = form[question.id]
    if (question.required !== 1)
      continue
    if (isChoice(question) && !chosen.length)
      return `第${index + 1}题至少选择一个选项`
    if (isText(question) && !text.trim())
      return `第${index + 1}题未填写`
  }
}

export function constitutionAnswers(questions: ConstitutionQuestion[], form: ConstitutionForm): ConstitutionAnswer['questions'] {
  return questions.flatMap((question) => {
    const { id, conclusionId, optionsList } = question
    const { chosen, text } = form[id]
    if (isText(question) && text.trim())
      return [{ id, conclusionId, optionsList: [{ optionText: text, id: optionsList[0]?.id, optionScore: optionsList[0]?.optionScore ?? 0 }] }]
    if (!isChoice(question) || !chosen.length)
      return []
    const scoreOf = (option: number) => optionsList.find(({ id }) => id === option)?.optionScore ?? 0
    return [{ id, conclusionId, optionsList: chosen.map(option => ({ id: option, optionScore: scoreOf(option) })) }]
  })
}
