/*
 * Serves the clock-ins of the custom kinds: their schema, a day's list, one entry in full, adding
 * and changing. Entries live in the diary, with the answers under fields.answerList, and that
 * field is also how entryShown tells them from other entries. The person is passed through
 * personShown before a diary is read or written.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { DiaryEntry } from '../records/diary'
import type { CheckinAnswer } from '@/domain/clockIn/customFields'
import dayjs from 'dayjs'
import { clockInSource } from '@/domain/clockIn/entries'
import { toDateText } from '@/utils/DateUtils'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardClockIn } from '../points/clockInRewards'
import { addDiaryEntry, diaryEntriesOf, diaryOf } from '../records/diary'
import { timeText } from '../records/recordAnswer'
import { ownerIdOf } from '../records/records'
import { customKinds } from './customKinds'

/**
 * The number may come as text; one that no kind has is refused.
 */
const kindAsked = (dataType: unknown) => customKinds.find(kind => kind.dataType === Number(dataType)) ?? refuse('该打卡项目不存在')

function entryShown(user: Person, id: unknown) {
  // The request gives only the entry's id, so the owner is derived from it and then checked
  // against the user. An entry without answers, such as one of another kind, is refused as if it
  // did not exist.
  return diaryOf(personShown(user, ownerIdOf(Number(id)))).find(entry => entry.id === Number(id) && entry.fields.answerList) ?? refuse('该记录不存在')
}

function listed({ id, time, createdAt, fields }: DiaryEntry) {
  const answers: CheckinAnswer[] = fields.answerList
  // The list shows the pictures of all image questions together. clockDate is the day the entry is
  // for, createTime the moment it was written down.
  return { id, clockDate: toDateText(time), createTime: timeText(createdAt), images: answers.flatMap(answer => answer.type === 'IMAGE' ? answer.answerList : []) }
}

export const customClockIns: Routes = {
  'POST v2/user/healthdata/customercheckin/getCheckinTypeInfo': ({ params }) => kindAsked(params.dataType),

  'POST v2/user/healthdata/customercheckin/findUserCustomerCheckinList': ({ user, params }) => {
    const day = dayjs(params.dates)
    return diaryEntriesOf(personShown(user, params.userId), Number(params.dataType), +day, +day.endOf('day')).reverse().map(listed)
  },

  'POST v2/user/healthdata/customercheckin/findCustomerCheckinInfo': ({ user, params }) => {
    const { id, dataType, time, fields } = entryShown(user, params.id)
    return { id, dataType, clockDate: toDateText(time), answerList: fields.answerList }
  },

  'POST v2/user/healthdata/customercheckin/add': ({ user, params }) => {
    const person = personShown(user, params.userId)
    const { dataType } = kindAsked(params.dataType)
    // An unreadable date becomes NaN and is refused before anything is stored.
    const time = dayjs(params.uploadTime).valueOf() || refuse('请选择日期')
    // The entry belongs to the person, while source is derived from both the person and the user
    // who wrote it.
    addDiaryEntry(person, { dataType, time, createdAt: Date.now(), source: clockInSource(person.id, user.id), fields: { answerList: params.answerList ?? [] } })
    // The reward goes to the user who clocked in, even when the entry is for someone else. It
    // comes last, so a refused entry earns nothing.
    rewardClockIn(user, dataType)
  },

  'POST v2/user/healthdata/customercheckin/update': ({ user, params }) => {
    // Replaces all answers at once and leaves the day, the kind and the time of writing alone.
    // Without answers it stores an empty list, which still counts as true, so entryShown goes on
    // finding the entry.
    entryShown(user, params.id).fields = { answerList: params.answerList ?? [] }
  },
}
