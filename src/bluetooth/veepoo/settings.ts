/*
 * Gives pages named methods that read and write the settings of a Veepoo watch. A method picks an
 * entry from the table of exchanges, sends its command over the channel, and waits for the
 * notification that the entry recognises as the answer. That answer is then judged, by the entry's
 * own test or by comparing the values it repeats, and a bad one becomes an error. Reads turn the
 * content into the records of the pages and fill in defaults. The two models part ways at the
 * sedentary reminder and the goals, and the goals also live in the phone's storage.
 */
import type { AnswerTest } from './answers'
import type { VeepooCommand } from './commands'
import type { VeepooMovingTarget } from './movingTarget'
import type { VeepooAlarmClock, VeepooHeartRateWarning, VeepooRaiseWristScreen, VeepooReminder, VeepooScreenOffDuration, VeepooSwitchSetting } from './records'
import type { VeepooChannel } from './VeepooCommandTransport'
import type { VeepooNotification } from '#phone/veepoo'
import { isAcknowledged, isSettingSaved, numberOf, ofType } from './answers'
import { bodyData, switchWord } from './commands'
import { readMovingTarget, saveMovingTarget } from './movingTarget'

/** One command, the notification that answers it, and the test of that answer with the text of its failure. */
export type Exchange = [instruction: VeepooCommand, name: string, isAnswer: AnswerTest, isGood?: AnswerTest, failureText?: string]

/**
 * matchResponse decides which notification is the answer, and isGood then decides whether that
 * answer is a success. Without isGood, any matching answer is accepted. A rejection from execute
 * itself passes through unchanged.
 */
export async function exchange(execute: VeepooChannel['executeCommand'], [instruction, name, matchResponse, isGood, failureText]: Exchange, params?: object, priority?: number) {
  const answer = await execute<VeepooNotification>({ instruction, name, params, priority, matchResponse })
  if (isGood && !isGood(answer))
    throw new Error(failureText)
  return answer
}

/**
 * The sedentary, drinking and medication reminders answer with the same notification type. Only
 * deviceType tells them apart, so without this test an answer about drinking could settle a
 * command about medication.
 */
const healthReminder = (kind: string) => ofType('HEALTH_REMINDER', ({ content }) => content?.deviceType === kind)
/**
 * Reading, writing and deleting alarms share one notification type, and the name shows which of
 * them was answered.
 */
const alarmAnswer = (wanted: string, also: AnswerTest = () => true) => ofType('ALARM_CLOCK', answer => answer.name === wanted && also(answer))
/**
 * Tests that the field exists, not that it is true. A status of false is thus still taken as the
 * answer, and isSwitchSaved turns it into the proper error at once.
 */
const switchWritten = ofType('DEVICE_SWITCHES', answer => 'settingStatus' in answer)
const isSwitchSaved: AnswerTest = ({ settingStatus }) => !!settingStatus

/**
 * Entries without a test of success leave it to others: the heart rate and screen-off writes are
 * compared with their echo by their methods. Using satisfies checks each entry yet keeps the
 * literal keys, on which the type of the name in send and read depends.
 */
