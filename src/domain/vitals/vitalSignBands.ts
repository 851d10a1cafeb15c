// The grades whose bands are the same for everyone. They read no storage, so the demo's back end grades by them too.
// The app takes them from `vitalSigns`, with all the others.

/** What a code means depends on the sign: see the texts beside each grader. */
export type VitalSignStatus = 0 | 1 | 2 | 3 | 4 | 5

/** A reading as the back end sends it. */
export type Figure = number | string | null | undefined

export const textOf = (texts: string[]) => (status: VitalSignStatus) => texts[status] ?? ''

// Both ends of a range are normal. The screens word their captions from these.
export const heartRateRange = { min: 50, max: 100 }
export const respirationRange = { min: 12, max: 24 }
export const bloodOxygenRange = { min: 95, max: 100 }
const SEVERE_LACK_OF_OXYGEN = 90
const LOW_FEVER = 37.3
/** What the captions call normal. */
export const temperatureRange = { min: 35, max: Number((LOW_FEVER - 0.1).toFixed(1)) }
/** Such a temperature has no grade of its own, yet whoever has it is not to be praised. */
export const isLowTemperature = (figure: Figure) => Number(figure) < temperatureRange.min
/** In μmol/L. Only what lies above it is abnormal. */
export const uricAcidRange = (isMan: boolean) => isMan ? { min: 150, max: 420 } : { min: 89, max: 359 }
/** "50-100" */
export const rangeText = ({ min, max }: { min: number, max: number }) => `${min}-${max}`

/** In mmHg, where normal pressure and the three degrees of high begin. */
export const SYSTOLIC_STEPS = [90, 140, 160, 180]
export const DIASTOLIC_STEPS = [60, 90, 100, 110]

export const getHeartRateStatusText = textOf(['正常', '心动过缓', '心动过速'])
export function getHeartRateStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < heartRateRange.min ? 1 : value > heartRateRange.max ? 2 : 0
}

export const getTemperatureStatusText = textOf(['正常', '低热', '中热', '高热', '超高热', '无效值'])
export function getTemperatureStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 34.1 || value > 42.9)
    return 5
  return value > 41 ? 4 : value > 39 ? 3 : value > 38 ? 2 : value >= LOW_FEVER ? 1 : 0
}

/** 0 is low, 1 normal, and 2 to 4 are the degrees of high. What is no number counts as normal. */
export function bloodPressureStep(figure: Figure, steps: number[]) {
  const value = Number(figure)
  return Number.isNaN(value) ? 1 : steps.filter(start => value >= start).length as VitalSignStatus
}

export const getBloodPressureStatusText = textOf(['正常', '低血压', '1级高血压', '2级高血压', '3级高血压'])
/** The higher of the two degrees decides; a pressure is low only where neither half is high. */
export function getBloodPressureStatus(systolic: Figure, diastolic: Figure): VitalSignStatus {
  const [lower, higher] = [bloodPressureStep(systolic, SYSTOLIC_STEPS), bloodPressureStep(diastolic, DIASTOLIC_STEPS)].sort()
  return higher > 1 ? higher : lower === 0 ? 1 : 0
}

export const getRespirationStatusText = textOf(['正常', '呼吸过缓', '呼吸过速', '无效数据'])
export function getRespirationStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  if (value < 8 || value > 60)
    return 3
  return value < respirationRange.min ? 1 : value > respirationRange.max ? 2 : 0
}

export const getBloodOxygenStatusText = textOf(['正常', '低血氧', '供氧不足'])
export function getBloodOxygenStatus(figure: Figure): VitalSignStatus {
  const value = Number(figure)
  return value < SEVERE_LACK_OF_OXYGEN ? 1 : value < bloodOxygenRange.min ? 2 : 0
}
