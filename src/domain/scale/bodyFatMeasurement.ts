/**
 * One weighing, as the app sends it to be saved. The scale's maker has worked the indices out:
 * those that it didn't give are missing, as all but the weight and the BMI are for someone with shoes on.
 */
export interface BodyFatMeasurement {
  userId?: number
  mac?: string
  /** The MAC without its colons. */
  sn?: string
  /** In seconds. */
  timestamp: number
  /** In ohms. */
  resistance?: number
  /** In kg. */
  weight?: number
  bmi?: number
  bodyScore?: number
  /** The code of a body shape. */
  bodyStyle?: number
  bodyAge?: number
  /** In kcal a day. */
  basalMetabolism?: number
  visceralFatLevel?: number

  // In per cent of the weight
  /** Body fat. */
  pbf?: number
  subcutaneousFat?: number
  /** Skeletal muscle. */
  muscle?: number
  water?: number
  protein?: number

  // In kg
  /** Body fat. */
  bfm?: number
  /** All that is not fat. */
  ffm?: number
  muscleMass?: number
  bone?: number
  muscleControl?: number
  fatControl?: number
}
