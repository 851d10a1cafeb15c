/*
 * Answers the requests for health papers and body measurements, and for one management programme.
 * A handler first resolves whose data is meant through `personShown` or a lookup that takes the
 * user, then copies the permitted fields from the request and hands them to the archive or body
 * data store. Both lists share one routine for month, order and paging. Handlers that change
 * several things look everything up before the first change, so a refused request leaves nothing
 * half done.
 */
import type { Call, Routes } from '../endpoint'
import type { SomaticDataComparisonAnswer, SomaticDataRecord } from '@/domain/archive/bodyData'
import type { CheckFileItem, CheckFileRecord } from '@/domain/archive/checkFileRecord'
import type { ButlerProgrammeDetail } from '@/domain/archive/programme'
import { ArchiveOrder } from '@/domain/archive/archiveQuery'
import { ArchiveKind } from '@/domain/archive/kinds'
import { FATHER } from '../data/cast'
import { prose } from '../data/prose'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { hostedPage } from '../hosted/address'
import { removalOfExecAttachment } from '../plans/execRecords'
import { completeTask, PLAN_TASK } from '../points/tasks'
import { timeText } from '../records/recordAnswer'
import { removalOfBodyPhoto } from '../scale/checkInRoutes'
import { addToArchive, archiveAnswer, archiveOf, archiveRecordShown, attach, attachmentsFieldOf, removalOfAttachment } from './archive'
import { addBodyData, bodyData, bodyDataOf, bodyDataShown } from './bodyData'
import { paperPath } from './papers'

type Params = Call<unknown>['params']

/**
 * The only fields that a request can write to a paper. Owner, kind and creation time are not among
 * them, so an edit cannot move a record to another person or kind.
 */
const FIELDS = ['name', 'orgName', 'time', 'startTime', 'endTime', 'medicineName', 'hospital', 'hospitalExplain', 'guidanceAbnormal', 'reminderDate', 'remark', 'mealType', 'mealExplain'] as const
const BODY_FIELDS = ['time', 'height', 'weight', 'bm', 'bf', 'bmi', 'whf', 'basicM', 'fatC', 'mc', 'tweight', 'scoreS'] as const

/** Forms send more than a record has, such as the texts of its list. */
const pick = <Field extends string>(fields: readonly Field[], params: Params) => Object.fromEntries(fields.filter(field => field in params).map(field => [field, params[field]]))

type Row = Pick<CheckFileRecord, 'time' | 'startTime' | 'createTime' | 'guidanceAbnormal'>

/**
 * A record with a span has no single `time`, so its start stands in. The empty text of an undated
 * record matches only when no month is asked for.
 */
const ownDateOf = ({ time, startTime }: Row) => time || startTime || ''

/** The page that a list asks for: of one month, in its order. */
function listed<Answer extends Row>(rows: Answer[], params: Params) {
  // Year `2026` and month `06` give `2026-06`, a year alone gives `2026`, and with neither the
  // text is empty, which every date starts with.
  const month = [params.year, params.month].filter(Boolean).join('-')
  // The dates are compared as text, which follows time as long as they are written year first with
  // padded parts. Orders other than by date use the creation time.
  const keyOf = (row: Answer) => Number(params.orderSort) === ArchiveOrder.byDate ? ownDateOf(row) : row.createTime ?? ''
  // In the other orders both findings are 0, so their difference is 0 and the comparison falls
  // through to the date.
  const findingOf = (row: Answer) => Number(params.orderSort) === ArchiveOrder.byFinding ? Number(row.guidanceAbnormal ?? 0) : 0
  // `filter` makes a new array, so the sort leaves the caller's array in its order. Paging comes
  // last, because the totals must count the filtered rows.
  return pageOf(rows
    .filter(row => ownDateOf(row).startsWith(month))
    .sort((a, b) => findingOf(b) - findingOf(a) || keyOf(b).localeCompare(keyOf(a))), params)
}

/** What a search looks into, by the field that carries its text. */
const SEARCHED: Record<string, (record: CheckFileRecord) => (string | null | undefined)[]> = {
  name: record => [record.name],
  medicineInfo: record => [record.medicineName, record.remark],
  hospitalExplain: record => [record.hospitalExplain],
  // One search text may be found in any of these three; the other searches look into fewer fields.
  checkInfo: record => [record.orgName, record.name, record.remark],
}

/**
 * All filters must agree, but within one search a single matching text is enough. An absent or
 * empty search is skipped, and without `guidanceAbnormal` records with and without findings pass.
 */
function matches(record: CheckFileRecord, params: Params) {
  const finding = params.guidanceAbnormal
  return (finding === undefined || record.guidanceAbnormal === Number(finding))
    && Object.entries(SEARCHED).every(([field, textsOf]) => !params[field] || textsOf(record).some(text => text?.includes(String(params[field]).trim())))
}

/**
 * A kind without an attachments field is refused here, which is why `attachmentsIn` may assert
 * that the field exists.
 */
function kindAsked(params: Params) {
  const kind = Number(params.dataType) as ArchiveKind
  return attachmentsFieldOf(kind) ? kind : refuse('不支持的数据类型')
}

/**
 * The kind decides which request field holds the attachments, and a missing list counts as empty.
 * One item without an address refuses the whole request, and the callers run this before they
 * store anything.
 */
