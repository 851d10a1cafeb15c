/*
 * Turns the settings calls that pages make by name into wear kit commands and gives back the kit's
 * result. Each method puts together a label for the command, the kit's own method name and its
 * parameters, and hands them to `send`. That adds the check for failure codes and goes on to
 * `executeCommand`, which the subclass supplies. Queries about a setting name the watch by the
 * store's current id, while the setters send only the new values.
 */
import type { ExecuteHuaweiCommand, KitCall } from './HuaweiCommandTransport'
import type { HuaweiBoundDevice, HuaweiKitResult } from '#phone/huaweiWear'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { ensureSucceeded } from './HuaweiCommandTransport'

export interface HeartRateAlarm {
  enable: boolean
  /** Beats a minute. */
  number: number
}

/** Its switch, which is on at 1, and its limit. */
type Alarm<Name extends string> = Partial<Record<Name | `${Name}Val`, number>>

/**
 * A function and not a constant, so that the store is read at each call and a change of watch is
 * picked up.
 */
const linkedWatch = () => ({ identify: useWatchStatusStore().curMacId })

/** The driver's methods that pages call by name. Each gives the kit's result. */
export abstract class HuaweiSettings {
  abstract executeCommand: ExecuteHuaweiCommand

  getDeviceList() {
    return this.send<HuaweiBoundDevice[]>('查询设备列表', { method: 'getDeviceList', params: {} })
  }

  getAutoLightScreenSwitch() {
    return this.send('查询抬腕亮屏状态', { method: 'getAutoLightScreenSwitch', params: linkedWatch() })
  }

  /**
   * The kit knows this write under another name than pages do, so neither name can be derived from
   * the other.
   */
  setAutoLightScreenSwitch(enabled: boolean) {
    return this.send('设置抬腕亮屏', { method: 'setAutoLightScreenEnable', params: { enabled } })
  }

  getSedentaryReminderSwitch() {
    return this.send('查询久坐提醒状态', { method: 'getSedentaryReminderSwitch', params: linkedWatch() })
  }

  setSedentaryReminderSwitch(enabled: boolean) {
    return this.send('设置久坐提醒', { method: 'setActivityReminderEnable', params: { enabled } })
  }

  getBloodOxygenAlarm() {
    return this.send<Alarm<'bloodOxygenAlarm'>>('查询血氧告警', { method: 'getBloodOxygenAlarm', params: linkedWatch() })
  }

  /**
   * The switch goes out as a number here, unlike in the heart rate alarms, which pass their
   * boolean on. So { downLimit: 88, remindEnable: true } is sent as { downLimit: 88, remindEnable:
   * 1 }.
   */
  setBloodOxygenDownRemind({ downLimit, remindEnable }: { downLimit: number, remindEnable: boolean }) {
    return this.send('设置血氧告警', { method: 'setBloodOxygenDownRemind', params: { downLimit, remindEnable: remindEnable ? 1 : 0 } })
  }

  getRestingHeartRateHighAlarm() {
    return this.send<Alarm<'maxHeartRateAlarm'>>('查询静息心率过高告警', { method: 'getRestingHeartRateHighAlarm', params: linkedWatch() })
  }

  getRestingHeartRateLowAlarm() {
    return this.send<Alarm<'minHeartRateAlarm'>>('查询静息心率过低告警', { method: 'getRestingHeartRateLowAlarm', params: linkedWatch() })
  }

  /**
   * Both heart rate limits share one kit method, and only `type` tells them apart: 'down' for the
   * low limit, 'raise' for the high one.
   */
  setRestingHeartRateLowAlarm({ enable, number }: HeartRateAlarm) {
    return this.send('设置静息心率过低告警', { method: 'setHeartRateRemind', params: { type: 'down', enable, number } })
  }

  setRestingHeartRateHighAlarm({ enable, number }: HeartRateAlarm) {
    return this.send('设置静息心率过高告警', { method: 'setHeartRateRemind', params: { type: 'raise', enable, number } })
  }

  /** A page takes any result for success, so one with a failure's code must reject. */
  protected send<Message = unknown>(name: string, call: KitCall) {
    // `normalizeResult` stands after the spread, so that nothing in `call` can replace the check.
    return this.executeCommand<HuaweiKitResult<Message>>({ name, ...call, normalizeResult: ensureSucceeded })
  }
}
