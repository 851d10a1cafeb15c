/*
 * Answers the SDK's setting calls out of one settings object in the watch's memory, which is
 * filled with factory values at first use. Most calls pass their record through `write`, which
 * merges it unless it is a read, and then build the notification from what is held, under the
 * field names of that call. Alarms are a list instead, changed by id.
 */
import type { Answers } from '.'
import type { Watch } from '../watches'

/**
 * A new object for each kind: writes change it in place, so a shared one would change all three.
 */
const reminder = () => ({ switch: 'stop', startTime: '09:00', endTime: '18:00', intervalTime: 90 })

function factorySettings() {
  return {
    reminders: { 喝水: reminder(), 久坐: reminder(), 吃药: reminder() } as Record<string, ReturnType<typeof reminder>>,
    heartRate: { switch: 'stop', maxHeartRate: '130', minHeartRate: '50' },
    switches: { bodyTemperature: 'stop', lowOxygen: 'stop' },
    raiseWrist: { switch: 'start', startTime: '08:00', endTime: '22:00', deviceLevel: 5 },
    screenOff: 10,
    alarms: [] as { alarmId: number }[],
  }
}

/** A write is answered like a read, with what the watch now holds. */
export function settingAnswers(watch: Watch) {
  // Looked up on every use, because a reset of the watch replaces `memory`.
  const held = (): ReturnType<typeof factorySettings> => watch.memory.settings ??= factorySettings()
  // Returns the held object itself. A record whose switch is "read" must not be merged, or that
  // word would replace the stored "start" or "stop".
  const write = <Setting extends object>(setting: Setting, record: { switch?: string }) => Object.assign(setting, record.switch === 'read' ? {} : record)
  // Stores a new list and returns that same one, so a caller can push to it. An unknown id changes
  // nothing.
  const dropAlarm = (id: number) => held().alarms = held().alarms.filter(({ alarmId }) => alarmId !== id)
  // On the ET620 the sedentary reminder (久坐) has its own call and is left out of the general one.
  // On other models it is the reverse, and the special call gets no answer.
  const hasOwnSedentaryCall = watch.model === 'ET620'

  function switchStates() {
    const word = (value: string) => value === 'start' ? 'open' : 'close'
    return { VPSettingAutomaticTemperatureTest: word(held().switches.bodyTemperature), VPSettingOxygenLowerRemind: word(held().switches.lowOxygen) }
  }

  return {
    // A read is answered once for each kind of reminder.
    veepooSendHealthToastFeatureDataManager({ deviceControl, deviceType: written, ...record }, { notify }) {
      // A read yields two kinds on the ET620 and three elsewhere; a write yields the written kind,
      // or none if it is unknown.
      const kinds = Object.keys(held().reminders).filter(kind => !(hasOwnSedentaryCall && kind === '久坐') && (deviceControl === 'read' || kind === written))
      for (const deviceType of kinds) {
        const { switch: deviceSwitch, ...times } = write(held().reminders[deviceType], record)
        notify({ type: 26, deviceAck: 'success', content: { deviceType, deviceSwitch, ...times } })
      }
    },
    veepooSendSetupSedentaryToastTimeDataManager(record, { notify }) {
      if (!hasOwnSedentaryCall)
        return
      const { switch: word, ...times } = write(held().reminders.久坐, record)
      // The stored word leaves as true or false here, but as 1 or 0 for the heart rate.
      notify({ type: 23, deviceAck: 'success', content: { switchStatus: word === 'start', ...times } })
    },
    veepooSendHeartRateAlarmIntervalDataManager(record, { notify }) {
      const { switch: word, ...limits } = write(held().heartRate, record)
      notify({ type: 20, content: { state: word === 'start' ? 1 : 0, ...limits } })
    },
    veepooSendReadDeviceUnitSettingDataManager: (_, { notify }) => notify({ type: 11, content: switchStates() }),
    veepooSendAutoTestSwitchDataManager(record, { notify }) {
      write(held().switches, record)
      notify({ type: 11, settingStatus: true, content: switchStates() })
    },
    veepooSendTurnWristBrightScreenDataManger(record, { notify }) {
      const { switch: deviceSwitch, ...rest } = write(held().raiseWrist, record)
      notify({ type: 25, deviceAck: 'success', content: { deviceSwitch, defaultLevel: 5, ...rest } })
    },
    veepooSendLightUpTimeDataManager(record, { notify }) {
      // Other words only ask. `Number` keeps the held value a number even if the duration comes as
      // text.
      if (record.switch === 'setup')
        held().screenOff = Number(record.duration)
      notify({ type: 19, content: { currentDuration: held().screenOff } })
    },
    veepooSendReadAlarmClockDataManager: (_, { notify }) => notify({ type: 13, name: '读取文字闹钟', content: held().alarms }),
    veepooSendSetAlarmClockDataManager({ switch: alarmSwitch, ...alarm }, { notify }) {
      // Dropping first means that an alarm with a known id is replaced and not doubled.
      dropAlarm(alarm.alarmId).push({ ...alarm, alarmSwitch })
      // Keeps the order by id: an alarm 1 written after alarm 3 still comes first.
      held().alarms.sort((a, b) => a.alarmId - b.alarmId)
      notify({ type: 13, name: '设置文字闹钟' })
    },
    veepooSendDeleteAlarmClockDataManager({ alarmId }, { notify }) {
      dropAlarm(alarmId)
      notify({ type: 13, name: '删除文字闹钟' })
    },
  } satisfies Partial<Answers>
}
