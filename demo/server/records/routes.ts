import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { NewRecord, StoredRecord } from './records'
import type { RecordKind } from '@/domain/records/records'
import dayjs from 'dayjs'
import { isRecordKind, RecordOrder } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardOnceADay } from '../points/points'
import { BLOOD_PRESSURE_TAGS, GLUCOSE_TAGS } from './pastRecords'
import { recordAnswer } from './recordAnswer'
import { addRecord, deleteRecords, findRecord, metricOfKind, ownerIdOf, recordsOf } from './records'

const ENTRY_POINTS = 10
const ENTRY_TASKS: Partial<Record<RecordKind, { type: number, typeName: string }>> = {
  [RecordType.BloodPressure]: { type: 4, typeName: '记录血压' },
  [RecordType.Glucose]: { type: 5, typeName: '记录血糖' },
  [RecordType.Weight]: { type: 6, typeName: '记录体重' },
  [RecordType.BloodFat]: { type: 7, typeName: '记录血脂' },
  [RecordType.UricAcid]: { type: 8, typeName: '记录尿酸' },
}

export function metricAsked(dataType: unknown) {
  const kind = Number(dataType)
  return isRecordKind(kind) ? metricOfKind[kind] : refuse('不支持的数据类型')
}

/** A record that the user may see and change: his own, or an accepted member's. */
export function recordShown(user: Person, id: unknown) {
  const owner = personShown(user, ownerIdOf(Number(id)))
  return { owner, record: findRecord(owner, Number(id)) ?? refuse('该记录不存在') }
}

const optional = (text: unknown) => text === '' || text === null || text === undefined ? undefined : Number(text)
const required = (text: unknown) => Number.isFinite(optional(text)) ? Number(text) : refuse('请填写数据')

function entryOf(params: Record<string, any>): Omit<NewRecord, 'createdAt'> {
  const metric = metricAsked(params.dataType)
  const [first, second] = String(params.dataValue).split(',')
  const value = metric === 'bloodFat'
    ? { tc: required(params.tc), tg: required(params.tg), hdl: required(params.hdl), ldl: required(params.ldl) }
    : metric === 'bloodPressure' ? { systolic: required(first), diastolic: required(second) } : required(first)
  const time = dayjs(params.time).valueOf() || refuse('请选择日期')
  const { upType: source, remark, pulse, height, waist, hipSize } = params
  return { metric, value, time, source, remark, pulse: optional(pulse), height: optional(height), waist: optional(waist), hipSize: optional(hipSize) }
}

const uploadedAt = (record: StoredRecord) => record.updatedAt ?? record.createdAt

export const records: Routes = {
  'POST customer/healthData/list': ({ user, params }) => {
    const person = personShown(user, params.userId)
    const { year, month, startTime, endTime } = params
    const timeOf = Number(params.orderSort) === RecordOrder.ByMeasuring ? (record: StoredRecord) => record.time : uploadedAt
    const rows = recordsOf(person, metricAsked(params.dataType), startTime ? +dayjs(startTime) : undefined, endTime ? +dayjs(endTime).endOf('day') : undefined)
      .filter(({ time }) => !year || dayjs(time).format(month ? 'YYYYMM' : 'YYYY') === `${year}${month ?? ''}`)
      .sort((a, b) => timeOf(b) - timeOf(a) || b.id - a.id)
    const page = pageOf(rows, params)
    return { ...page, records: page.records.map(record => recordAnswer(person, record)) }
  },

  'POST customer/healthData/findLastOne': ({ user, params }) => {
    const person = personShown(user, params.id)
    const last = recordsOf(person, metricAsked(params.dataType)).at(-1)
    return last && recordAnswer(person, last)
  },

  'POST customer/healthData/add': ({ user, params }) => {
    addRecord(personShown(user, params.userId), { ...entryOf(params), createdAt: Date.now() })
    const task = ENTRY_TASKS[params.dataType as RecordKind]
    if (task)
      rewardOnceADay(user, task, ENTRY_POINTS)
    return '坚持在每天相同的时间测量，更容易看出变化。'
  },

  'POST customer/healthData/edit': ({ user, params }) => {
    const { record } = recordShown(user, params.id)
    const entry = entryOf(params)
    if (entry.metric !== record.metric)
      refuse('数据类型不符')
    Object.assign(record, entry, { updatedAt: Date.now() })
  },

  'GET customer/healthData/delete': ({ user, params }) => {
    // All are checked before the first one goes.
    const doomed = String(params.ids).split(',').map(id => recordShown(user, id))
    doomed.forEach(({ owner, record }) => deleteRecords(owner, [record.id]))
  },

  'GET customer/healthData/findBloodSugarTag': () => GLUCOSE_TAGS,
  'GET customer/healthData/findDbpTagList': () => BLOOD_PRESSURE_TAGS.map((name, index) => ({ id: index + 1, name })),
}
