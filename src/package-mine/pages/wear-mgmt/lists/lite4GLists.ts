/*
 * Feature tables of the 4G watches, whose rows all draw on one settings record instead of asking
 * the watch. From that record a row derives its state, its chosen option and the query for its
 * page. Rows with a `change` also write a new value through the API and name, in `settings`, the
 * part of the record that it alters. Shared rows are defined once, grouped into cards for each
 * model, and found by model code.
 */
import type { Lite4GFeature, Lite4GFeatures } from '../useLite4GFeatures'
import type { Lite4GSettings } from '@/domain/watch/lite4G'
import { ApiModel } from '@/api/model'
import { isOn4G, Lite4GSettingType, stateOf4G } from '@/domain/watch/lite4G'
import { subjects } from '../subjects'
import { WARNING_SMS } from '../useWarningSms'

const PAGES = '/package-mine/pages/wear-mgmt/4G'

/**
 * Two flags make four texts: { disturb: 0, noonDisturb: 1 } is on for the whole day only, because
 * 0 is on here.
 */
function quietText({ disturb, noonDisturb }: Lite4GSettings) {
  if (isOn4G(disturb))
    return isOn4G(noonDisturb) ? '全天/午休勿扰已启动' : '全天勿扰已启动'
  return isOn4G(noonDisturb) ? '午休勿扰已启动' : '已关闭'
}

/**
 * Anything but an array, such as null for a record without the field, counts as off instead of
 * throwing.
 */
const isAnyOn = (list: unknown) => Array.isArray(list) && list.some(({ state }) => isOn4G(state))

const disturb: Lite4GFeature = {
  ...subjects.disturb,
  page: `${PAGES}/disturb-mode`,
  query: ({ disturb, noonDisturb }) => ({ disturb, noonDisturb }),
  // Either flag turns the row on, in step with `quietText`, which says off only when both are off.
  isOn: ({ disturb, noonDisturb }) => isOn4G(disturb) || isOn4G(noonDisturb),
  stateText: quietText,
}

/**
 * The reminders that every model here has. `?.` lets a record without one of them read as off.
 */
const daily: Lite4GFeature[] = [
  { ...subjects.drinking, page: `${PAGES}/drinking-reminder`, query: ({ water }) => ({ state: water?.state }), isOn: ({ water }) => isOn4G(water?.state) },
  { ...subjects.sedentary, page: `${PAGES}/sedentary-reminder`, query: ({ sit }) => ({ state: sit?.state }), isOn: ({ sit }) => isOn4G(sit?.state) },
  { ...subjects.medication, page: `${PAGES}/medicate-reminder`, isOn: ({ medicine }) => isAnyOn(medicine) },
  { ...subjects.goal, label: '运动目标提醒', page: `${PAGES}/exercise-plan`, query: ({ sport }) => ({ sport: sport ?? {} }), isOn: ({ sport }) => isOn4G(sport?.state) },
]

/**
 * The models differ in the page they open, not in how the state is read.
 */
function heartRateOn(page: string): Lite4GFeature {
  return {
    ...subjects.heartRate,
    label: '心率预警提醒',
    page: `${PAGES}/${page}`,
    // The page gets an array even when the record holds null.
    query: ({ heartRate }) => ({ hrBean: heartRate ?? [] }),
    isOn: ({ heartRate }) => isAnyOn(heartRate),
  }
}

const heartRate = heartRateOn('hr-warning')
const heartRateRange = heartRateOn('hr-warning-new')
const bloodOxygen: Lite4GFeature = { ...subjects.bloodOxygen, label: '血氧预警提醒', page: `${PAGES}/so-warning`, query: ({ ooValue }) => ({ soBean: ooValue ?? {} }), isOn: ({ ooValue }) => isOn4G(ooValue?.state) }
/**
 * With `temp` null the page is opened with `tempBean={}`.
 */
const temperature: Lite4GFeature = { ...subjects.temperature, label: '体温预警提醒', page: `${PAGES}/temp-warning`, query: ({ temp }) => ({ tempBean: temp ?? {} }), isOn: ({ temp }) => isOn4G(temp?.state) }

