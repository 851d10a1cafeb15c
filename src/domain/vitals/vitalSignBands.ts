// The grades whose bands are the same for everyone. They read no storage, so the demo's back end grades by them too.
// The app takes them from `vitalSigns`, with all the others.

/** What a code means depends on the sign: see the texts beside each grader. */
export type VitalSignStatus = 0 | 1 | 2 | 3 | 4 | 5

/** A reading as the back end sends it. */
export type Figure = number | string | null | undefined

export const textOf = (texts: string[]) => (status: VitalSignStatus) => texts[status] ?? ''
export const isWithin = (value: number, from: number, to: number) => from <= value && value <= to

export const getHeartRateStatusText = textOf(['正常', '心动过缓', '心动过速'])
export function getHeartRateStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < 50 ? 1 : value > 100 ? 2 : 0
}

export const getTemperatureStatusText = textOf(['正常', '低热', '中热', '高热', '超高热', '无效值'])
export function getTemperatureStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 34.1 || value > 42.9)
    return 5
  return value > 41 ? 4 : value > 39 ? 3 : value > 38 ? 2 : value >= 37.3 ? 1 : 0
}

export const getBloodPressureStatusText = textOf(['正常', '低血压', '1级高血压', '2级高血压', '3级高血压'])
/** The first test that holds decides, not the worse of the two values: 185/95 is of the first degree. */
export function getBloodPressureStatus(systolic: Figure, diastolic: Figure): VitalSignStatus {
  const [high, low] = [Number(systolic), Number(diastolic)]
  if (high < 90 || low < 60)
    return 1
  if (isWithin(high, 140, 159) || isWithin(low, 90, 99))
    return 2
  if (isWithin(high, 160, 179) || isWithin(low, 100, 109))
    return 3
  return high >= 180 || low >= 110 ? 4 : 0
}

export const getRespirationStatusText = textOf(['正常', '呼吸过缓', '呼吸过速', '无效数据'])
export function getRespirationStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 8 || value > 60)
    return 3
  return value < 12 ? 1 : value > 24 ? 2 : 0
}

export const getBloodOxygenStatusText = textOf(['正常', '低血氧', '供氧不足'])
export function getBloodOxygenStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < 90 ? 1 : value < 95 ? 2 : 0
}

/** In μmol/L: above it uric acid is high. */
export const uricAcidLimit = (isMan: boolean) => isMan ? 420 : 359