const attachmentsIn = (params: Params, kind: ArchiveKind): CheckFileItem[] => (params[attachmentsFieldOf(kind)!] ?? []).map(({ id, imageUrl, name, remark }: CheckFileItem) => ({ id, imageUrl: imageUrl || refuse('附件缺少地址'), name, remark }))

export const archive: Routes = {
  'POST customer/healthData/checkFileList': ({ user, params }) =>
    listed(archiveOf(personShown(user, params.userId), kindAsked(params)).map(archiveAnswer).filter(record => matches(record, params)), params),

  'POST customer/healthData/addCheckFileData': ({ user, params }) => {
    // The record may be for another person than the one signed in. `upType` below keeps the
    // difference: 1 when they are the same person, 5 when they are not.
    const person = personShown(user, params.userId)
    const dataType = kindAsked(params)
    const attachments = attachmentsIn(params, dataType)
    addToArchive({ userId: person.id, dataType, upType: person === user ? 1 : 5, createdAt: Date.now(), fields: pick(FIELDS, params), attachments })
    // The task is completed for the signed-in user, also when the meal belongs to someone else.
    if (dataType === ArchiveKind.Diet)
      completeTask(user, PLAN_TASK)
  },

  // An edit adds the new attachments and keeps the others, whether it names them or not: only `deleteFiles` removes any.
  'POST customer/healthData/editCheckFileData': ({ user, params }) => {
    // The kind is taken from the stored record and not from the request, so the attachments are
    // read from the field that suits the record.
    const record = archiveRecordShown(user, params.id) ?? refuse('该记录不存在')
    const attachments = attachmentsIn(params, record.dataType)
    // A field that the request leaves out keeps its stored value, because `pick` returns only
    // those that are present.
    Object.assign(record.fields, pick(FIELDS, params))
    // Having no id marks an attachment as new. Without this filter those sent back by the form
    // would be handed over a second time.
    attach(record, attachments.filter(({ id }) => !id))
  },

  'GET customer/healthData/deleteFiles': ({ user, params }) => {
    // All are checked before the first one goes.
    const removals = [...new Set(String(params.ids).split(','))].map(id => removalOfAttachment(user, id) ?? removalOfExecAttachment(user, id) ?? removalOfBodyPhoto(user, id))
    // By now each distinct id has become a function that does the removal, looked for first among
    // the archive's attachments, then those of the plan records, then the body photos.
    removals.forEach(remove => remove())
  },

  'POST customer/somaticData/list': ({ user, params }) => listed(bodyDataOf(personShown(user, params.userId)), params),

  'POST customer/somaticData/add': ({ user, params }) => {
    const person = personShown(user, params.userId)
    const values = pick(BODY_FIELDS, params) as Pick<SomaticDataRecord, typeof BODY_FIELDS[number]>
    // Owner, origin and creation time are set after the spread and come from the server, while
    // `time` is whatever the form gave as the moment of measuring.
    addBodyData({ ...values, userId: person.id, upType: person === user ? 1 : 5, createTime: timeText(Date.now()) })
  },

  'POST customer/somaticData/edit': ({ user, params }) => void Object.assign(bodyDataShown(user, params.id) ?? refuse('该记录不存在'), pick(BODY_FIELDS, params)),

  'GET customer/somaticData/delete': ({ user, params }) => {
    // All ids are resolved before the first entry is removed, so one unknown id refuses the
    // request and leaves the list as it was.
    const doomed = String(params.ids).split(',').map(id => bodyDataShown(user, id) ?? refuse('该记录不存在'))
    doomed.forEach(entry => bodyData.splice(bodyData.indexOf(entry), 1))
  },

  'POST customer/somaticData/findComparData': ({ user, params }): SomaticDataComparisonAnswer => {
    // Here `id` is the person's id, not that of an entry.
    const person = personShown(user, params.id)
    const entries = bodyDataOf(person).sort((a, b) => b.time.localeCompare(a.time))
    // `2026-06-17` matches every entry of that day, and since the entries run from newest to
    // oldest the last one measured wins. A day without an entry gives null.
    const ofDay = (date: unknown) => entries.find(({ time }) => time.startsWith(String(date))) ?? null
    return { data: ofDay(params.date), compareData: ofDay(params.compareDate), newData: entries[0] ?? null, sex: Number(person.sex) }
  },

  'GET butler/programme/findById': ({ user, params, origin }): ButlerProgrammeDetail => {
    // The programme is the father's, so it opens only for someone who may see him. The returned
    // person is not needed; the call is there for its refusal.
    personShown(user, FATHER)
    if (Number(params.id) !== 1)
      refuse('该方案不存在')
    // The creation time is counted back nine days from the request, so the programme keeps looking
    // recent however long the server runs.
    return {
      name: '血压与血脂管理方案',
      orgName: '杭州颐和健康管理中心',
      createTime: timeText(Date.now() - 9 * 24 * 3600_000),
      prName: `${prose(`
        # 饮食
        - 每天吃盐不超过 5 克，先从撤下咸菜开始。
        - 少吃动物内脏和肥肉，每周吃两次鱼。
        # 运动
        每周快走五次，每次三十分钟，以微微出汗为宜。
        > 出现胸闷、头晕，请马上停下并就医。`)}<p>减盐的办法见 <a href="${hostedPage(origin, 'salt-week')}">七天减盐计划</a>。</p>/n`,
      fileUrl: origin + paperPath('summary', 'pdf'),
      fileName: '体检总结与管理方案.pdf',
      fileSize: '1.2KB',
    }
  },
}
