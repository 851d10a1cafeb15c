/** What the AI has read from the photos. Any part may be missing. */
export interface TongueResult {
  illProbability?: {
    /** The overall risk from 0 to 100, which may be a text: see `riskScore`. */
    scope?: number | string | null
    explanation?: string | null
    illProbabilities?: SolarTermRisk[] | null
  } | null
  constitutionNames?: string | null
  colorOfTongueNames?: string | null
  /** See `tongueColourTexts`. */
  colorOfTongueDescribe?: string | null
  /** The tongue cut out of its photo. */
  ossSplitImgUrl?: string | null
  colorOfMossNames?: string | null
  shapeOfTongueNames?: string | null
  mossNames?: string | null
  bodyfluidNames?: string | null
  veinNames?: string | null
  syndromesElement?: { locationList?: { name: string }[] | null } | null
  /** Only the first one counts. */
  treatPlanJson?: TongueTreatPlan[] | null
}

interface SolarTermRisk {
  name: string
  /** In percent, perhaps as a text. */
  probability?: number | string | null
  level: string
  tip: string
}

interface Message {
  message: string
}

export interface TongueTreatPlan {
  main_performance?: Message[] | null
  occur_reason?: Message[] | null
  /** Only the first one counts. Its message names the diseases, separated by ",". */
  high_risk_disease?: (Message & { img: string })[] | null
  drug_health_care?: DrugCare[] | null
  massage_health_care?: AcupointCare[] | null
  diet_rehabilitation_v2022?: {
    eatingHabits?: { title: string, content: string }[] | null
    dietaryRecuperate?: MedicinalRecipe[] | null
  } | null
  sports_health_care?: Message[] | null
  recuperates?: Message[] | null
}

/** A paragraph when `items` is empty; a table otherwise, whose form its first item decides. */
export interface DrugCare extends Message {
  items?: { photo: string, name: string, desc?: string | null }[] | null
}

/** A paragraph when `photo` is the empty text. */
export interface AcupointCare {
  message?: string | null
  photo?: string | null
  /** The acupoint's name. */
  bottom?: string | null
  desc?: string | null
}

export interface MedicinalRecipe {
  img: string
  name: string
  herbs?: string | null
  food?: string | null
  cookMethods?: string[] | null
  efficacy?: string | null
  reference?: string | null
}

const HIGH_RISK_SCORE = 50

export const riskScore = (result?: TongueResult | null) => Number(result?.illProbability?.scope) || 0
export const isHighRisk = (result?: TongueResult | null) => riskScore(result) >= HIGH_RISK_SCORE

/** The texts are plain: their few marks are never HTML. */
export const breaksAsBlanks = (text?: string | null) => (text ?? '').replace(/<br>/g, ' ')
export const breaksAsLines = (text?: string | null) => (text ?? '').replace(/<br>/g, '\n')

/** What the colour of the tongue says, and where it comes from. Each stands behind a heading in 【】, which is left out. */
export function tongueColourTexts(result?: TongueResult | null) {
  const [description = '', pathology = ''] = (result?.colorOfTongueDescribe ?? '').replace(/【[^】]*】/g, ' ').split('</br>')
  return { description, pathology }
}

export const tongueDimensions = [
  { title: '舌色', key: 'colorOfTongueNames' },
  { title: '苔色', key: 'colorOfMossNames' },
  { title: '舌形', key: 'shapeOfTongueNames' },
  { title: '苔质', key: 'mossNames' },
  { title: '津液', key: 'bodyfluidNames' },
  { title: '舌下脉络', key: 'veinNames' },
] as const
