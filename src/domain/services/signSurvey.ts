// The survey that a package asks of whoever signs it.
import { isWithin, weightProblem } from '@/domain/account/body'
import { formatDateTime } from '@/utils/DateUtils'
import { hasValue } from '@/utils/numbers'

export interface SurveyOption {
  id: number | string
  optionText: string
  /** What the option stands for in the field of the profile that the question fills. */
  fieldValue?: number | string | null
  /** Sent back as the answer's text. Under a remark option the user types it. */
  optionValue?: string | null
  /** 3: it takes a remark. */
  type?: number | null
}

export interface SignSurveyQuestion {
  id: number
  surveysId: number
  question: string
  /** 1: it must be answered. */
  required?: number | null
  /** The kind in its older numbering. Of a text it also says what is typed: see `TEXT_TYPE`. */
  typeId?: number | null
  dataType?: number | null
  /** The field of the profile that it fills; 0 for none. */
  fieldId?: number | null
  defValue?: string | null
  /** Those of a question without choices have one option, whose id names the answer. */
  optionsList?: SurveyOption[] | null
}

type SurveyQuestionKind = 'single' | 'multiple' | 'text' | 'date' | 'pictures' | 'files'

/** A stored picture or document. */
export interface SurveyFile {
  path: string
  name?: string
  size?: number
}

/** A question with what the user has answered. */
export interface SurveyItem extends SignSurveyQuestion {
  kind: SurveyQuestionKind | undefined
  optionsList: SurveyOption[]
  /** The ids of the chosen options, in the order of choosing. */
  chosen: SurveyOption['id'][]
  /** The typed text, or the date. */
  answer: string
  files: SurveyFile[]
}

/** What is typed into a text question. */
export const TEXT_TYPE = { HIP: 10, HEIGHT: 19, WEIGHT: 5, BIRTHDAY: 20 } as const
const TEXT_TYPES: number[] = Object.values(TEXT_TYPE)
export const REMARK = 3
export const MOST_SURVEY_FILES = 6
/** The answer to `ILLNESSES` that there are none. */
const NO_ILLNESS = '156'

const ILLNESSES = 7
const SINGLE_FIELDS = [8, 14]
const DATE_FIELD = 20

const KINDS: [SurveyQuestionKind, typeId: number, dataTypes: number[]][] = [['single', 1, [1]], ['multiple', 2, [2]], ['text', 3, [3, 5, 6]], ['date', 0, [4]], ['pictures', 0, [7]], ['files', 0, [8]]]

function surveyKindOf({ typeId, dataType }: Pick<SignSurveyQuestion, 'typeId' | 'dataType'>) {
  return KINDS.find(([, type, dataTypes]) => (typeId && type === typeId) || dataTypes.includes(dataType ?? 0))?.[0]
    // The types of a typed text are beyond those of the kinds.
    ?? (TEXT_TYPES.includes(typeId ?? 0) ? 'text' : undefined)
}

const equals = (value: unknown, text: string) => hasValue(value) && String(value) === text

/** By its id or, for two fields of the profile, by what it stands for there; but the back end mixes these up. */
function presetChoice({ fieldId, optionsList }: SurveyItem, preset: string) {
  const keyOf = ({ id, fieldValue }: SurveyOption) => SINGLE_FIELDS.includes(fieldId ?? 0) && hasValue(fieldValue) ? fieldValue : id
  return optionsList.find(option => equals(keyOf(option), preset)) ?? optionsList.find(({ fieldValue }) => equals(fieldValue, preset))
}

function presetOf(item: SurveyItem, presetsDates: boolean): Partial<SurveyItem> {
  const preset = item.defValue ?? ''
  if (!preset)
    return {}
  if (item.kind === 'single')
    return { chosen: [presetChoice(item, preset)?.id ?? []].flat() }
  if (item.kind === 'multiple')
    return { chosen: [...new Set(preset.split(',').flatMap(value => item.optionsList.find(({ fieldValue }) => equals(fieldValue, value))?.id ?? []))] }
  return item.kind === 'text' || (item.kind === 'date' && presetsDates) ? { answer: item.fieldId === DATE_FIELD ? formatDateTime(preset) : preset } : {}
}

/** The questions as a form holds them, with what the back end already knows filled in. */
export function surveyItemsOf(questions: SignSurveyQuestion[], { presetsDates = false } = {}): SurveyItem[] {
  return questions.map((question) => {
    const optionsList = (question.optionsList ?? []).map(option => ({ ...option }))
    const item: SurveyItem = { ...question, kind: surveyKindOf(question), optionsList, chosen: [], answer: '', files: [] }
    return { ...item, ...presetOf(item, presetsDates) }
  })
}

