import type { ScaleIndices, ScaleReading, ScaleStoredRecord } from '../business/records'
import { intToBytesLE, word16 } from '../vocabulary/bytes'
import { DualModeScale } from './DualModeScale'

/** The slot of whoever has none, and the code that opens it on every scale. */
const VISITOR = 170
const VISITOR_KEY = 9999
const NO_USER = 255

interface WeightPacket {
  isMeasuringFat: boolean
  isMeasuringHeart: boolean
  isStored: boolean
  isSteady: boolean
  isPregnant: boolean
  slot: number
  /** Missing when the packet is too short for it. */
  weighing?: { weight: number, time: Date, bmi?: number }
}

/** Two bytes, the low one first. */
export const wordAt = (bytes: number[], at: number) => word16(bytes[at + 1], bytes[at])

/** The year takes two bytes, all else one. */
export const timeAt = (bytes: number[], at: number) => new Date(Date.UTC(wordAt(bytes, at), bytes[at + 2] - 1, ...bytes.slice(at + 3, at + 7) as [number, number, number, number]))

export function bytesOfTime(time: Date) {
  return [...intToBytesLE(time.getUTCFullYear(), 2), time.getUTCMonth() + 1, time.getUTCDate(), time.getUTCHours(), time.getUTCMinutes(), time.getUTCSeconds()]
}

/**
 * A dual-mode scale that works out the indices by itself. It keeps what it has measured while no phone was there: those
 * records arrive before the first live one, and are then passed on together.
 */
export abstract class RecordingScale extends DualModeScale {
  /** Packets of the body composition that is arriving. It follows its weight. */
  bodyByteDataArr: number[][] = []
  /** The last steady weight, until a body composition has taken it. */
  partialScaleData: WeightPacket['weighing']
  isStoreData = false
  userIndex = NO_USER
  userFlag = false
  pregnantFlag = false
  historyRecords: ScaleStoredRecord[] = []
  /** Whether the listener hears of a measurement's progress beside its start. */
  protected readonly tellsProgress: boolean = true
  protected readonly uploadsRecords: boolean = true

  instanceScaleBiz() {
    super.instanceScaleBiz()
    if (!this.operation.userIndex && !this.operation.isRegisterUser)
      Object.assign(this.operation, { userIndex: VISITOR, userKey: VISITOR_KEY, isUpdateUser: true })
  }

  /** Passes the reading on, and gives the cloud's result where it was asked for one. */
  async dispatchSteadyData({ measure, scaleData, sdkObj }: ScaleStoredRecord): Promise<unknown> {
    const reading = { ...measure, ...scaleData, sdk: sdkObj }
    this.emitEvent('onGetRawScaleData', reading)
    if (this.config.useNewAlgorithm)
      return this.scaleBizImp.fetchScaleData(reading)
    this.emitEvent('onGetScaleData', { measure, scaleData: { ...scaleData, weight: measure.weight, resistance50: 0, resistance500: 0 }, sdkObj })
  }

  protected get isVisitor() {
    return this.operation.userIndex === VISITOR
  }

  protected handleWeight({ isMeasuringFat, isMeasuringHeart, isStored, isSteady, isPregnant, slot, weighing }: WeightPacket) {
    this.bodyByteDataArr = []
    this.isStoreData = isStored
    this.pregnantFlag = isPregnant
    this.userIndex = slot
    this.userFlag = slot !== NO_USER
    if (isMeasuringFat)
      this.tellStart('onStartMeasureFat', 'onMeasuringFat')
    else if (isMeasuringHeart)
      this.tellStart('onStartMeasureHeart', 'onMeasuringHeart')
    if (weighing && isSteady)
      this.partialScaleData = weighing
    else if (weighing)
      this.emitEvent('onGetUnsteadyWeight', { weight: weighing.weight })
  }

  /** The weight that the body composition belongs to. Were it used twice, a lost weight would be replaced by the one before. */
  protected takeWeight() {
    const weighing = this.partialScaleData
    this.partialScaleData = undefined
    return weighing
  }

  /** Takes a bone times 10, and a metabolic rate divided by 10. Fails without a weight. */
  protected recordIndices(indices: Partial<ScaleIndices> & { time?: Date, heartRate: number }, impedances: Pick<ScaleReading, 'resistance50' | 'resistance500'>) {
    const { userFlag, userIndex, pregnantFlag, scaleBizImp } = this
    const measure = scaleBizImp.prepareWspMeasureData({ ...this.takeWeight(), ...indices })
    this.takeRecord({ measure, scaleData: { ...impedances, userFlag, userIndex, pregnantFlag }, sdkObj: scaleBizImp.sdkObj })
  }

  protected takeRecord(record: ScaleStoredRecord) {
    if (this.isStoreData) {
      this.historyRecords.push(record)
      return
    }
    const stored = this.historyRecords
    this.historyRecords = []
    if (stored.length)
      this.emitEvent('onGetStoredDatas', [...stored])
    if (stored.length && this.config.useUploadStoredData && this.uploadsRecords)
      this.unawaited(this.scaleBizImp.uploadStoredData(stored))
    this.unawaited(this.dispatchSteadyData(record))
  }

  private tellStart(start: 'onStartMeasureFat' | 'onStartMeasureHeart', progress: 'onMeasuringFat' | 'onMeasuringHeart') {
    this.emitEvent(start)
    if (this.tellsProgress)
      this.emitEvent(progress)
  }
}
