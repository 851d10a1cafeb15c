// The questions of a user-defined clock-in kind, between the back end and the form.

export type CheckinFieldKind = 'SINGLE' | 'MULTI' | 'TEXT' | 'DATE' | 'IMAGE'

/** A field as the back end gives it. Kinds are defined by hand there, so any key may be missing or of another type. */
type CustomCheckinField = Record<string, unknown>

/** A kind's schema, or a saved record. Its fields are a list, or the JSON text of one. */
export interface CustomCheckinInfo {
  items?: unknown
  answerList?: unknown
  id?: number | null
  clockDate?: string | null
  dataType?: number | null
  type?: number | null
}

export interface CheckinOption {
  id: unknown
  optionText: string
  /** What the user typed for "其他". */
  optionValue: string
  isSelect: boolean
}

export interface CheckinFieldState {
  fieldId: unknown
  question: string
  /** A `CheckinFieldKind`, or a name that this version doesn't know and sends back as it came. */
  type: string
  isRequired: boolean
  titleName: string
  optionsList: CheckinOption[]
  /** A list for pictures and multiple choices. */
  answer: string | string[]
}

export interface CheckinAnswer {
  id: unknown
  title: string
  type: string
  isRequired: boolean
  answerList: string[]
  options?: string[]
}

export interface CustomCheckinBody {
  dataType: number
  uploadTime: string
  userId?: number
  answerList: CheckinAnswer[]
}

/** The choice that takes a text of the user's own. */
export const OTHER = '其他'

const KIND_OF_NUMBER: Partial<Record<number, CheckinFieldKind>> = { 1: 'SINGLE', 2: 'MULTI', 3: 'TEXT', 4: 'DATE', 7: 'IMAGE', 8: 'IMAGE' }
const TAGS: Partial<Record<string, string>> = { SINGLE: '(单选)', MULTI: '(多选)' }
const VERBS: Partial<Record<string, string>> = { IMAGE: '上传', MULTI: '选择', SINGLE: '选择', DATE: '选择' }

const textOf = (value: unknown) => typeof value === 'object' || value === undefined ? '' : String(value)
const keysOf = (value: unknown) => new Object(value) as CustomCheckinField
const isOther = (option: CheckinOption) => option.optionText === OTHER
const isChoiceText = (options: CheckinOption[], text: string) => options.some(option => option.optionText === text)

export function answerTexts(answer: unknown) {
  return (Array.isArray(answer) ? answer.map(textOf) : [textOf(answer).trim()]).filter(Boolean)
}

function kindOf({ type, dataType, typeId }: CustomCheckinField) {
  if (typeof type === 'string')
    return type.toUpperCase()
  return KIND_OF_NUMBER[Number(textOf(dataType))] ?? KIND_OF_NUMBER[Number(textOf(typeId))] ?? 'TEXT'
}

/** An answer that is none of the choices was typed for "其他". */
function withTypedAnswer(options: CheckinOption[], answers: string[]) {
  const typed = answers.find(text => !isChoiceText(options, text))
  return options.map(option => typed && isOther(option) ? { ...option, optionValue: typed, isSelect: true } : option)
}

function optionsOf(given: unknown, ticked: string[]): CheckinOption[] {
  if (!Array.isArray(given))
    return []
  if (typeof given[0] === 'string')
    return withTypedAnswer(given.map(textOf).map((optionText, id) => ({ id, optionText, optionValue: '', isSelect: ticked.includes(optionText) })), ticked)
  return given.map(keysOf).map(({ id, fieldValue, optionText, text, optionValue, isSelect }) =>
    ({ id: id ?? fieldValue, optionText: textOf(optionText) || textOf(text), optionValue: textOf(optionValue), isSelect: Boolean(isSelect) }))
}

function fieldOf(field: CustomCheckinField, position: number): CheckinFieldState {
  const type = kindOf(field)
  const answers = answerTexts(field.answerList ?? field.answer ?? field.value)
  const options = optionsOf(field.options ?? field.optionsList, type === 'MULTI' ? answers : [])
  return {
    fieldId: field.id ?? field.fieldId ?? position,
    question: textOf(field.title) || textOf(field.question) || textOf(field.fieldName),
    type,
    isRequired: field.isRequired === true,
    titleName: textOf(field.titleName) || (TAGS[type] ?? ''),
    optionsList: type === 'MULTI' ? options : type === 'SINGLE' ? withTypedAnswer(options, answers.slice(0, 1)) : [],
    answer: type === 'IMAGE' || type === 'MULTI' ? answers : answers[0] ?? '',
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return undefined
  }
}

export function fieldsOf({ items, answerList }: CustomCheckinInfo) {
  const given = items || answerList
  const list = typeof given === 'string' ? parsed(given) : given
  return Array.isArray(list) ? list.map(keysOf).map(fieldOf) : []
}

export function isChosen({ type, answer, optionsList }: CheckinFieldState, option: CheckinOption) {
  if (type === 'MULTI')
    return option.isSelect
  // On its way to "好多了" a typed text passes the choice "好", and its box must not close there.
  const isTyped = answer !== '' && (!isChoiceText(optionsList, String(answer)) || optionsList.some(other => isOther(other) && other.isSelect && other.optionValue === answer))
  return isTyped ? isOther(option) : answer === option.optionText
}

function withOptions(field: CheckinFieldState, change: (option: CheckinOption) => Partial<CheckinOption>): CheckinFieldState {
  const optionsList = field.optionsList.map(option => ({ ...option, ...change(option) }))
  const chosen = optionsList.filter(option => option.isSelect).map(option => (isOther(option) && option.optionValue) || option.optionText)
  return { ...field, optionsList, answer: field.type === 'MULTI' ? chosen : chosen[0] ?? '' }
}

/** The field after a tap on one of its choices. */
export function withChoice(field: CheckinFieldState, tapped: string) {
  return withOptions(field, ({ optionText, isSelect }) => ({ isSelect: field.type === 'MULTI' ? isSelect !== (optionText === tapped) : optionText === tapped }))
}

/** The field after typing in the box of "其他". */
export function withOtherText(field: CheckinFieldState, optionValue: string) {
  // Keys are reported late: the last one may come after a tap on another choice.
  return withOptions(field, option => ({ isSelect: isChosen(field, option), ...isOther(option) && { optionValue } }))
}

function isUnanswered({ type, answer, optionsList }: CheckinFieldState) {
  const lacksOwnText = type === 'SINGLE' && answer === OTHER && optionsList.some(option => isOther(option) && !option.optionValue.trim())
  return lacksOwnText || !answerTexts(answer).some(text => text.trim())
}

/** What to say of the first required field that is empty; nothing when the form can be saved. */
export function problemOf(fields: CheckinFieldState[]) {
  const field = fields.find(field => field.isRequired && isUnanswered(field))
  return field && `请${VERBS[field.type] ?? '填写'}${field.question}`
}

export function answerOf({ fieldId, question, type, isRequired, answer, optionsList }: CheckinFieldState): CheckinAnswer {
  const hasChoices = type === 'SINGLE' || type === 'MULTI'
  return { id: fieldId, title: question, type, isRequired, answerList: answerTexts(answer), ...hasChoices && { options: optionsList.map(option => option.optionText) } }
}
