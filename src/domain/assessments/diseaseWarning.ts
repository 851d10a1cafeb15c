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

/** As the pages show a risk: its probability is a percentage with one decimal. */
export type ShownRisk = Omit<DiseaseRiskItem, 'riskData'> & { riskData: string }

export function shownRisksOf({ disease }: DiseaseWarningData): ShownRisk[] {
  return (disease ?? []).map(({ content, createTime, id, riskData, type, userId }) => ({ content, createTime, id, riskData: (riskData * 100).toFixed(1), type, userId }))
}

export function warningBasisOf({ hr, dbp, so, temp, respiratory }: DiseaseWarningData) {
  return `评估依据:  30天${hr}次心率、${dbp}次血压、${so}次血氧、${temp}次体温、${respiratory}次呼吸率。`
}
