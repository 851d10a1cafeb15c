// Each command is one call of the SDK.
import type { VeepooHeartRateWarning, VeepooRaiseWristScreen, VeepooReminder, VeepooScreenOffDuration } from './records'
import type { UserProfile } from '@/domain/account/user'
import type { WeatherInfo } from '@/domain/watch/weather'
import type { VeepooDeviceCall, VeepooHandover } from '#phone/veepoo'
import { isMale } from '@/domain/account/user'
import { appCache } from '@/utils/cache'
import { formatDateByPattern } from '@/utils/DateUtils'
import { veepooFeature, veepooSdkBridge } from '#phone/veepoo'
import { readMovingTarget } from './movingTarget'
import { buildVeepooWeather } from './weather'

/**
 * One row of the table: a name for the log and the function that makes the SDK call.
 */
interface CommandRow {
  /** Its name in the log, unless the caller gives one. */
  text: string
  /**
   * Loosely typed, because each command has parameters of its own; the builders below give them
   * their types.
   */
  send: (params: any) => unknown
}

interface DayToRead {
  /** Days back from today. */
  day?: number
  /**
   * 0 when left out, as in the reads of a report.
   */
  package?: number
}

/** Sending gives back the record that went to the SDK. */
function command<Params>(text: string, call: VeepooDeviceCall, recordOf?: (params: Params) => object): CommandRow {
  return {
    text,
    send(params: Params) {
      // Without `recordOf` the SDK function gets no argument, whatever parameters came in, and
      // nothing is given back.
      if (!recordOf)
        return void veepooFeature[call]()
      // Built before the call, so if building fails nothing has been sent.
      const record = recordOf(params)
      veepooFeature[call](record)
      return record
    },
  }
}

/**
 * Goes by truthiness: `undefined`, 0 and an empty string all switch off.
 */
export const switchWord = (enabled: unknown) => enabled ? 'start' : 'stop'
/**
 * Reading and setting often share one SDK function, and the word in `switch` tells them apart:
 * 'read' here, 'start' or 'stop' from `switchWord`.
 */
const reading = () => ({ switch: 'read' })
/**
 * For parameters already in the SDK's form; the caller's own object is passed on, not a copy.
 */
const unchanged = (record: object) => record

/**
 * The default date is made when the command is sent, so time spent waiting in a queue doesn't make
 * the clock late. The year is a number and the other parts are padded text: 15:04 on 12 May 2026
 * gives 2026, '05', '12', '15', '04'.
 */
function timeRecord({ date = new Date() }: { date?: Date }) {
  const [month, day, hour, minute, second] = formatDateByPattern(date, 'MM DD HH mm ss').split(' ')
  return { year: date.getFullYear(), month, day, hour, minute, second, format: 2 }
}

/** Not the whole profile: a command's parameters go into the uploaded log. */
export function bodyData() {
  // Gives undefined fields when no profile is cached. `??` keeps a `sex` of 0, where `||` would go
  // on to `gender`.
  const { height, weight, age, sex, gender }: Partial<UserProfile> & { gender?: number } = appCache.get('user-info') || {}
  return { height, weight, age, sex: sex ?? gender }
}

/**
 * A value that is absent, zero or not a number is replaced by a default, so '172' stays '172'
 * while an empty height becomes '170'. The sleep target is turned from hours into whole minutes:
 * 7.5 becomes '450'.
 */
function userRecord({ userInfo: { height, weight, age, sex } = {} }: { userInfo?: Partial<ReturnType<typeof bodyData>> }) {
  const { targetSteps, targetSleep } = readMovingTarget()
  return {
    height: String(Number(height) || 170),
    weight: String(Number(weight) || 65),
    age: String(Number(age) || 25),
    sex: isMale(sex) ? '1' : '0',
    steps: String(targetSteps),
    sleep: String(Math.round(targetSleep * 60)),
  }
}

/**
 * Shared by the health and the sedentary reminder; the health one adds its own fields on top.
 */
const reminderRecord = ({ enabled, startTime, endTime, intervalTime }: VeepooReminder) => ({ switch: switchWord(enabled), startTime, endTime, intervalTime })

