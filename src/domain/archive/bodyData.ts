type BodyValue = 'height' | 'weight' | 'bm' | 'bf' | 'bmi' | 'whf' | 'basicM' | 'fatC' | 'mc' | 'tweight' | 'scoreS'

/** One entry of the body data that a person keeps by hand. `fatC` and `mc` are free texts. */
export interface SomaticDataRecord extends Record<BodyValue, number | string | null> {
  id: number
  userId: number
  /** 1 the person himself, 5 a family member. */
  upType: number
  time: string
  createTime: string
}

export type SomaticDataEntry = Omit<SomaticDataRecord, 'id' | 'createTime' | 'userId'> & { userId: number | string }

/** The entries of two days and the newest one. Each may be missing. */
export interface SomaticDataComparisonAnswer {
  data?: SomaticDataRecord | null
  compareData?: SomaticDataRecord | null
  newData?: SomaticDataRecord | null
  /** 1: man. */
  sex?: number | null
}
