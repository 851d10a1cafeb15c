/** What the user's organisation offers. */
export interface QuestionnaireOffer {
  psychologicalAssessment: { type: number, typeName: string }[] | null
  /** 13 self-check, 14 health risks, 16 constitution, 19 blood fat. */
  selfTest: { type: number }[] | null
}

export interface SurveyClassification {
  classifyId: number
  classifyName: string
}

export interface SurveySummary {
  id: number
  surveyName: string
  surveyDesc?: string | null
  /** How many questions it has. */
  totalNum: number
}

export interface SurveyDetail {
  id?: number
  surveyName?: string
  /** The picture of its landing page. */
  defImage?: string | null
  /** Whether its card has a picture of its own, and which. */
  shareSwitch?: number | boolean | null
  shareUrl?: string | null
}

export interface SelfTestRecord {
  /** The answer, which the result page calls `testPaper`. */
  id: number
  surveysId: number
  /** 1 is a scored survey. */
  surveyType: number
  surveyName: string
  score: number
  createTime: string
}
