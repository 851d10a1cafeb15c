// What a body weight means, and the target that a weight plan starts from.
export interface BmiGrade {
  name: string
  color: string
}

/** Each from its lower bound on. */
export const BMI_BANDS = [
  { from: 0, name: '偏低', color: '#38ADFE' },
  { from: 18.5, name: '正常', color: '#26D69F' },
  { from: 24, name: '超重', color: '#FED714' },
  { from: 28, name: '肥胖', color: '#FC7867' },
]

const NO_GRADE: BmiGrade = { name: '', color: '#26D69F' }

const squareMetres = (heightCm: unknown) => (Number(heightCm) / 100) ** 2

/** To two decimals; 0 without a height or a weight. Fields may be handed over as they were typed. */
export function bmiOf(heightCm: number | string, weightKg: number | string) {
  const bmi = Number(weightKg) / squareMetres(heightCm)
  return Number.isFinite(bmi) ? Number(bmi.toFixed(2)) : 0
}

/** Without a name when there is no BMI. */
export function gradeBmi(bmi: number | string | null | undefined): BmiGrade {
  const value = Number(bmi)
  const { name, color } = (value > 0 && BMI_BANDS.filter(({ from }) => value >= from).slice(-1)[0]) || NO_GRADE
  return { name, color }
}

/** The normal weights of a height, as texts in kg, and the middle of them. */
export function planTarget(heightCm: number) {
  const [low, high] = [18.5, 24].map(bmi => bmi * squareMetres(heightCm))
  return { low: low.toFixed(2), high: high.toFixed(2), target: Number(((low + high) / 2).toFixed(1)) }
}

export const RULER_PX_PER_UNIT = 20

/** What lies under the pointer in the middle of a ruler, to half a unit. `offset` is where its 0 lies. */
export const rulerValue = (canvasWidth: number, offset: number) => Math.round((canvasWidth / 2 - offset) / RULER_PX_PER_UNIT * 2) / 2
