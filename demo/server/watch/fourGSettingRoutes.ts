/*
 * Stores what the app sets on a 4G watch and lists it again. Each route works on the one row that
 * `keptFor` finds or creates for the signed-in user, and changes it in place. Numbers in the
 * parameters pass through `numbersIn`, which refuses a missing or malformed one before anything is
 * stored. The heart rate alarms exist in two forms side by side, and the model of the watch
 * decides which of them is listed.
 */
import type { Person } from '../data/people'
import type { Call, Routes } from '../endpoint'
import type { Lite4GHeartRateWarning, Lite4GMedicineReminder, Lite4GRangeHeartRateWarning, Lite4GSettings } from '@/domain/watch/lite4G'
import { Lite4GSettingType } from '@/domain/watch/lite4G'
import { refuse } from '../endpoint'
import { keepUpload } from '../files/routes'
import { guardStatusOf } from '../safety/guarding'
import { table } from '../state'

/**
 * Both forms of heart rate alarm are kept for every wearer, whatever the model.
 */
interface Kept {
  personId: number
  settings: Lite4GSettings
  heartRateAlarms: Lite4GHeartRateWarning[]
  heartRateRange: Lite4GRangeHeartRateWarning
  /** 1 is on. */
  warningSms: number
  /** The address of what the wearer signed when he switched the SMS off. */
  signature?: string
}

/** These take an upper and a lower limit, the others up to three single ones. */
const MODELS_WITH_RANGE = ['H18', 'H19', 'ZE12']
const MOST_MEDICINES = 5
const WARNING_SMS = 1

const kept = table<Kept>()

/**
 * Builds new objects on each call, because the routes change them in place; a shared constant
 * would carry one wearer's settings over to another.
 */
function newlyWorn(personId: number): Kept {
  return {
    personId,
    settings: {
      disturb: 1,
      noonDisturb: 0,
      water: { state: 0 },
      sit: { state: 1 },
      raiseArm: { state: 0 },
      medicine: [{ state: 0, medicationName: '苯磺酸氨氯地平片', medicationRemindTime: ['08:00'] }],
      sport: { state: 0, step: 6000 },
      ooValue: { state: 0, times: 3, intervalTime: 60 },
      temp: { state: 1, times: 3, intervalTime: 60 },
      light: 2,
      screen: 2,
    },
    // The alarm while exercising was never set.
    heartRateAlarms: [{ hrState: 0, value: 120, state: 0, remindCount: 3, intervalTime: 60 }, { hrState: 1, value: 45, state: 1, remindCount: 3, intervalTime: 60 }],
    heartRateRange: { high: 128, low: 48, interval: 60, state: 0, times: 3 },
    warningSms: 1,
  }
}

function keptFor({ id, watchType }: Person) {
  if (watchType !== 1)
    refuse('您还没有绑定4G手表')
  // `push` returns the new length, so one less is the index of the new row. Callers get the stored
  // row itself, and what they assign to it stays.
  return kept.find(({ personId }) => personId === id) ?? kept[kept.push(newlyWorn(id)) - 1]
}

/** The fields of a query, which are texts. */
function numbersIn<Name extends string>(params: Call<Person>['params'], ...names: Name[]) {
  // `Number('')` would be 0, so an empty text is made `undefined` first and is refused. The text
  // '0' isn't empty and passes as 0.
  const entries = names.map(name => [name, Number.isFinite(Number(params[name] || undefined)) ? Number(params[name]) : refuse(`参数${name}有误`)])
  return Object.fromEntries(entries) as Record<Name, number>
}

/**
 * Each function returns only the part that changes. It replaces a nested object whole, so where
 * there is more than a state the rest has to be copied.
 */
const switches: Record<Lite4GSettingType, (state: number, settings: Lite4GSettings) => Partial<Lite4GSettings>> = {
  [Lite4GSettingType.QuietAllDay]: state => ({ disturb: state }),
  [Lite4GSettingType.QuietNoon]: state => ({ noonDisturb: state }),
  [Lite4GSettingType.Drinking]: state => ({ water: { state } }),
  [Lite4GSettingType.Sedentary]: state => ({ sit: { state } }),
  // With 3 times and an interval of 60 stored, switching on changes the state to 1 and keeps both
  // numbers.
  [Lite4GSettingType.BloodOxygen]: (state, { ooValue }) => ({ ooValue: { ...ooValue, state } }),
  [Lite4GSettingType.Temperature]: (state, { temp }) => ({ temp: { ...temp, state } }),
  [Lite4GSettingType.RaiseArm]: state => ({ raiseArm: { state } }),
}

