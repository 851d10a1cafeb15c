// The vendor's SDK: it passes the app's calls to the simulated X5 or ET620 whose link it was handed.
import type { DeviceLink } from '../devices/central'
import type { SimulatedVeepoo } from '../devices/veepoo'
import type { ValueChange } from '@/platform/ble'
import type * as Real from '@/platform/veepoo'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { answerDelay, linkTo, valueChanges } from '../devices/central'
import { isReadIgnored, radio } from '../devices/switches'
import * as phone from './ble'
import { onAppEnd, onPhoneReset } from './controls'
import { offerPlugin } from './plugin'

export * from '@/platform/veepoo'

type Listener = (notification: Real.VeepooNotification) => void

const PLOT_POINTS = 200
const CONNECT_TIMEOUT_MS = 10_000

/**
 * Set by `handoverService` and emptied by `forgetApp`; while it is undefined, `callWatch` drops
 * what it gets.
 */
let handedOver: { link: DeviceLink, watch: SimulatedVeepoo } | undefined
// The worst that the app must expect of the SDK: every listener it was ever given keeps hearing.
const monitors: Listener[] = []
const ecgListeners: Listener[] = []

/** These outlive everything, since the app gives them only once. */
const valueListeners: Parameters<typeof Real.veepooSdkBridge.addBleNotificationListener>[] = []
let stopListening = () => {}

function passValue(change: ValueChange) {
  // The id goes through `fullUuid` first, because a change is compared by the id it carries and
  // the app may have registered another form of it.
  valueListeners.forEach(([id, listener]) => fullUuid(id) === change.characteristicId && listener(undefined, change))
}

const connections: typeof Real.veepooSdkBridge = {
  startScan(listener) {
    stopListening()
    // The former scan's listener is ended first, so that a restarted scan doesn't report through
    // two of them. Devices found together are passed on one by one, each in an array of its own.
    stopListening = phone.onDevicesFound(devices => devices.forEach(device => listener([device])))
    phone.startDiscovery({ allowDuplicatesKey: true }).catch(() => {})
  },
  stopScan(listener) {
    stopListening()
    phone.stopDiscovery().then(listener, listener)
  },
  connectDevice(device, listener) {
    valueChanges.add(passValue)
    listener({ message: 'connecting' })
    // The listener hears of success only after the handover has answered, so calls to the watch
    // find `handedOver` set. A failed connection passes its own fields along beside `connection:
    // false`.
    phone.connect(device.deviceId, CONNECT_TIMEOUT_MS).then(
      () => connections.handoverService(device, () => listener({ connection: true })),
      failure => listener({ connection: false, ...failure }),
    )
  },
  addBleNotificationListener: (...listener) => void valueListeners.push(listener),
  handoverService({ deviceId }, done) {
    const link = linkTo(deviceId)
    // Having `answers` is what marks a device as one that this SDK can talk to, and the cast below
    // relies on it.
    if (!link || !('answers' in link.device))
      throw new Error('handoverService:fail no connection')
    handedOver = { link, watch: link.device as SimulatedVeepoo }
    link.after(answerDelay(), () => done({ connection: true }))
  },
  notifyMonitor: listener => void monitors.push(listener),
  notifyECG: listener => void ecgListeners.push(listener),
}

/** Some settings are read and written by the same call. */
const isSettingRead = (call: string, record = {}) => /Read(?:DeviceUnit|AlarmClock)/.test(call) || Object.values(record).includes('read')

function callWatch(call: Real.VeepooDeviceCall, record?: object) {
  // Such a call gets no answer and no error, so the app has to notice the silence itself.
  // `isReadIgnored` is asked only when the call reads a setting.
  if (!handedOver?.link.isOpen || radio.isSilent || (isSettingRead(call, record) && isReadIgnored()))
    return
  const { link, watch } = handedOver
  // Drawn once for each call, so that all notifications of one call are held back equally long.
  const delay = answerDelay()
  // The watch works on a copy, so it can't change the app's record, nor see what the app changes
  // in it later.
  watch.answers[call](structuredClone(record), {
    after: link.after,
    notify(notification) {
      // Copied at once rather than when it is delivered, so what the watch changes during the
      // delay doesn't show in it.
      const copy = structuredClone(notification)
      const listeners = notification.name === 'ecg波形数据' ? ecgListeners : monitors
      // Silence is looked up again on delivery: a radio that goes silent during the delay still
      // swallows the answer.
      link.after(delay, () => radio.isSilent || listeners.forEach(listener => listener(copy)))
    },
  })
}

/**
 * Dropping the first interval makes `index` point at the one before: 80, 82, 90 gives 2 and 8.
 */
const jumpsOf = (intervals: number[]) => intervals.slice(1).map((interval, index) => Math.abs(interval - intervals[index]))
/**
 * A share of 0.5 gives 3 stars, and even a share of 0 keeps one.
 */
const starsFor = (share: number) => Math.max(1, Math.round(5 * share))
const shareWithin = (intervals: number[], limit: number) => jumpsOf(intervals).filter(jump => jump <= limit).length / intervals.length

const computations: Real.VeepooComputations = {
  veepooGetDiseaseTextManager: ({ heartRate = 0 }) => heartRate > 100 ? '窦性心动过速' : heartRate < 60 ? '窦性心动过缓' : '窦性心律',
  veepooGetLorentzScatterPlotData(intervals) {
    // Takes every so many pairs to stay within the limit: 450 intervals give a step of 3, and
    // their 449 pairs leave 150 points.
    const step = Math.ceil(intervals.length / PLOT_POINTS)
    return { content: intervals.slice(1).map((next, index) => ({ x: intervals[index] * 10, y: next * 10 })).filter((_, index) => index % step === 0) }
  },
  veepooGetLorentzScatterPlotStarIndex: intervals => ({ content: [2, 4, 6, 8].map(limit => starsFor(shareWithin(intervals, limit))) }),
  // For 80, 82, 90, 91 the jumps are 2, 8 and 1. Two are within 5, and 2 of 4 intervals gives 50.
  VeepooGetHrvHeartHealthScore: intervals => ({ content: { code: Math.round(100 * shareWithin(intervals, 5)) } }),
}

offerPlugin('Veepoo', new Proxy({ ...connections, ...computations, setLevel() {} }, {
  // A name that isn't found among the connections and computations becomes a call to the watch, so
  // new watch calls need no entry here.
  get: (own, call) => Reflect.get(own, call) ?? ((record?: object) => callWatch(call as Real.VeepooDeviceCall, record)),
}))

function forgetApp() {
  handedOver = undefined
  stopListening = () => {}
  monitors.length = ecgListeners.length = 0
}

onAppEnd(forgetApp)
onPhoneReset(forgetApp)
