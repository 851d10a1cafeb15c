export const MedicalEventType = { operation: 1, injury: 2 } as const

/** An operation or an injury. */
export interface MedicalEventRow {
  name: string
  /** "2019-04-12", or empty. */
  time: string
  userId?: number | string
  type: number | string
}

/** A person's history, as his profile holds it. */
export interface StoredHistory {
  /** The ids of his illnesses, joined by ",". */
  historyId: string
  /** "肿瘤" and the tumour's name, or empty. */
  tumour: string
  /** "其他" and the illness's name, or empty. */
  other: string
  diseaseList: MedicalEventRow[]
}

export interface HistoryDictionary {
  list: { id: number, name: string, mark?: unknown, status?: unknown }[]
  /** Whether the form asks for operations, and for injuries. */
  operation: boolean
  trauma: boolean
}

export interface MedicalHistoryItem {
  id: number
  dictTypeId: number
  dictName: string
  mark?: unknown
  status?: unknown
  isChecked: boolean
}

/** What the form hands back to a page that saves by itself. */
export interface MedicalHistory extends StoredHistory {
  /** The names of the illnesses, joined by ",". */
  historyMedic: string
  medicList: MedicalHistoryItem[]
}

/** What the form is opened with. */
export interface MedicalHistoryParams extends Partial<Omit<StoredHistory, 'historyId'>> {
  medicIds?: string
  /** Without it the form is read-only. */
  isSave?: boolean
  /** 1: the form saves. Otherwise it hands the history back. */
  formType?: number
  userId?: number | string
}

/** The two illnesses that the user names himself, by their ids. The name is stored behind the prefix. */
export const NAMED_ILLNESSES: Record<number, { field: 'tumour' | 'other', prefix: string, placeholder: string } | undefined> = {
  153: { field: 'tumour', prefix: '肿瘤', placeholder: '请输入肿瘤名称' },
  157: { field: 'other', prefix: '其他', placeholder: '请输入名称' },
}

/** Former versions of the app stored it as the date of a row that had none. */
export const DATE_PLACEHOLDER = '请选择时间'

export function eventsOf(diseaseList: MedicalEventRow[] | null | undefined, type: number) {
  return (Array.isArray(diseaseList) ? diseaseList : [])
    .filter(row => Number(row?.type) === type)
    .map(row => ({ ...row, name: row.name ?? '', time: row.time === DATE_PLACEHOLDER ? '' : row.time ?? '' }))
}

/** `names` holds what was typed for the named illnesses, by their ids. */
export function historyOf(illnesses: MedicalHistoryItem[], names: Record<number, string>, diseaseList: MedicalEventRow[]): MedicalHistory {
  const medicList = illnesses.filter(({ isChecked }) => isChecked)
  const texts = { tumour: '', other: '' }
  for (const { id } of medicList) {
    const named = NAMED_ILLNESSES[id]
    if (named)
      texts[named.field] = named.prefix + names[id]
  }
  return {
    ...texts,
    historyId: medicList.map(({ id }) => id).join(','),
    historyMedic: medicList.map(({ dictName }) => dictName).join(','),
    medicList,
    diseaseList,
  }
}

export function historyParamsOf({ historyId, other, diseaseList, tumour }: Partial<StoredHistory>): MedicalHistoryParams {
  // Some profiles hold the ids as a list.
  return { medicIds: String(historyId ?? ''), other: other ?? '', diseaseList: diseaseList ?? [], tumour: tumour ?? '' }
}

/** The whole history in one line. */
export function historySummaryOf({ historyName, other, tumour, diseaseList }: Partial<StoredHistory> & { historyName?: string }) {
  const illnesses = [other, tumour].reduce<string>((names, text) => text ? names.replace(text.slice(0, 2), () => text) : names, historyName ?? '')
  return [...illnesses.split(','), ...(diseaseList ?? []).map(({ name }) => name)].filter(Boolean).join(',')
}