/** What the app sets on a 4G watch goes through here: the watch fetches it over the mobile network. */
export const fourGSettings: Routes = {
  'GET lite/lite4G/list': ({ user }): Lite4GSettings | null => {
    // Null tells the app that there is nothing to set; `keptFor` would refuse the call instead.
    if (user.watchType !== 1)
      return null
    const { settings, heartRateAlarms, heartRateRange } = keptFor(user)
    // The range is wrapped in a list so that `heartRate` is a list for every model. The guard
    // status is spread last and would win over a setting of the same name.
    return { ...settings, heartRate: MODELS_WITH_RANGE.includes(user.deviceType!) ? [heartRateRange] : heartRateAlarms, ...guardStatusOf(user) }
  },

  'GET lite/lite4G/lite4GSetting': ({ user, params }) => {
    const { type, state } = numbersIn(params, 'type', 'state')
    const { settings } = keptFor(user)
    // The type is looked up before anything is assigned, so an unknown one leaves the settings as
    // they were.
    const changeOf = switches[type as Lite4GSettingType] ?? refuse('没有这项设置')
    Object.assign(settings, changeOf(state, settings))
  },

  'GET lite/lite4G/sportSetting': ({ user, params }) => {
    const { state, value: step } = numbersIn(params, 'state', 'value')
    keptFor(user).settings.sport = { state, step }
  },

  'GET lite/lite4G/heartRateSetting': ({ user, params }) => {
    const { times: remindCount, ...alarm } = numbersIn(params, 'state', 'hrState', 'value', 'times', 'intervalTime')
    const mine = keptFor(user)
    // The alarm with the same `hrState` is dropped before the new one is added, which leaves one
    // of each kind. Setting `hrState` 1 on a new watch replaces the alarm at 45 and keeps the one
    // at 120.
    mine.heartRateAlarms = [...mine.heartRateAlarms.filter(({ hrState }) => hrState !== alarm.hrState), { ...alarm, remindCount }]
  },

  'GET lite/lite4G/ymHeartAlarmSetting': ({ user, params }) => {
    const range = numbersIn(params, 'state', 'high', 'low', 'interval', 'times')
    // Equal limits are refused too, since they would leave no range between them.
    if (range.low >= range.high)
      refuse('心率下限需小于上限')
    keptFor(user).heartRateRange = range
  },

  'POST lite/lite4G/useMedicineSetting': ({ user, params }) => {
    const medicine: Lite4GMedicineReminder[] = params.medicationList ?? []
    // The list replaces the former one as a whole. It needs one to five medicines, each with a
    // name and at least one time, so reminders can't be cleared with an empty list.
    if (!medicine.length || medicine.length > MOST_MEDICINES || medicine.some(({ medicationName, medicationRemindTime }) => !medicationName || !medicationRemindTime?.length))
      refuse('用药提醒参数有误')
    keptFor(user).settings.medicine = medicine
  },

  'GET lite/lite4G/lightSetting': ({ user, params }) => void (keptFor(user).settings.light = numbersIn(params, 'type').type),
  'GET lite/lite4G/screenSetting': ({ user, params }) => void (keptFor(user).settings.screen = numbersIn(params, 'type').type),

  'GET customer/smsInform/list': ({ user }) => user.watchType === 1 ? { [WARNING_SMS]: keptFor(user).warningSms } : null,

  'POST customer/smsInform/setting': (call) => {
    const { type, state } = numbersIn(call.params, 'type', 'state')
    if (type !== WARNING_SMS)
      refuse('没有这项设置')
    const mine = keptFor(call.user)
    // Any state but 1 counts as off and needs the signature file. Without it the call ends here,
    // before `warningSms` is changed. Switching on again leaves the old signature in place.
    if (state !== 1)
      mine.signature = call.params.file ? keepUpload(call) : refuse('关闭预警短信需要您的签名')
    mine.warningSms = state
  },
}