const brightness: Lite4GFeature = {
  ...subjects.brightness,
  options: ['节能', '均衡', '高亮'].map((label, index) => ({ value: index + 1, label })),
  // `||` and not `??`: options count from 1, so a stored 0 matches none and falls back to the
  // first, too.
  chosen: ({ light }) => light || 1,
  change: { write: type => ApiModel.device.Screen4GLightSetting({ type, state: 0 }), settings: light => ({ light }) },
}

const screenOff: Lite4GFeature = {
  ...subjects.screenOff,
  label: '息屏时间',
  options: ['5秒', '10秒', '15秒', '30秒'].map((label, index) => ({ value: index + 1, label })),
  // The value is a position, not a duration: 3 stands for '15秒', and 3 is what gets written as
  // `type`.
  chosen: ({ screen }) => screen || 1,
  change: { write: type => ApiModel.device.Screen4GSetting({ type, state: 0 }), settings: screen => ({ screen }) },
}

const deviceInfo: Lite4GFeature = { ...subjects.deviceInfo, page: '/package-health-self/pages/device-detail/index', query: () => ({ deviceType: 'wearable' }) }

const raiseArm: Lite4GFeature = {
  ...subjects.raiseWrist,
  isOn: ({ raiseArm }) => isOn4G(raiseArm?.state),
  change: {
    // `stateOf4G` turns the switch into the record's own notation, in which on is not 1.
    write: isOn => ApiModel.device.Lite4GSetting({ type: Lite4GSettingType.RaiseArm, state: stateOf4G(!!isOn) }),
    // Must have the nested shape that `isOn` above reads, or the row would not follow the switch.
    settings: isOn => ({ raiseArm: { state: stateOf4G(!!isOn) } }),
    savedText: '设置成功',
  },
}

// These two are on at 1.
const safeArea: Lite4GFeature = { ...subjects.safeArea, page: '/package-mine/pages/area-setting/index', isOn: ({ geofenceStatus }) => Number(geofenceStatus) === 1 }
/**
 * `Number` accepts '1' as well as 1; an absent status gives NaN and so off.
 */
const fallAlarm: Lite4GFeature = { ...subjects.fall, page: '/package-mine/pages/area-fall-setting/index', isOn: ({ fallAlertStatus }) => Number(fallAlertStatus) === 1 }

/**
 * The X2, T2 and A2 tables hold this very array, so a row added here appears in all three.
 */
const screenCard = [WARNING_SMS, brightness, screenOff, deviceInfo]

const X2DeviceFeatures: Lite4GFeatures = { cards: [[disturb, ...daily], [heartRate, bloodOxygen, temperature], screenCard] }
const T2DeviceFeatures: Lite4GFeatures = { cards: [[disturb, ...daily], [heartRate, bloodOxygen], screenCard] }
/**
 * Follows the T2: a change to that table's cards reaches the A2 as well.
 */
const A2DeviceFeatures: Lite4GFeatures = { ...T2DeviceFeatures, onlyLabels: true }
/**
 * Differs from the T2 in its heart-rate page and in having no brightness or screen-off row.
 */
const H18DeviceFeatures: Lite4GFeatures = { cards: [[disturb, ...daily], [heartRateRange, bloodOxygen], [WARNING_SMS, deviceInfo]] }
const ZE12DeviceFeatures: Lite4GFeatures = { cards: [[raiseArm, disturb, safeArea, fallAlarm, ...daily], [heartRateRange, bloodOxygen]] }

/**
 * An unknown model code gives undefined, which the type makes callers deal with.
 */
export const lite4GLists: Record<string, Lite4GFeatures | undefined> = {
  X2: X2DeviceFeatures,
  A3: X2DeviceFeatures,
  T2: T2DeviceFeatures,
  A2: A2DeviceFeatures,
  H18: H18DeviceFeatures,
  H19: H18DeviceFeatures,
  ZE12: ZE12DeviceFeatures,
}
