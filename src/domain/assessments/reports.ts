export const AssessmentStatus = { deleted: -1, unsent: 0, unconfirmed: 1, done: 2 } as const

export interface AssessmentReportRecord {
  id: number
  assessmentName: string | null
  status?: number | null
  updateTime: string | null
}

export interface AssessmentQuestion {
  /** 1 a personal fact, 2 a scored or free section. */
  questionType: number
  /** Which fact: 5 weight, 6 BMI, 8 sex, 17 name, 19 height, 20 birth date; any other is a further one. */
  fieldId?: number | null
  /** Which section: 3 free text, 7 radar, 8 scale. */
  typeId?: number | null
  question?: string | null
  /** The full score of each item of a radar, and its pass mark. */
  optionScore?: number | string | null
  passOptionScore?: number | string | null
  optionsList?: { id: number, optionText?: string | null }[] | null
  /** `optionText` is a typed value, or an item's score. */
  answerItems?: { optionId?: number | null, optionText?: string | null }[] | null
}

export interface AssessmentAnswerDetail {
  questions: AssessmentQuestion[] | null
}

const STATUS_LABELS: Record<number, string | undefined> = {
  [AssessmentStatus.deleted]: '删除',
  [AssessmentStatus.unsent]: '待发送',
  [AssessmentStatus.unconfirmed]: '待确认',
  [AssessmentStatus.done]: '已完成',
}
export const statusLabelOf = ({ status }: AssessmentReportRecord) => STATUS_LABELS[status ?? Number.NaN] ?? '--'

/** A deleted one would come back as done. */
export const isConfirmable = (status?: number | null) => status !== AssessmentStatus.done && status !== AssessmentStatus.deleted
