/*
 * Answers for a person's profile and settings, and for the lists that the profile's form offers,
 * such as regions, nations and illnesses. Where a request names a person, `personShown` settles
 * whom it concerns, who may be another than the signed-in user. An update writes the form's fields
 * straight onto that person, so the next setup request shows them.
 */
import type { Routes } from '../endpoint'
import type { HistoryDictionary } from '@/domain/account/medicalHistory'
import type { UserSettings, WelcomeInfo } from '@/domain/account/user'
import { illnesses } from '../data/illnesses'
import { FATHER, MOTHER, profileOf, switchesOf } from '../data/people'
import { personShown } from '../family/family'
import { idCardOf } from '../membership/rights/idCards'
import { completeTask, PROFILE_TASK } from '../points/tasks'
import { rememberWatch } from '../watch/watches'
import { areasWithin, regions } from './regions'

/**
 * Whoever isn't listed has a count of 0.
 */
const SIGN_RECORD_COUNTS: Record<number, number> = { [FATHER]: 2, [MOTHER]: 1 }

const WELCOMES: Record<number, WelcomeInfo> = {
  [MOTHER]: { logUrl: '/mobile/static/logo.png', welcomeWords: '愿您三餐有味，夜夜好眠' },
}

/** What makes the account, and what the server works out: a profile form can't change these. */
const FIXED_FIELDS = ['id', 'phone', 'userId', 'userCode', 'age', 'historyName', 'sign', 'dailySignInAt', 'passwordDigest', 'session', 'switches', 'idCard']

/**
 * Separated by single spaces and without the ending 族, which the route adds to each.
 */
const NATIONS = '汉 蒙古 回 藏 维吾尔 苗 彝 壮 布依 朝鲜 满 侗 瑶 白 土家 哈尼 哈萨克 傣 黎 傈僳 佤 畲 高山 拉祜 水 东乡 纳西 景颇 柯尔克孜 土 达斡尔 仫佬 羌 布朗 撒拉 毛南 仡佬 锡伯 阿昌 普米 塔吉克 怒 乌孜别克 俄罗斯 鄂温克 德昂 保安 裕固 京 塔塔尔 独龙 鄂伦春 赫哲 门巴 珞巴 基诺'

/**
 * "172" becomes 172, while an empty text, one that is no number and zero all become null.
 */
const numberOrNull = (value: unknown) => Number(value) || null
/** Forms send some of these as they were typed. */
const FIELD_TYPES: Record<string, (value: unknown) => unknown> = { sex: String, birthdayType: Number, height: numberOrNull, weight: numberOrNull, waistline: numberOrNull }

export const user: Routes = {
  'GET customer/index/setup': ({ user, params }): UserSettings => {
    const person = personShown(user, params.id)
    // Not even the family gets to see this number.
    const idCard = person === user ? idCardOf(user) : undefined
    // `idCard` stands after the spread, so it replaces a field of that name in the profile, and
    // for a relative it is undefined.
    return { user: { ...profileOf(person), idCard }, demonstrate: person.watchType === -1 ? 1 : 0, signRecodeCount: SIGN_RECORD_COUNTS[person.id] ?? 0 }
  },

  'GET customer/index/welcome/:id': ({ user }): WelcomeInfo => WELCOMES[user.id] ?? {},

  'GET butler/getVersion': ({ user }) => switchesOf(user),

  'GET area/list': () => regions,

  'GET area/listByPid': ({ params }) => areasWithin(Number(params.pid)),

  'GET butler/user/typeList/2': () => NATIONS.split(' ').map(name => ({ dictName: `${name}族` })),

  'POST customer/user/findHistoryList': (): HistoryDictionary => ({ list: illnesses, operation: true, trauma: true }),

  'POST unHealth/addUserInfoData': ({ user, params }) => void personShown(user, params.userId),

  'POST customer/user/update': ({ user, params }) => {
    const person = personShown(user, params.id)
    // Comes before the loop, while the person still has the values from before this form.
    rememberWatch(person)
    // Other fields are stored under the name they were sent with. A new field that only the server
    // may set therefore has to be added to `FIXED_FIELDS`, or a form could overwrite it.
    for (const [field, value] of Object.entries(params).filter(([field]) => !FIXED_FIELDS.includes(field)))
      Object.assign(person, { [field]: field in FIELD_TYPES ? FIELD_TYPES[field](value) : value })
    // The emergency contact is the last thing that the whole profile's form asks for.
    if (person === user && params.urgentPhone)
      completeTask(user, PROFILE_TASK)
  },
}
