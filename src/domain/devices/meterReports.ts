/** The assessment of one period of a continuous glucose monitor. */
export interface DynamicGlucoseReport {
  name: string
  createTime: string
  /** The address of its PDF. */
  filePath: string
  deviceSn: string
  dateRange: string
}

/** One examination by an infrared device. */
export interface InfraredRecord {
  /** The constitution that was found. */
  physique: string
  /** The main symptoms, and those that go with them. */
  mainMask: string
  subMask: string
  createTime: string
  /** The address of its PDF. */
  reportUrl: string
}
