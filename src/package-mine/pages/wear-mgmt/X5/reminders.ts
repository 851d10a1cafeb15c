/*
 * Gives three reminders of the Veepoo watch one shape, a subject, a text and a pair of commands,
 * so that the same code can serve each of them. Reading and writing use the same record type, so
 * nothing has to be converted in between.
 */
import type { Subject } from '../subjects'
import type { VeepooReminder } from '@/bluetooth/veepoo/records'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { DRINKING_TEXT, SEDENTARY_TEXT } from '../notes'
import { subjects } from '../subjects'

const ask = watchInvoker<VeepooWatchManager>()

/** A reminder that comes back at an interval, between two times of the day. */
export interface ReminderKind {
  subject: Subject
  text: string
  read: () => Promise<VeepooReminder>
  /**
   * Takes a whole reminder, not just the part that changed.
   */
  write: (reminder: VeepooReminder) => Promise<unknown>
}

export const sedentaryReminder: ReminderKind = {
  subject: subjects.sedentary,
  text: SEDENTARY_TEXT,
  // A function, so the watch is asked when this is called and not on import.
  read: () => ask({ method: 'getSedentaryReminder' }),
  write: params => ask({ method: 'setSedentaryReminder', params }),
}

export const drinkingReminder: ReminderKind = {
  subject: subjects.drinking,
  text: DRINKING_TEXT,
  read: () => ask({ method: 'getDrinkingReminder' }),
  write: params => ask({ method: 'setDrinkingReminder', params }),
}

/**
 * Its text stands here, while the other two share theirs with the 4G switches.
 */
export const medicationReminder: ReminderKind = {
  subject: subjects.medication,
  text: '开启后，设备将在设定时段内按固定间隔震动，提醒您及时用药。',
  read: () => ask({ method: 'getMedicationReminder' }),
  write: params => ask({ method: 'setMedicationReminder', params }),
}
