/*
 * Turns a stored paper into the form that edits it, and the form back into what is stored. Both
 * directions walk the rows that `paperEditors` lists for the kind, so only fields with a row there
 * are carried over. Dates lose their time on the way in and get midnight on the way out.
 */
import type { CheckFileRecord } from './checkFileRecord'
import type { PaperForm, PaperKind } from './kinds'
import { formatDateTime } from '@/utils/DateUtils'
import { paperEditors } from './kinds'

const BLANK: PaperForm = { name: '', orgName: '', time: '', startTime: '', endTime: '', medicineName: '', hospital: '', hospitalExplain: '', hasReminder: false, reminderDate: '', remark: '' }

/** The form of a stored paper, or an empty one. */
export function paperFormOf(kind: PaperKind, record: CheckFileRecord = {}): PaperForm {
  const form = { ...BLANK, remark: record.remark ?? '', reminderDate: record.reminderDate ?? '', hasReminder: !!record.reminderDate }
  for (const row of paperEditors[kind].rows) {
    // Compared as texts, so a stored 1 or "1" gives 1, and null or nothing leaves the finding
    // unchosen.
    if (row.control === 'finding')
      form.guidanceAbnormal = ([0, 1] as const).find(code => String(code) === String(record.guidanceAbnormal))
    else
      form[row.field] = row.control === 'date' ? formatDateTime(record[row.field], 'YYYY-MM-DD') : record[row.field] ?? ''
  }
  return form
}

/** What is stored of a form, without its attachments. */
export function paperFieldsOf(kind: PaperKind, form: PaperForm): CheckFileRecord {
  const { rows, hasReminder } = paperEditors[kind]
  const fields: CheckFileRecord = { dataType: kind, remark: form.remark }
  // Each date row has a `missing` text, so a form that passed `paperProblem` has its days filled
  // here: "2026-06-17" becomes "2026-06-17 00:00:00".
  for (const row of rows) {
    if (row.control === 'finding')
      fields.guidanceAbnormal = form.guidanceAbnormal
    else
      fields[row.field] = row.control === 'date' ? `${form[row.field]} 00:00:00` : form[row.field]
  }
  // An empty text is sent when the reminder is switched off, even if the form still holds a day.
  if (hasReminder)
    fields.reminderDate = form.hasReminder ? form.reminderDate : ''
  return fields
}
