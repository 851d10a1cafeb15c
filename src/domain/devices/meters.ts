/** The `deviceType` of a measuring device that is bound to an account. */
export enum MeterKind {
  BloodPressureMeter = 1,
  Glucometer = 2,
  Scale = 3,
  ContinuousGlucoseMonitor = 4,
}

export interface BoundMeter {
  /** The serial number. */
  sn: string
}
