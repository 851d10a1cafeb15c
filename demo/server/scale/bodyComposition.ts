interface Body {
  /** In kg and cm. */
  weight: number
  height: number
  age: number
  isMan: boolean
  /** In ohms, from foot to foot at 50 kHz. Fat conducts badly. */
  impedance?: number
}

/** Of someone who is as fat as his weight and age say. */
export const USUAL_IMPEDANCE = 500

const round = (value: number, decimals = 1) => Number(value.toFixed(decimals))

export const bmiOf = (weight: number, height: number) => round(weight / (height / 100) ** 2)

/** Waist and hips in cm, as a tape would measure them. */
export const girthsOf = (weight: number, isMan: boolean) => ({ waist: Math.round(isMan ? weight * 0.6 + 43 : weight * 0.5 + 43), hipSize: Math.round(weight * 0.4 + 68) })

/** The fourteen values of a body-fat scale, by rules of thumb. They stand in the order of `weightType`, which counts from 1. */
export function bodyCompositionOf({ weight, height, age, isMan, impedance = USUAL_IMPEDANCE }: Body) {
  const bmi = bmiOf(weight, height)
  const bodyFat = round(Math.max(5, 1.2 * bmi + 0.14 * age - (isMan ? 16.2 : 5.4) + 0.02 * (impedance - USUAL_IMPEDANCE)))
  const lean = weight * (1 - bodyFat / 100)
  const leanRate = 100 - bodyFat
  const bone = round(lean * 0.05)
  return {
    weight,
    bmi,
    bodyFat,
    water: round(leanRate * 0.72),
    skeletalMuscleRate: round(leanRate * 0.6),
    bmr: Math.round(370 + 21.6 * lean),
    muscleMass: round(lean - bone),
    bodyAge: Math.round(age + (bmi - 23) * 0.8),
    visceralFat: Math.max(1, Math.round(bmi * 0.7 + age * 0.06 - (isMan ? 12 : 14))),
    protein: round(leanRate * 0.225),
    bone,
    subcutaneousFat: round(bodyFat * 0.88),
    score: round(Math.max(40, 96 - Math.abs(bmi - 22) * 4)),
    fatFreeWeight: round(lean),
  }
}

export type BodyComposition = ReturnType<typeof bodyCompositionOf>
