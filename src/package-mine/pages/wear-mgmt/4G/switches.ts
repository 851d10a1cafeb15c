/*
 * Turns the description of an on/off setting into the state of its page. The query that opens the
 * page supplies the switch's position and the facts, and a toggle sends the new position to the
 * back end. The facts are for display only. Those on daily limits are built by a function that the
 * heart rate alarm page uses too.
 */
import type { Note } from '../notes'
import type { Subject } from '../subjects'
import type { Lite4GWarningInfo } from '@/domain/watch/lite4G'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isOn4G, Lite4GSettingType, stateOf4G } from '@/domain/watch/lite4G'
import { readQuery } from '@/utils/route'
import { bloodOxygenNotes, DRINKING_TEXT, SEDENTARY_TEXT, TEMPERATURE_NOTES } from '../notes'
import { subjects } from '../subjects'
import { BACK_END_TEXTS, useSetting } from '../useSetting'
import { handedOver, numberOr } from './handedOver'

/** A setting that the user can only switch on and off. */
interface Switch {
  type: Lite4GSettingType
  subject: Subject
  title?: string
  text?: string
  notes?: Note[]
  /** What the page's query calls the record. Without it, the query is the record. */
  query?: string
  /** What the watch does, which can't be changed. */
  factsOf: (record: Lite4GWarningInfo) => { label: string, value: string }[]
}

function reminderFacts() {
  return [
    { label: '提醒频率', value: '60分钟' },
    { label: '开始时间', value: '08:00' },
    { label: '结束时间', value: '20:00' },
  ]
}

export function dailyLimitFacts(times: number, minutes: number) {
  return [
    { label: '每日提醒次数上限', value: `${times}次` },
    { label: '提醒间隔时间', value: `${minutes}分钟` },
  ]
}

/**
 * An empty record gives 3次 and 60分钟, while a times of '5' gives 5次, since numberOr converts text.
 */
const warningFacts = ({ times, intervalTime }: Lite4GWarningInfo) => dailyLimitFacts(numberOr(3, times), numberOr(60, intervalTime))

/**
 * With no query name, the page's query itself is the record. Its facts are fixed and ignore what
 * the record says.
 */
export const drinking: Switch = { type: Lite4GSettingType.Drinking, subject: subjects.drinking, text: DRINKING_TEXT, factsOf: reminderFacts }
export const sedentary: Switch = { type: Lite4GSettingType.Sedentary, subject: subjects.sedentary, text: SEDENTARY_TEXT, factsOf: reminderFacts }
/**
 * Without a soBean the page opens as off. With one that can't be read it opens as on, with 3次 and
 * 60分钟.
 */
export const bloodOxygen: Switch = { type: Lite4GSettingType.BloodOxygen, subject: subjects.bloodOxygen, title: '血氧预警提醒', notes: bloodOxygenNotes(), query: 'soBean', factsOf: warningFacts }
export const temperature: Switch = { type: Lite4GSettingType.Temperature, subject: subjects.temperature, title: '体温预警提醒', notes: TEMPERATURE_NOTES, query: 'tempBean', factsOf: warningFacts }

/** What `SwitchPage` shows, and what its switch does. */
export function useSwitch({ type, subject, title, text, notes, query: recordName, factsOf }: Switch) {
  // There is an initial value and no read: the page relies on what its opener hands over.
  const { setting, isBusy, change } = useSetting({
    name: `4G${subject.label}`,
    initial: { isOn: false },
    write: ({ isOn }) => ApiModel.device.Lite4GSetting({ type, state: stateOf4G(isOn) }),
    texts: BACK_END_TEXTS,
  })
  // Facts of an empty record, so that the view is complete before onLoad has run.
  const facts = ref(factsOf({}))

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    const record = recordName ? handedOver<Lite4GWarningInfo>(query[recordName]) : query as Lite4GWarningInfo
    // Set directly and not through change(), so that opening the page writes nothing.
    setting.value = { isOn: isOn4G(record.state) }
    facts.value = factsOf(record)
  })

  const view = computed(() => ({ subject, title, text, notes, facts: facts.value, isOn: setting.value.isOn, isBusy: isBusy.value }))
  return { view, toggle: (isOn: boolean) => change({ isOn }) }
}