/** A package without a survey is answered with an empty list, an empty record or one without questions. */
export function questionsIn(answer: unknown): SignSurveyQuestion[] {
  const { questions } = (answer ?? {}) as { questions?: SignSurveyQuestion[] | null }
  return questions ?? []
}

/** A tap on one of several choices. The exclusive one stands alone. */
export function toggleChoice<Value>(answer: readonly Value[], value: Value, exclusiveValue?: Value) {
  if (answer.includes(value))
    return answer.filter(chosen => chosen !== value)
  return value === exclusiveValue ? [value] : [...answer.filter(chosen => chosen !== exclusiveValue), value]
}

/** Of the illnesses, "none" excludes the others. */
export const exclusiveChoiceOf = ({ fieldId, optionsList }: SurveyItem) => fieldId === ILLNESSES ? optionsList.find(({ fieldValue }) => equals(fieldValue, NO_ILLNESS))?.id : undefined

/** A tap on an option. With another single choice, the remarks of the former ones go. */
export function chooseOption(item: SurveyItem, { id }: SurveyOption, exclusiveChoice?: SurveyOption['id']): SurveyItem {
  if (item.kind === 'multiple')
    return { ...item, chosen: toggleChoice(item.chosen, id, exclusiveChoice) }
  return { ...item, chosen: [id], optionsList: item.optionsList.map(option => option.type === REMARK && option.id !== id ? { ...option, optionValue: '' } : option) }
}

const ANSWER_FIELDS = { single: 'chosen', multiple: 'chosen', text: 'answer', date: 'answer', pictures: 'files', files: 'files' } as const

const isAnswered = (item: SurveyItem) => !!item.kind && item[ANSWER_FIELDS[item.kind]].length > 0

const MISSING: Record<SurveyQuestionKind, string> = {
  single: '至少选择一个选项',
  multiple: '至少选择一个选项',
  text: '未填写',
  date: '未选择日期',
  pictures: '至少上传一张图片',
  files: '至少上传一个文件',
}

function problemOf(item: SurveyItem) {
  const { kind, typeId, answer } = item
  if (!kind || !isAnswered(item))
    return kind && item.required === 1 ? MISSING[kind] : ''
  if (kind === 'text' && typeId === TEXT_TYPE.WEIGHT)
    return weightProblem(answer)
  // Surveys ask for girths under the code of a height too, also that of an arm or a wrist. The fault to catch is a figure in metres.
  return kind === 'text' && (typeId === TEXT_TYPE.HEIGHT || typeId === TEXT_TYPE.HIP) && !isWithin(answer, 3, 260) ? '请输入正确的厘米数' : ''
}

/** What to tell the user of the first question that still needs an answer or a better one; empty when none does. */
export function surveyProblem(items: SurveyItem[]) {
  const problems = items.map(problemOf)
  const index = problems.findIndex(Boolean)
  return index < 0 ? '' : `第${index + 1}题${problems[index]}`
}

/** What is sent of one question's answer. */
function buildAnswerOptions(item: SurveyItem) {
  if (!isAnswered(item))
    return []
  if (item.kind === 'single' || item.kind === 'multiple') {
    return item.chosen.flatMap(id => item.optionsList.find(option => option.id === id) ?? [])
      .map(({ id, fieldValue, optionValue }) => ({ id, fieldValue: item.fieldId ? fieldValue : '', optionText: optionValue }))
  }
  const [first] = item.optionsList
  if (!first)
    return []
  if (item.kind === 'text' || item.kind === 'date')
    return [{ id: Number(first.id), fieldValue: item.fieldId ? item.answer : null, optionText: item.answer }]
  const addresses = item.files.map(({ path }) => path).join(',')
  return [{ id: Number(first.id), fieldValue: addresses, optionText: addresses }]
}

/** The `questions` of a saved survey. */
export function buildSurveyAnswers(items: SurveyItem[]) {
  return items.map(item => ({ id: item.id, fieldId: item.fieldId || '' as const, optionsList: buildAnswerOptions(item) }))
}

export interface SignSurveyQuery {
  userId?: number | string
  serviceId: number
  type: 2
}

export interface SurveyAnswerBody {
  surveyId: number | ''
  userId?: number | string
  userName?: string
  phone?: string
  idCard?: string
  questions: ReturnType<typeof buildSurveyAnswers>
}