const exchanges = {
  getX5Sedentary: ['get_health_reminder', '读取 X5 健康提醒中的久坐设置', healthReminder('久坐'), isAcknowledged, '读取久坐提醒设置失败'],
  setX5Sedentary: ['set_health_reminder', '设置 X5 健康提醒中的久坐设置', healthReminder('久坐'), isAcknowledged, '设置久坐提醒失败'],
  getEt620Sedentary: ['get_sedentary_reminder', '读取 ET620 久坐提醒设置', ofType('SEDENTARY_REMINDER'), isAcknowledged, '读取久坐提醒设置失败'],
  setEt620Sedentary: ['set_sedentary_reminder', '设置 ET620 久坐提醒', ofType('SEDENTARY_REMINDER'), isAcknowledged, '设置久坐提醒失败'],
  getDrinking: ['get_health_reminder', '读取健康提醒中的喝水设置', healthReminder('喝水'), isAcknowledged, '读取健康提醒中的喝水设置失败'],
  setDrinking: ['set_health_reminder', '设置健康提醒中的喝水设置', healthReminder('喝水'), isAcknowledged, '设置健康提醒中的喝水设置失败'],
  getMedication: ['get_health_reminder', '读取健康提醒中的用药设置', healthReminder('吃药'), isAcknowledged, '读取健康提醒中的用药设置失败'],
  setMedication: ['set_health_reminder', '设置健康提醒中的用药设置', healthReminder('吃药'), isAcknowledged, '设置健康提醒中的用药设置失败'],
  getHeartRate: ['get_heart_rate_warning', '读取心率预警', ofType('HEART_RATE_WARNING')],
  setHeartRate: ['set_heart_rate_warning', '设置心率预警', ofType('HEART_RATE_WARNING')],
  setTemperature: ['set_device_switches', '设置体温预警开关', switchWritten, isSwitchSaved, '设置体温预警开关失败'],
  setBloodOxygen: ['set_device_switches', '设置血氧预警开关', switchWritten, isSwitchSaved, '设置血氧预警开关失败'],
  getRaiseWrist: ['get_raise_wrist_screen', '读取抬腕亮屏', ofType('RAISE_WRIST_SCREEN'), isAcknowledged, '读取抬腕亮屏失败'],
  setRaiseWrist: ['set_raise_wrist_screen', '设置抬腕亮屏', ofType('RAISE_WRIST_SCREEN'), isAcknowledged, '设置抬腕亮屏失败'],
  getScreenOff: ['get_screen_off_duration', '读取自动熄屏', ofType('SCREEN_OFF_DURATION'), ({ content }) => numberOf(content?.currentDuration) !== undefined, '读取自动熄屏失败'],
  setScreenOff: ['set_screen_off_duration', '设置自动熄屏', ofType('SCREEN_OFF_DURATION')],
  getAlarms: ['get_alarm_clock', '读取智能闹钟', alarmAnswer('读取文字闹钟', ({ content }) => Array.isArray(content))],
  setAlarm: ['set_alarm_clock', '设置智能闹钟', alarmAnswer('设置文字闹钟')],
  deleteAlarm: ['delete_alarm_clock', '删除智能闹钟', alarmAnswer('删除文字闹钟')],
  setGoals: ['set_user_info', '设置 ET620 运动目标', ofType('USER_INFO'), isSettingSaved, '设置 ET620 运动目标失败'],
} satisfies Record<string, Exchange>

/**
 * The caller passes enabled because the models report the switch in different fields. Empty times
 * and an interval of 0 or no number fall back to 08:00, 20:00 and 60 minutes.
 */
function reminderOf({ startTime, endTime, intervalTime }: Record<string, any>, enabled: boolean): VeepooReminder {
  return { enabled, startTime: startTime || '08:00', endTime: endTime || '20:00', intervalTime: Number(intervalTime) || 60 }
}

/** For the settings that the watch confirms by repeating them. */
function ensureEchoed(answer: VeepooNotification, written: Record<string, number>, failureText: string) {
  // One differing field is enough to fail. Asked for a low limit of 50 and answered with 48, the
  // write throws even if the state and the high limit match. Number lets a page's '50' equal the
  // watch's 50.
  if (Object.entries(written).some(([field, value]) => numberOf(answer.content?.[field]) !== Number(value)))
    throw new Error(failureText)
  return answer
}

