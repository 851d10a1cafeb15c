import { heightProblem, weightProblem } from '@/domain/account/body'
import { toPlain } from '@/utils/cleanNumber'
import { withNumbers } from '@/utils/numbers'

export const QuestionType = { Switch: 1, Single: 2, Multiple: 3, Text: 4 } as const

/** As it is sent. */
export interface CancerQuestion {
  id: number
  typeId: number
  question: string
  /** The number shown before it. */
  topicSort: number
  /** The number by which other answers show and hide it. */
  titleSort: number
  /** Of its questionnaire. */
  directoryId: number
  /** JSON text: a list of `QuestionOption`. */
  descAnswer: string
}

export interface CancerQuestionnaire {
  /** Its name, with its kind in parentheses. */
  title: string
  questionList: CancerQuestion[]
}

export interface QuestionOption {
  label: string
  /** Of a text field, what is typed into it. */
  value: string
  /** The unit after a text field. */
  end?: string
  logic?: QuestionLogic | null
}

export interface QuestionLogic {
  /** The option's value that sets it off. */
  from?: string | null
  /** "0" hides, "1" shows. */
  type: string
  /** The `titleSort` of the questions it governs, separated by ",". */
  value: string
}

/** A question on the form. An untouched one has the empty text as its answer. */
export interface FormQuestion extends CancerQuestion {
  options: QuestionOption[]
  answer: string | string[] | boolean
  isReadOnly: boolean
}

/** The answers that are stored under an order's `questionnaireId`. */
export interface StoredAnswers {
  questionList?: CancerQuestion[] | null
  answerDetailList?: { questionId: number, optiont?: string | null }[] | null
}

export interface QuestionnaireAnswers {
  userId: number
  orderNo: string
  directoryId: number
  answerReqList: { questionId: number, option: string }[]
}

export type HiddenQuestions = ReadonlySet<number>
export type Sex = '男' | '女'

const SHORT_VERSION = '简版)'
const SEX_QUESTION = '性别：'
const HIDDEN_IN_SHORT = [10, 11, 12, 14, 15, 16, 17, 18]
const FOR_MEN_IN_SHORT = [27, 28, 29]
const HIDDEN_IN_FULL = [10, 11, 13, 14, 16, 18, 26, 27, 28, 29, 31, 32, 33, 34, 35, 68, 70, 72, 74, 80, 81, 85, 90, 92, 94, 96]

function titleParts(title: string) {
  const start = title.indexOf('(')
  return start < 0 ? { name: title, kind: '' } : { name: title.slice(0, start), kind: title.slice(start + 1) }
}

/** Whatever the title's parentheses look like, the form shows one pair. */
export function questionnaireName(title: string) {
  const { name, kind } = titleParts(title)
  return kind ? `${name}(${kind.replace(/[()]/g, '')})` : name
}

/** What a questionnaire hides until answers show it. */
export function hiddenAtFirst(title: string, sex: Sex): HiddenQuestions {
  if (titleParts(title).kind !== SHORT_VERSION)
    return new Set(HIDDEN_IN_FULL)
  return new Set(sex === '男' ? HIDDEN_IN_SHORT : [...HIDDEN_IN_SHORT, ...FOR_MEN_IN_SHORT])
}

const questionFrom = (sent: CancerQuestion) => withNumbers(sent, 'typeId', 'titleSort')

function optionsOf({ descAnswer }: CancerQuestion): QuestionOption[] {
  try {
    return JSON.parse(descAnswer) ?? []
  }
  catch {
    return []
  }
}

/** The questions with nothing answered but the sex, which is chosen above them. */
export function blankForm({ questionList }: CancerQuestionnaire, sex: Sex): FormQuestion[] {
  return questionList.map(questionFrom).map((question) => {
    const isSex = question.question === SEX_QUESTION
    const options = optionsOf(question)
    return {
      ...question,
      options: question.typeId === QuestionType.Text ? options.map((option, index) => ({ ...option, value: isSex && index === 0 ? sex : '' })) : options,
      answer: isSex ? sex : '',
      isReadOnly: question.question.includes('性别'),
    }
  })
}

const governedBy = (logic?: QuestionLogic | null) => (logic?.value ?? '').split(',').filter(Boolean).map(Number)

