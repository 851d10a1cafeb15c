/** How the back end grades a person's health. The app never works it out itself. */
export enum HealthStatusCode {
  Modelling = -1,
  TooLittleData = 0,
  Healthy = 1,
  SubHealthy = 2,
  Ill = 3,
  /** Where a view has a picture or colour for it: there is no grade. */
  NoData = 4,
}

/** From `Modelling` on. */
const NAMES = ['建模中', '数据不足', '健康', '亚健康', '疾病']
export const STATUS_TREND_COLORS = ['#36ABEA', '#C8C9CC', '#16C495', '#F8B648', '#FC7867']

/** Both take the code plus one, and give nothing for a code without a grade. */
export const getHealthStatusName = (index: number): string | undefined => NAMES[index]
export const getHealthStatusColor = (index: number): string | undefined => STATUS_TREND_COLORS[index]

/** A report's overall grade: its name and colour, as those of too little data when the code is unknown. */
export function gradeOfStatus(status: number) {
  return { name: getHealthStatusName(status + 1) ?? '数据不足', color: getHealthStatusColor(status + 1) ?? '#C8C9CC' }
}

export function withoutGradeAsNoData(code: number | null | undefined) {
  return !Number(code) || Number(code) === HealthStatusCode.Modelling ? HealthStatusCode.NoData : Number(code)
}

/** `sumNoEnough` is -1 when there was too little data for the organ. */
export interface OrganStatusModel {
  idHealth?: number | null
  sumNoEnough?: number | null
}

export function organStatusOf(model?: OrganStatusModel | null) {
  return !model || Number(model.sumNoEnough) === -1 ? HealthStatusCode.NoData : Number(model.idHealth) || HealthStatusCode.NoData
}
