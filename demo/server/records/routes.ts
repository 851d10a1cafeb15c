/*
 * Answers the requests that list, add, correct and delete health records, and keeps diary entries
 * behind the same paths. A data type that is a record kind leads to the measured records, another
 * one to the diary; with an id alone, the diary is searched first. Access is settled by
 * `personShown` before anything is read or changed, and parameters are turned into typed entries
 * before they are stored.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { NewRecord } from './records'
import dayjs from 'dayjs'
import { isRecordKind, RecordOrder, RecordSource } from '@/domain/records/records'
import { removalFromArchive } from '../archive/archive'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardClockIn } from '../points/clockInRewards'
import { addDiaryEntry, diaryAnswer, diaryEntriesOf, diaryOf } from './diary'
import { BLOOD_PRESSURE_TAGS, GLUCOSE_TAGS } from './pastRecords'
import { recordAnswer } from './recordAnswer'
import { addRecord, changeRecord, deleteRecords, findRecord, metricOfKind, ownerIdOf, recordsOf } from './records'

/**
 * Shared with the trend routes. The type may arrive as text, hence the conversion before it is
 * looked up.
 */
export function metricAsked(dataType: unknown) {
  const kind = Number(dataType)
  return isRecordKind(kind) ? metricOfKind[kind] : refuse('不支持的数据类型')
}

/** A record that the user may see and change: his own, or an accepted member's. */
function recordShown(user: Person, id: unknown) {
  // The owner is derived from the record's id, not taken from the request, so naming another user
  // gives no access.
  const owner = personShown(user, ownerIdOf(Number(id)))
  return { owner, record: findRecord(owner, Number(id)) ?? refuse('该记录不存在') }
}

/**
 * Number('') and Number(null) are both 0, so blanks are caught first and don't turn into readings
 * of zero.
 */
const optional = (text: unknown) => text === '' || text === null || text === undefined ? undefined : Number(text)
/**
 * A blank gives undefined and a word gives NaN; neither is finite, so both are refused, while
 * '6.3' becomes 6.3.
 */
const required = (text: unknown) => Number.isFinite(optional(text)) ? Number(text) : refuse('请填写数据')

function entryOf(params: Record<string, any>): Omit<NewRecord, 'createdAt'> {
  const metric = metricAsked(params.dataType)
  // Blood pressure comes as one text: '120,80' gives 120 and 80. With '120' alone the second part
  // is undefined and `required` refuses it.
  const [first, second] = String(params.dataValue).split(',')
  const value = metric === 'bloodFat'
    ? { tc: required(params.tc), tg: required(params.tg), hdl: required(params.hdl), ldl: required(params.ldl) }
    : metric === 'bloodPressure' ? { systolic: required(first), diastolic: required(second) } : required(first)
  // An unreadable date gives NaN and is refused. An omitted time counts as now, since
  // dayjs(undefined) is the present moment.
  const time = dayjs(params.time).valueOf() || refuse('请选择日期')
  const { upType: source, remark, pulse, height, waist, hipSize } = params
  return { metric, value, time, source, remark, pulse: optional(pulse), height: optional(height), waist: optional(waist), hipSize: optional(hipSize) }
}

/**
 * Splitting off `id` and `userId` keeps them out of `fields`, which takes whatever else the
 * request holds.
 */
function diaryEntryOf({ id, userId, dataType, time, upType, ...fields }: Record<string, any>) {
  return { dataType: Number(dataType), time: dayjs(time).valueOf() || refuse('请选择日期'), source: upType ?? RecordSource.Own, fields }
}

/** An entry of a diary that the user may change; nothing when the id is that of a reading. */
function diaryEntryShown(user: Person, id: unknown) {
  const diary = diaryOf(personShown(user, ownerIdOf(Number(id))))
  const entry = diary.find(entry => entry.id === Number(id))
  // The position is looked up when the removal runs, because earlier removals in the same request
  // may have shifted it.
  return entry && { entry, remove: () => diary.splice(diary.indexOf(entry), 1) }
}

/**
 * The access check runs at once and only the deletion is put off, so a refusal comes before any
 * record is gone.
 */
function removalOfReading(user: Person, id: unknown) {
  const { owner, record } = recordShown(user, id)
  return () => deleteRecords(owner, [record.id])
}

