/** What the form of the blood-fat programme sends. */
export interface BloodFatAssessment {
  type: 1
  realName: string
  /** 1 man, 2 woman. */
  sex: number | null
  age: number | string
  phone: string
  /** "YYYY-MM-DD HH:mm:ss" */
  checkTime: string
  /** JSON of the texts `tc`, `tg`, `hdl` and `ldl`. */
  dataValue: string
}

export interface DiseaseReportItem {
  name: string
  value: string
  dataValue: string
  /** 1: abnormal. */
  status: number
}

/** A graded assessment. */
export interface DiseaseReport {
  id: number
  reportNo: string
  /** The conclusion. */
  resultStr: string
  createTime: string
  checkTime: string
  realName: string
  phone: string
  /** 1: man. */
  sex: number | null
  age: number | string
  avatarUrl: string
  /** 0: nothing is abnormal. */
  result: number
  riskResult: string
  statusList: DiseaseReportItem[] | null
  reportUrl?: string | null
}
