/** What a list of the archive, or of body data, is asked by. */
export interface ArchiveQuery {
  pageNum: number
  pageSize: number
  /** An `ArchiveKind`. */
  dataType: number
  userId: number | string
  /** "2026" and "06", or both empty for all months. */
  year: string
  month: string
  /** An `ArchiveOrder`. */
  orderSort: number
  name?: string
  medicineInfo?: string
  hospitalExplain?: string
  checkInfo?: string
  /** 1 the checks that found something abnormal, 0 the others. */
  guidanceAbnormal?: 0 | 1
}

/** `byFinding` is sent from the first choice of the abnormal filter on. */
export const ArchiveOrder = { byUpload: 1, byDate: 2, byFinding: 3 } as const