/** The settings that pages call by name. A write resolves with the watch's answer. */
export function veepooDeviceMethods(manager: VeepooChannel) {
  // Looks at the model on each call, so the methods can be made before the channel knows its
  // device type.
  const isEt620 = () => manager.deviceType === 'ET620'
  // executeCommand is handed over as a bare function, so it has to work without being called on
  // the manager.
  const send = (name: keyof typeof exchanges, params?: object) => exchange(manager.executeCommand, exchanges[name], params)
  // An answer without content becomes an empty record, from which the callers can take their
  // defaults.
  const read = async (name: keyof typeof exchanges): Promise<Record<string, any>> => (await send(name)).content ?? {}
  const readReminder = (name: keyof typeof exchanges) => read(name).then(content => reminderOf(content, content.deviceSwitch === 'start'))

  function ensureHasGoals() {
    if (!isEt620())
      throw new Error('当前设备暂不支持目标设置')
  }

  async function getDeviceFeatureSwitch(name: string): Promise<VeepooSwitchSetting> {
    // Waits for an answer that lists this very switch, and lets other notifications about switches
    // pass. This also guarantees that content exists for the two lines below.
    const hasSwitch = ofType('DEVICE_SWITCHES', ({ content }) => Object.keys(content ?? {}).includes(name))
    const isOffered: AnswerTest = ({ content }) => content[name] !== 'noThisFeature'
    const { content: { [name]: value } } = await exchange(manager.executeCommand, ['get_device_switches', `读取设备功能开关：${name}`, hasSwitch, isOffered, '设备不支持该功能'])
    // The state may come as a word or as 1, as number or text. Other values read as off.
    return { enabled: value === 'open' || value === 'start' || Number(value) === 1 }
  }

  return {
    // The ET620 reports the state as switchStatus, which counts as on when truthy, whereas the X5
    // sends the word start in deviceSwitch.
    getSedentaryReminder: () => isEt620() ? read('getEt620Sedentary').then(content => reminderOf(content, !!content.switchStatus)) : readReminder('getX5Sedentary'),
    setSedentaryReminder: (reminder: VeepooReminder) => isEt620() ? send('setEt620Sedentary', reminder) : send('setX5Sedentary', { ...reminder, deviceType: '久坐' }),
    getDrinkingReminder: () => readReminder('getDrinking'),
    setDrinkingReminder: (reminder: VeepooReminder) => send('setDrinking', { ...reminder, deviceType: '喝水' }),
    getMedicationReminder: () => readReminder('getMedication'),
    setMedicationReminder: (reminder: VeepooReminder) => send('setMedication', { ...reminder, deviceType: '吃药' }),

    getDeviceFeatureSwitch,
    getTemperatureWarning: () => getDeviceFeatureSwitch('VPSettingAutomaticTemperatureTest'),
    setTemperatureWarning: ({ enabled }: VeepooSwitchSetting) => send('setTemperature', { bodyTemperature: switchWord(enabled) }),
    getBloodOxygenWarning: () => getDeviceFeatureSwitch('VPSettingOxygenLowerRemind'),
    setBloodOxygenWarning: ({ enabled }: VeepooSwitchSetting) => send('setBloodOxygen', { lowOxygen: switchWord(enabled) }),

    // Needs no default, since the exchange accepts only an answer whose content is an array. A
    // watch without alarms gives an empty one.
    getAlarmClock: async (): Promise<VeepooAlarmClock[]> => (await send('getAlarms')).content,
    setAlarmClock: (alarm: VeepooAlarmClock) => send('setAlarm', alarm),
    deleteAlarmClock: (alarm: VeepooAlarmClock) => send('deleteAlarm', alarm),

    async getHeartRateWarning(): Promise<VeepooHeartRateWarning> {
      const { state, maxHeartRate, minHeartRate } = await read('getHeartRate')
      // A limit of 0 counts as missing, like one that is no number, and becomes 128 or 48.
      return { enabled: Number(state) === 1, high: Number(maxHeartRate) || 128, low: Number(minHeartRate) || 48 }
    },
    async setHeartRateWarning(warning: VeepooHeartRateWarning) {
      const { enabled, high, low } = warning
      // The page's boolean has to be compared as 1 or 0, the form in which the watch repeats it.
      return ensureEchoed(await send('setHeartRate', warning), { state: enabled ? 1 : 0, maxHeartRate: high, minHeartRate: low }, '设置心率预警失败')
    },

    async getRaiseWristScreen(): Promise<VeepooRaiseWristScreen> {
      const { deviceSwitch, startTime, endTime, deviceLevel, defaultLevel } = await read('getRaiseWrist')
      // The watch's own default level is tried before the fixed 5. With deviceLevel 0 and
      // defaultLevel '7' the result is 7.
      return { enabled: deviceSwitch === 'start', startTime: startTime || '00:00', endTime: endTime || '23:59', deviceLevel: Number(deviceLevel) || Number(defaultLevel) || 5 }
    },
    setRaiseWristScreen: (setting: VeepooRaiseWristScreen) => send('setRaiseWrist', setting),

    // The exchange has already refused an answer without a numeric currentDuration, so there is no
    // default here.
    getScreenOffDuration: async (): Promise<VeepooScreenOffDuration> => ({ duration: Number((await read('getScreenOff')).currentDuration) }),
    async setScreenOffDuration(setting: VeepooScreenOffDuration) {
      // Converts before the check, so '15' is accepted and goes on as 15. Text that is no number
      // becomes NaN and fails the integer test.
      const duration = Number(setting.duration)
      if (!Number.isInteger(duration) || duration < 3 || duration > 60)
        throw new RangeError('自动熄屏时长必须是 3 至 60 秒的整数')
      return ensureEchoed(await send('setScreenOff', { duration }), { currentDuration: duration }, '设置自动熄屏失败')
    },

    getMovingTarget() {
      ensureHasGoals()
      return readMovingTarget()
    },
    async setMovingTarget(target: Partial<VeepooMovingTarget>) {
      ensureHasGoals()
      // Already completed with defaults, so neither goal is 0. The restore below relies on this,
      // because saveMovingTarget would skip a 0 and leave the refused goal in place.
      const before = readMovingTarget()
      // First, because the command takes the goals from storage.
      const saved = saveMovingTarget(target)
      // A refusal by the watch and a command that fails on its way both end here. With 8000 steps
      // stored and 3000 refused, storage holds 8000 again before the caller sees the error.
      await send('setGoals', { userInfo: bodyData() }).catch((error) => {
        saveMovingTarget(before)
        throw error
      })
      return saved
    },
  }
}
