export interface DiseaseRiskItem {
  id: number
  userId: number
  /** The disease's name. */
  type: string
  /** From 0 to 1. */
  riskData: number
  /** HTML. */
  content: string | null
  createTime: string
}

/** How many readings of each kind the estimate rests on, and what it says. */
export interface DiseaseWarningData extends Record<'hr' | 'dbp' | 'so' | 'temp' | 'respiratory', number> {
  disease: DiseaseRiskItem[] | null
}
