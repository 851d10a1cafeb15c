/*
 * Turns a scale's reading into a body measurement by way of the cloud. The configuration and the
 * user's age select the computation; each one builds a request, posts it through the protocol's
 * native layer, converts the answer and tells the listener. The algorithm choice is made at
 * construction and kept in `sdkObj`, while `lastMeasurementTime` is set at the start of each
 * computation and stamps both request and measure. Indices that a scale has worked out by itself
 * use the same converters without a request. Uploading stored records is a separate path that
 * reports by its own event.
 */
import type { ScaleUser } from '../api/config'
import type { ScaleProtocolBase } from '../protocol/ScaleProtocolBase'
import type { ScaleAlgorithmParams, ScaleMeasure, ScaleReading, ScaleStoredRecord } from './records'
import { decodeScaledWeight, decodeTenths } from '../vocabulary/bytes'
import { ScaleSdkError } from '../vocabulary/errors'
import { ageOf } from '../vocabulary/person'
import { ScaleSdkComponent } from '../vocabulary/ScaleSdkComponent'
import { chooseAlgorithm } from './algorithmParams'
import { formatScaleData, makeEigthMeasures, makeMeasures } from './measures'
import { classicRequest, hasEightElectrodes, newRequest, storedDataRequest, teenagerRequest } from './requests'
import { teenagerReportOf } from './teenagerReport'

const ADULT = 18

/**
 * Untyped, so a field that the cloud leaves out shows up only when it is read.
 */
type Answer = Record<string, any>

/** Makes a measurement of what a protocol has read, with the vendor's cloud. One for each connection. */
export class ScaleBiz extends ScaleSdkComponent {
  logContextId = 'ScaleBiz'
  /** Divides raw weights. */
  weightScale = 100
  sdkObj: ScaleAlgorithmParams
  /** When the last computation was asked for. */
  lastMeasurementTime = new Date()

  /**
   * The protocol must already have its device, operation and configuration, because the algorithm
   * is chosen from them here.
   */
  constructor(private readonly protocol: ScaleProtocolBase) {
    super(protocol)
    this.sdkObj = this.prepareDeviceProp()
  }

  get bleDevice() {
    return this.protocol.bleDevice
  }

  /**
   * Has to be called again for a later change of the user's shape, goal or method, or of the model
   * list, to reach `sdkObj`. It may also mark the operation's user as an athlete.
   */
  prepareDeviceProp() {
    this.log('去匹配设备', this.bleDevice.modelId)
    this.sdkObj = chooseAlgorithm(this.bleDevice.modelId, this.operation, this.config)
    this.log('配置的SDK', this.sdkObj)
    return this.sdkObj
  }

  /** Once for each completed weighing. Resolves with nothing where the result comes by event, or not at all. */
  async fetchScaleData(reading: ScaleReading): Promise<ScaleMeasure | undefined> {
    const { useServerAlgorithm, useNewAlgorithm, useTeenagerAlgorithm } = this.config
    // Nothing is sent and no event is emitted from here.
    if (!useServerAlgorithm)
      return undefined
    // Comes before the question of age, so with the older algorithm a teenager is measured like
    // anyone else.
    if (!useNewAlgorithm)
      return this.fetchClassicData(reading)
    if (!useTeenagerAlgorithm || ageOf(this.user) >= ADULT)
      return this.newFetchScaleData(reading)
    // Its failure has reached the listener.
    this.fetchTeenagerReportData(reading).catch(() => {})
  }

  newFetchScaleData(reading: ScaleReading) {
    const url = hasEightElectrodes(this.bleDevice) ? this.config.eightAlgorithmUrl : this.config.newAlgorithmUrl
    // The request is built inside `compute`, not here: it then carries the new measurement time,
    // and an error in building it reaches the listener like any other.
    return this.compute(url, () => newRequest(this.measured(reading)), ['20000', '200'], ({ data }) => {
      const response = data.result_data_ve as Answer
      return this.deliver(reading, response, this.formatScaleData(response))
    })
  }

  fetchTeenagerReportData(reading: ScaleReading) {
    return this.compute(this.config.teenagerAlgorithmUrl, () => teenagerRequest(this.measured(reading)), ['20000', '200'], ({ data }) =>
      this.protocol.emitEvent('onGetTeenagerData', teenagerReportOf(data.younger_report, reading.height)))
  }

  /** Never fails: the listener hears how it went. */
  async uploadStoredData(records: ScaleStoredRecord[]) {
    let isSuccess = true
    try {
      // Inside the try, so that records which cannot be turned into a request also count as a
      // failed upload.
      const data = storedDataRequest(records, this.bleDevice, this.config, this.sdkObj.encryptKey)
      this.log('上传存储数据', data)
      await this.post(this.config.uploadStoredDataUrl, data)
    }
    catch (error) {
      this.log('上传存储数据失败', error)
      isSuccess = false
    }
    this.protocol.emitEvent('uploadStoredDataResult', { isSuccess })
  }