const veepooCommandBuilders = {
  handover_service: {
    text: 'SDK 服务交接',
    // Settles only when the SDK calls back, whatever it reports, and sets no time limit. Whoever
    // waits has to judge the result.
    send: ({ deviceId, mac, name }: VeepooHandover) => new Promise(resolve => veepooSdkBridge.handoverService({ deviceId, mac, name }, resolve)),
  },
  password_check: command('密钥认证', 'veepooBlePasswordCheckManager', ({ isPair = false }: { isPair?: boolean }) => ({ isPair })),
  get_battery: command('读取电量', 'veepooReadElectricQuantityManager'),
  get_sleep_data: command('读取精准睡眠数据', 'veepooSendReadPreciseSleepManager', ({ day = 0 }: DayToRead) => ({ day })),
  get_daily_data: command('读取日常健康数据', 'veepooSendReadDailyDataManager', ({ day = 0, package: first = 0 }: DayToRead) => ({ day, package: first })),
  reset_device: command('恢复出厂设置', 'veepooSendResettingTheDeviceDataManager'),
  set_time: command('同步手环时间', 'veepooSendSyncTimeManager', timeRecord),
  set_user_info: command('同步个人信息', 'veepooSynchronizingPersonalInformationManager', userRecord),
  set_weather_info: command('设置天气基本信息', 'veepooSendSettingWeatherForecastInfoManager', () => ({ switch: true, unit: 0 })),
  set_weather: command('同步天气', 'veepooSendWeatherForecastDataManager', ({ weatherData }: { weatherData?: Partial<WeatherInfo> }) => buildVeepooWeather(weatherData)),
  get_health_reminder: command('读取健康提醒', 'veepooSendHealthToastFeatureDataManager', () => ({ deviceControl: 'read' })),
  set_health_reminder: command('设置健康提醒', 'veepooSendHealthToastFeatureDataManager', (reminder: VeepooReminder & { deviceType: string }) =>
    ({ ...reminderRecord(reminder), deviceControl: 'setup', deviceType: reminder.deviceType })),
  get_sedentary_reminder: command('读取久坐提醒', 'veepooSendSetupSedentaryToastTimeDataManager', reading),
  set_sedentary_reminder: command('设置久坐提醒', 'veepooSendSetupSedentaryToastTimeDataManager', reminderRecord),
  get_heart_rate_warning: command('读取心率预警', 'veepooSendHeartRateAlarmIntervalDataManager', reading),
  set_heart_rate_warning: command('设置心率预警', 'veepooSendHeartRateAlarmIntervalDataManager', ({ enabled, high, low }: VeepooHeartRateWarning) =>
    ({ switch: switchWord(enabled), maxHeartRate: String(high), minHeartRate: String(low) })),
  get_device_switches: command('读取设备功能开关', 'veepooSendReadDeviceUnitSettingDataManager'),
  set_device_switches: command('设置设备功能开关', 'veepooSendAutoTestSwitchDataManager', unchanged),
  get_raise_wrist_screen: command('读取抬腕亮屏', 'veepooSendTurnWristBrightScreenDataManger', reading),
  set_raise_wrist_screen: command('设置抬腕亮屏', 'veepooSendTurnWristBrightScreenDataManger', ({ enabled, startTime, endTime, deviceLevel }: VeepooRaiseWristScreen) =>
    ({ switch: switchWord(enabled), startTime, endTime, deviceLevel })),
  get_screen_off_duration: command('读取自动熄屏', 'veepooSendLightUpTimeDataManager', reading),
  set_screen_off_duration: command('设置自动熄屏', 'veepooSendLightUpTimeDataManager', ({ duration }: VeepooScreenOffDuration) => ({ switch: 'setup', duration: String(duration) })),
  get_alarm_clock: command('读取智能闹钟', 'veepooSendReadAlarmClockDataManager'),
  set_alarm_clock: command('设置智能闹钟', 'veepooSendSetAlarmClockDataManager', unchanged),
  delete_alarm_clock: command('删除智能闹钟', 'veepooSendDeleteAlarmClockDataManager', unchanged),
  start_ecg: command('启动ECG采集', 'veepooSendECGmeasureStartDataManager'),
  stop_ecg: command('停止ECG采集', 'veepooSendECGmeasureStopDataManager'),
} satisfies Record<string, CommandRow>

/**
 * Taken from the table's keys, which `satisfies` keeps exact, so a new row is a valid command at
 * once.
 */
export type VeepooCommand = keyof typeof veepooCommandBuilders

/**
 * Typed as possibly undefined although the keys are known, since a name that comes in at run time
 * may not be in the table.
 */
const rowOf = (instruction: VeepooCommand): CommandRow | undefined => veepooCommandBuilders[instruction]

/**
 * An unknown command still gets a text for the log here, whereas sending it throws.
 */
export const veepooCommandText = (instruction: VeepooCommand) => rowOf(instruction)?.text ?? '未知指令'

/** Sends at once. Only the hand-over gives a promise. */
export function dispatchVeepooCommand(instruction: VeepooCommand, params: object = {}) {
  // The lookup comes first, so an unknown name throws at once and nothing reaches the SDK.
  const row = rowOf(instruction)
  if (!row)
    throw new Error(`X5 未支持的指令：${instruction}`)
  // For most commands this is the record that was sent, or undefined for those without one. It
  // says nothing about the watch's answer, which comes later as a notification.
  return row.send(params)
}
