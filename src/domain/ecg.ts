/** What is saved of a measurement. A watch that only draws the wave leaves all but the heart rate null. */
export interface EcgMeasurement {
  /** The result in words: the watch's own, or the grade of the heart rate. */
  state: string
  /** The picture of the whole wave: a whole address, a path on the API host, or a file of the phone. */
  fileUrl?: string
  /** The heart rate. */
  hrData: number | null
  hrvData?: number | null
  dbpData?: string
  respiratoryRate?: number | null
  qtc?: number | null
  diseaseRisk?: number | null
  pressureIndex?: number | null
  fatigueIndex?: number | null
  myocarditisRisk?: number | null
  coronaryHeartDisease?: number | null
  angiosclerosisRisk?: number | null
  riskParam32?: unknown
}

export interface EcgRecord extends EcgMeasurement {
  /** Milliseconds or a date text. */
  time: number | string
}