  prepareData(indices: Answer) {
    return this.makeMeasures(indices, false)
  }

  /** Of the indices that a scale has worked out by itself. Takes a bone times 10, and a metabolic rate divided by 10. */
  prepareWspMeasureData(indices: Answer) {
    return this.makeMeasures(indices, true)
  }

  prepareEightWspMeasureData(indices: Answer) {
    return this.makeEigthMeasures(indices, true)
  }

  makeMeasures(indices: Answer, isOfScale: boolean) {
    // Undefined leaves the choice of indices to the flags in the answer, whereas a flag of the
    // model, even 0, decides by itself.
    const bodyIndexFlag = this.config.useSdk ? this.sdkObj.bodyIndexFlag : undefined
    return this.withOrigin(makeMeasures(indices, { isOfScale, bodyIndexFlag, time: this.lastMeasurementTime }))
  }

  makeEigthMeasures(indices: Answer, withFittingValue: boolean) {
    return this.withOrigin(makeEigthMeasures(indices, { withFittingValue, time: this.lastMeasurementTime }))
  }

  formatScaleData(answer: Answer) {
    return this.withOrigin(formatScaleData(answer))
  }

  decodeWeight(high: number, low: number) {
    // With the scale of 100, a raw 7450 is 74.5.
    return decodeScaledWeight(high, low, this.weightScale)
  }

  decodeHeight(high: number, low: number) {
    return decodeTenths(high, low)
  }

  /** Tries the cloud without a scale. */
  fakeRequest(weight: number) {
    // Takes the same path as a real weighing, with its request and its events.
    return this.fetchScaleData({ weight, resistance50: 500, resistance500: 500, hasResistance: 1 })
  }

  private get user() {
    // Lets the code that follows read fields of a user who is not set. `withOrigin` passes on the
    // operation's own value instead, null included.
    return this.operation.user ?? {} as ScaleUser
  }

  private measured(reading: ScaleReading) {
    const { bleDevice: device, user, operation, config, lastMeasurementTime: time } = this
    return { reading, device, user, operation, config, time }
  }

  private withOrigin<Values extends object>(values: Values) {
    // The values come last, so one named `user` or `device` would win.
    return { user: this.operation.user, device: this.bleDevice, ...values }
  }

  private fetchClassicData(reading: ScaleReading) {
    if (reading.resistance20_trunk && this.operation.hmac)
      this.log('存在拟合值')
    return this.compute(this.config.algorithmUrl, () => classicRequest(this.measured(reading)), ['200'], ({ resultData }) => {
      // A trunk impedance that is neither missing nor 0 marks an eight-electrode reading.
      const measure = reading.resistance20_trunk ? this.prepareEightWspMeasureData(resultData) : this.prepareData(resultData)
      // Clears the caller's own reading, after the request has gone out with the real values and
      // before the listener gets it. `hasResistance` keeps its value, as its name does not start
      // with the prefix.
      for (const name of Object.keys(reading).filter(name => name.startsWith('resistance')))
        Object.assign(reading, { [name]: 0 })
      return this.deliver(reading, resultData, measure)
    })
  }

  private deliver(scaleData: ScaleReading, response: Answer, computed: ScaleMeasure) {
    // A height that is missing or 0 spreads nothing, so `stature` is then absent.
    const measure: ScaleMeasure = { ...computed, ...scaleData.height && { stature: scaleData.height } }
    this.protocol.emitEvent('onGetScaleData', { response, measure, scaleData, sdkObj: this.sdkObj })
    return measure
  }

  private async compute<Result>(url: string, makeRequest: () => object, accepted: string[], read: (answer: Answer) => Result) {
    // Must precede `makeRequest` and `read`, which both take the time from this field.
    this.lastMeasurementTime = new Date()
    try {
      const data = makeRequest() as Record<string, unknown>
      this.log('上传测量数据', data)
      this.protocol.emitEvent('onStartFetchScaleData', data)
      const answer = await this.post(url, data)
      // The code may come as a number or a string. A missing answer becomes "undefined", which is
      // not accepted either.
      if (!accepted.includes(String(answer?.code))) {
        this.log('上传测量数据失败', answer?.data)
        // Caught just below, where the answer becomes the cause of the error.
        throw answer
      }
      return read(answer)
    }
    catch (cause) {
      // Covers building, sending, a refused code and reading the answer alike. The event is
      // emitted here once, so a caller that catches the error need not report it again.
      const error = new ScaleSdkError('SEND_MEASURE_DATA_FAILED', cause)
      this.protocol.emitEvent('onFetchScaleDataFail', error)
      throw error
    }
  }

  private post(url: string, data: object) {
    return this.protocol.bleNative.sendHttpRequest({ url, method: 'POST', data })
  }
}