/** The page that a list asks for: of one day, a month or a span, newest first. */
function listed<Row extends { id: number, time: number, createdAt: number, updatedAt?: number }>(rows: Row[], params: Record<string, any>, answerOf: (row: Row) => unknown) {
  const { year, month, dates, startTime = dates, endTime = dates } = params
  // A lone `dates` fills both ends and so selects that one day, up to its last millisecond.
  const [from, to] = [startTime ? +dayjs(startTime) : -Infinity, endTime ? +dayjs(endTime).endOf('day') : Infinity]
  // Without the order by measuring, a corrected row moves up to the time of its correction.
  const timeOf = (row: Row) => Number(params.orderSort) === RecordOrder.ByMeasuring ? row.time : row.updatedAt ?? row.createdAt
  // Filtering goes by measuring time whichever order is asked for. The month needs two digits:
  // 2024 and '05' make '202405', while a bare 5 would match nothing. The sort works on the
  // filtered copy, so `rows` keeps its own order.
  const page = pageOf(rows
    .filter(({ time }) => from <= time && time <= to && (!year || dayjs(time).format(month ? 'YYYYMM' : 'YYYY') === `${year}${month ?? ''}`))
    .sort((a, b) => timeOf(b) - timeOf(a) || b.id - a.id), params)
  return { ...page, records: page.records.map(answerOf) }
}

export const records: Routes = {
  'POST customer/healthData/list': ({ user, params }) => {
    const person = personShown(user, params.userId)
    const kind = Number(params.dataType)
    return isRecordKind(kind)
      ? listed(recordsOf(person, metricOfKind[kind]), params, record => recordAnswer(person, record))
      : listed(diaryEntriesOf(person, kind), params, entry => diaryAnswer(person, entry))
  },

  'POST customer/healthData/findLastOne': ({ user, params }) => {
    const person = personShown(user, params.id)
    // Records are kept oldest first, so the last one is the newest; without any, the answer is
    // undefined.
    const last = recordsOf(person, metricAsked(params.dataType)).at(-1)
    return last && recordAnswer(person, last)
  },

  'POST customer/healthData/add': ({ user, params }) => {
    const person = personShown(user, params.userId)
    if (isRecordKind(Number(params.dataType)))
      addRecord(person, { ...entryOf(params), createdAt: Date.now() })
    else
      addDiaryEntry(person, { ...diaryEntryOf(params), createdAt: Date.now() })
    // The reward goes to the signed-in user, even for a relative's record, and comes last so that
    // a refused entry earns nothing.
    rewardClockIn(user, Number(params.dataType))
    return '坚持在每天相同的时间测量，更容易看出变化。'
  },

  'POST customer/healthData/edit': ({ user, params }) => {
    const written = diaryEntryShown(user, params.id)
    // The stored data type stands in when the request leaves it out. Returning here matters, as
    // `recordShown` would refuse the id of a diary entry.
    if (written)
      return void Object.assign(written.entry, diaryEntryOf({ dataType: written.entry.dataType, ...params }))
    const { owner, record } = recordShown(user, params.id)
    const entry = entryOf(params)
    // The shape of a value depends on its metric, so a correction can't turn one kind into
    // another.
    if (entry.metric !== record.metric)
      refuse('数据类型不符')
    // A scale's weight keeps its report when its girths are corrected.
    const source = record.source === RecordSource.Device ? record.source : entry.source
    changeRecord(owner, record, { ...entry, source, updatedAt: Date.now() })
  },

  'GET customer/healthData/delete': ({ user, params }) => {
    // All are checked before the first one goes.
    const removals = [...new Set(String(params.ids).split(','))].map(id => removalFromArchive(user, id) ?? diaryEntryShown(user, id)?.remove ?? removalOfReading(user, id))
    // The ids were made unique above: removing a diary entry twice would find index -1 the second
    // time and splice off the last entry instead.
    removals.forEach(remove => remove())
  },

  'GET customer/healthData/findBloodSugarTag': () => GLUCOSE_TAGS,
  'GET customer/healthData/findDbpTagList': () => BLOOD_PRESSURE_TAGS.map((name, index) => ({ id: index + 1, name })),
}
