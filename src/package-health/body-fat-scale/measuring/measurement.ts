/*
 * Flattens a scale result into the app's own measurement record, renaming fields on the way.
 * Either half of the result may be missing and then counts as empty, so the fields taken from it
 * come out undefined instead of throwing.
 */
import type { ScaleMeasure, ScaleReading, ScaleResult } from '../business/records'
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'

/**
 * Rounds down, so 1999 ms gives 1. A measure without a usable time is stamped with the current
 * time below.
 */
const seconds = (time: number) => Math.floor(time / 1000)

/** What the cloud didn't work out is left out. */
export function bodyFatMeasurementOf(result: Partial<ScaleResult>, userId?: number): BodyFatMeasurement {
  const measure: Partial<ScaleMeasure> = result.measure ?? {}
  const reading: Partial<ScaleReading> = result.scaleData ?? {}
  const mac = measure.device?.mac
  return {
    userId,
    sn: mac?.replace(/:/g, ''),
    mac,
    resistance: reading.resistance50,
    weight: measure.weight,
    bmi: measure.bmi,
    basalMetabolism: measure.bmr,
    bodyScore: measure.score,
    bodyStyle: measure.bodyShape,
    pbf: measure.bodyfat,
    bfm: measure.bodyfatMass,
    muscle: measure.muscle,
    bone: measure.bone,
    water: measure.water,
    ffm: measure.lbm,
    bodyAge: measure.bodyAge,
    muscleControl: measure.sinewControl,
    fatControl: measure.fatControl,
    muscleMass: measure.muscleMass,
    visceralFatLevel: measure.visfat,
    protein: measure.protein,
    subcutaneousFat: measure.subfat,
    timestamp: seconds(Number(measure.time) || Date.now()),
  }
}
