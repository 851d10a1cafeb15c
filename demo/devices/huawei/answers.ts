// What a Huawei watch answers through the wear kit. The app never looks into a history record, so each is a plain `Measurement`.
import type { MeasuredType } from '../../server/data/readings/measurement'
import type { Watch } from '../watches'
import type { HuaweiKitResult, WearKitFields, WearKitMethod } from '@/platform/huaweiWear'
import { storedIn } from '../sensors'

type Span = WearKitFields['getHistoryTempData']
/**
 * `watchAnswers` must have an entry for each method left here, so a method added to
 * `WearKitMethod` fails the type check until it is answered or excluded.
 */
export type WatchMethod = Exclude<WearKitMethod, 'connectDevice' | 'disconnectDevice' | 'unbindDevice' | 'getDeviceList'>

const RECORDS_PER_FRAME = 500
const NO_SLEEP_DATA = 144001

const FACTORY_SETTINGS = {
  autoLightScreen: 1,
  sedentaryReminder: 0,
  bloodOxygenAlarm: 0,
  bloodOxygenAlarmVal: 90,
  maxHeartRateAlarm: 0,
  maxHeartRateAlarmVal: 120,
  minHeartRateAlarm: 0,
  minHeartRateAlarmVal: 40,
}
type Settings = typeof FACTORY_SETTINGS

const ok = (message?: unknown): HuaweiKitResult => ({ resultCode: 0, message })
const accept = () => ok()

function read(...names: (keyof Settings)[]) {
  // Only a setting that was never written falls back to the factory's. A stored 0 counts, so
  // `autoLightScreen` stays off once it is switched off, though its default is 1.
  return (watch: Watch) => ok(Object.fromEntries(names.map(name => [name, watch.memory[name] ?? FACTORY_SETTINGS[name]])))
}

function write(watch: Watch, settings: Partial<Settings>) {
  Object.assign(watch.memory, settings)
  return ok()
}

function recordsIn(watch: Watch, { startTime, endTime }: Span, ...types: MeasuredType[]) {
  // `storedIn` is given only the start, so the end is applied here, and a record at exactly
  // `endTime` still belongs. The records come type by type, not merged by time.
  return types.flatMap(type => storedIn(watch, type, startTime)).filter(({ time }) => time <= endTime)
}

function history(type: MeasuredType) {
  return (watch: Watch, span: Span) => {
    const records = recordsIn(watch, span, type)
    // An empty span is still a success, with result code 0: only the message tells that there is
    // nothing.
    return ok(records.length ? { data_list: records } : 'NO_DATA')
  }
}

function routineFrames(watch: Watch, span: Span) {
  // The other model tells the stress as its emotional health.
  const records = recordsIn(watch, span, 'heartRate', 'bloodOxygen', 'steps', ...watch.model === 'HUAWEI-H9D20' ? ['stress'] as const : [])
  const frames = []
  // `splice` empties `records` as it goes, and the check comes after it. So 1200 records make
  // frames of 500, 500 and 200, exactly 500 make one, and none at all still make one empty frame
  // before the closing one.
  do frames.push(ok({ funcName: 'routineHealthData', value: { data_frame_list: records.splice(0, RECORDS_PER_FRAME) } }))
  while (records.length)
  return [...frames, ok({ funcName: 'finished' })]
}

/** A list is an answer in several frames. */
export const watchAnswers: { [Method in WatchMethod]: (watch: Watch, fields: WearKitFields[Method]) => HuaweiKitResult | HuaweiKitResult[] } = {
  getBatteryInfo: () => ok('85%'),
  setDeviceUserInfo: accept,

  setCoreSleepEnable: accept,
  setPulseWaveSwitch: accept,
  setStressAutoMeasureEnable: accept,
  setEmotionalHealthSwitch: accept,
  setSleepBreathePauseActivate: accept,
  setSleepBreathePauseSwitch: accept,
  setAutoSpo2MeasureEnable: accept,
  setContinueMeasureHeartRateEnable: accept,
  setEnableHwhealth: accept,

  getAutoLightScreenSwitch: read('autoLightScreen'),
  // Switches are kept as 1 or 0, like the factory settings, because `read` hands out what is in
  // the memory unchanged.
  setAutoLightScreenEnable: (watch, { enabled }) => write(watch, { autoLightScreen: Number(enabled) }),
  getSedentaryReminderSwitch: read('sedentaryReminder'),
  setActivityReminderEnable: (watch, { enabled }) => write(watch, { sedentaryReminder: Number(enabled) }),
  getBloodOxygenAlarm: read('bloodOxygenAlarm', 'bloodOxygenAlarmVal'),
  setBloodOxygenDownRemind: (watch, { downLimit, remindEnable }) => write(watch, { bloodOxygenAlarm: remindEnable, bloodOxygenAlarmVal: downLimit }),
  getRestingHeartRateHighAlarm: read('maxHeartRateAlarm', 'maxHeartRateAlarmVal'),
  getRestingHeartRateLowAlarm: read('minHeartRateAlarm', 'minHeartRateAlarmVal'),
  // Both limits come through this one method: any type but `raise` sets the lower one. The other
  // limit keeps its values, since `write` touches only the names it is given.
  setHeartRateRemind: (watch, { type, enable, number }) => write(watch, type === 'raise'
    ? { maxHeartRateAlarm: Number(enable), maxHeartRateAlarmVal: number }
    : { minHeartRateAlarm: Number(enable), minHeartRateAlarmVal: number }),

  getHistoryRoutineHealthData: routineFrames,
  getHistoryCoreSleepData(watch, span) {
    const statusInDayArr = recordsIn(watch, span, 'sleep')
    // Sleep differs from the other histories: an empty span has a result code of its own instead
    // of `NO_DATA` under code 0.
    return statusInDayArr.length ? ok({ errCode: 0, statusInDayArr }) : { resultCode: NO_SLEEP_DATA, message: '无数据' }
  },
  getHistoryNibpData: history('bloodPressure'),
  getHistoryTempData: history('temperature'),
  getHistorySleepBreathePauseData: history('apnoea'),
  getHistoryPulseWaveArrhythmiaAnalysisData: history('pulseRhythm'),
  getHistoryEmotionalHealthData: history('stress'),
}
