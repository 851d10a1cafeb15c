import type { Routes } from '../endpoint'
import type { HistoryDictionary } from '@/domain/account/medicalHistory'
import type { UserSettings, WelcomeInfo } from '@/domain/account/user'
import { illnesses } from '../data/illnesses'
import { FATHER, MOTHER, profileOf, switchesOf } from '../data/people'
import { personShown } from '../family/family'
import { idCardOf } from '../membership/idCards'
import { completeTask, PROFILE_TASK } from '../points/tasks'
import { rememberWatch } from '../watch/watches'
import { areasWithin, regions } from './regions'

const SIGN_RECORD_COUNTS: Record<number, number> = { [FATHER]: 2, [MOTHER]: 1 }

const WELCOMES: Record<number, WelcomeInfo> = {
  [MOTHER]: { logUrl: '/mobile/static/logo.png', welcomeWords: '愿您三餐有味，夜夜好眠' },
}

/** What makes the account, and what the server works out: a profile form can't change these. */
const FIXED_FIELDS = ['id', 'phone', 'userId', 'userCode', 'age', 'historyName', 'sign', 'dailySignInAt', 'passwordDigest', 'session', 'switches', 'idCard']

const numberOrNull = (value: unknown) => Number(value) || null
/** Forms send some of these as they were typed. */
const FIELD_TYPES: Record<string, (value: unknown) => unknown> = { sex: String, birthdayType: Number, height: numberOrNull, weight: numberOrNull }

export const user: Routes = {
  'GET customer/index/setup': ({ user, params }): UserSettings => {
    const person = personShown(user, params.id)
    // Not even the family gets to see this number.
    const idCard = person === user ? idCardOf(user) : undefined
    return { user: { ...profileOf(person), idCard }, demonstrate: person.watchType === -1 ? 1 : 0, signRecodeCount: SIGN_RECORD_COUNTS[person.id] ?? 0 }
  },

  'GET customer/index/welcome/:id': ({ user }): WelcomeInfo => WELCOMES[user.id] ?? {},

  'GET butler/getVersion': ({ user }) => switchesOf(user),

  'GET area/list': () => regions,

  'GET area/listByPid': ({ params }) => areasWithin(Number(params.pid)),

  'POST customer/user/findHistoryList': (): HistoryDictionary => ({ list: illnesses, operation: true, trauma: true }),

  'POST unHealth/addUserInfoData': ({ user, params }) => void personShown(user, params.userId),

  'POST customer/user/update': ({ user, params }) => {
    const person = personShown(user, params.id)
    rememberWatch(person)
    for (const [field, value] of Object.entries(params).filter(([field]) => !FIXED_FIELDS.includes(field)))
      Object.assign(person, { [field]: field in FIELD_TYPES ? FIELD_TYPES[field](value) : value })
    // The emergency contact is the last thing that the whole profile's form asks for.
    if (person === user && params.urgentPhone)
      completeTask(user, PROFILE_TASK)
  },
}