function change(hidden: HiddenQuestions, { hide = [], show = [] }: { hide?: number[], show?: number[] }): HiddenQuestions {
  const changed = new Set([...hidden, ...hide])
  show.forEach(titleSort => changed.delete(titleSort))
  return changed
}

/** What is hidden once a choice has been answered: `value` of a single choice, or the ticked values of a multiple one. */
export function hiddenAfter(hidden: HiddenQuestions, { options }: Pick<FormQuestion, 'options'>, value: string | string[]): HiddenQuestions {
  if (Array.isArray(value)) {
    const logic = options[0]?.logic
    if (!logic?.from)
      return hidden
    const governed = governedBy(logic)
    return change(hidden, value.includes(logic.from) && logic.type === '1' ? { show: governed } : { hide: governed })
  }
  const logic = options.find(option => option.value === value)?.logic
  const staysHidden = !logic?.from || (logic.from === value && logic.type === '0')
  return change(hidden, { hide: options.flatMap(option => governedBy(option.logic)), show: staysHidden ? [] : governedBy(logic) })
}

/** The fields that stand for the same as one of the profile, by their names and units. A "体重" that was lost isn't one. */
const BODY_FIELDS = [
  { name: /^(?:您的)?身高[：:]?$/, unit: /^(?:cm|厘米)$/i, problemOf: heightProblem },
  { name: /^(?:您的)?体重[：:]?$/, unit: /^(?:kg|公斤|千克)$/i, problemOf: weightProblem },
]

const bodyFieldOf = ({ label, end }: QuestionOption) => BODY_FIELDS.find(({ name, unit }) => name.test(label) && unit.test(end ?? ''))
const bodyProblem = (field: QuestionOption) => bodyFieldOf(field)?.problemOf(toPlain(field.value))

/** Whoever drinks only beer leaves the field of spirits empty, but a height or weight can't be left out. */
function isAnswered({ typeId, options, answer }: FormQuestion) {
  if (typeId !== QuestionType.Text)
    return answer !== ''
  const emptyFields = options.filter(({ value }) => !value.trim())
  // One that came without fields can't be answered.
  return !emptyFields.length || (emptyFields.length < options.length && !emptyFields.some(bodyFieldOf))
}

/** What keeps the answers from being sent, and the question that it is about. */
export function answerProblem(questions: FormQuestion[], hidden: HiddenQuestions) {
  for (const asked of questions.filter(({ titleSort }) => !hidden.has(titleSort))) {
    const { typeId, topicSort, question, options } = asked
    const wrongFigure = typeId === QuestionType.Text && options.map(bodyProblem).find(Boolean)
    const text = isAnswered(asked) ? wrongFigure : `${topicSort}.${question}必填`
    if (text)
      return { text, question }
  }
}

export const hasAnswers = (questions: FormQuestion[]) => questions.some(({ answer, isReadOnly }) => !isReadOnly && answer !== '')

/** A comma separates the fields of a question, so one that was typed becomes a Chinese one, or the point of a height or weight. */
const fieldTexts = ({ options }: FormQuestion) => options.map(field => bodyFieldOf(field) ? toPlain(field.value) : field.value.replace(/,/g, '，')).join(',')

/** What is saved. Switches are not, while answers to questions that were hidden again are. */
export function answerRecords(questions: FormQuestion[]) {
  return questions
    .filter(({ typeId, answer }) => typeId !== QuestionType.Switch && answer.toString() !== '')
    .map(question => ({ option: question.typeId === QuestionType.Text ? fieldTexts(question) : question.answer.toString(), questionId: question.id }))
}

/** The questions that have a stored answer, with it. */
export function answeredForm({ questionList, answerDetailList }: StoredAnswers): FormQuestion[] {
  return (questionList ?? []).map(questionFrom).flatMap((question) => {
    const stored = answerDetailList?.find(({ questionId }) => questionId === question.id)?.optiont
    if (!stored || question.typeId === QuestionType.Switch)
      return []
    const parts = stored.split(',')
    const isText = question.typeId === QuestionType.Text
    const options = optionsOf(question).map((option, index) => isText ? { ...option, value: parts[index] ?? '' } : option)
    return [{ ...question, options, answer: question.typeId === QuestionType.Multiple ? parts : stored, isReadOnly: true }]
  })
}
