/*
 * Answers the requests that change an account: password, phone number, closing it, and whether its
 * watch reports a position. The password routes are open and find the person by phone, while the
 * others act for the signed-in user. Every check ends in `refuse`, which doesn't return, so the
 * changes come after the checks.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { LocationSwitch } from '@/domain/account/account'
import { personByPhone } from '../data/people'
import { open, refuse } from '../endpoint'
import { familyLinks, linksOf, personShown } from '../family/family'
import { table } from '../state'
import { accountOf, checkPhone, checkSmsCode } from './loginRoutes'

/** The people who have stopped their watch from reporting its position. */
const unlocated = table<number>()

/**
 * Only those who switched it off are listed, so a new person is located from the start.
 */
export const isLocated = ({ id }: Pick<Person, 'id'>) => !unlocated.includes(id)

/**
 * The check is needed because `indexOf` gives -1 for a missing row, and `splice` would then take
 * out the last one.
 */
function remove<Row>(rows: Row[], row: Row) {
  if (rows.includes(row))
    rows.splice(rows.indexOf(row), 1)
}

/** The row stays, nameless, so that its id is never given to a newcomer who would inherit its records. */
function cancelAccount(person: Person) {
  linksOf(person).forEach(link => remove(familyLinks, link))
  Object.assign(person, { phone: '已注销', name: '已注销用户', passwordDigest: '', session: person.session + 1 })
}

export const account: Routes = {
  'GET customer/getPwdSms': open(({ params }) => {
    checkPhone(params.phone)
    accountOf(params.phone)
  }),

  'GET customer/updatePwd': open(({ params }) => {
    checkPhone(params.phone)
    checkSmsCode(params.code)
    accountOf(params.phone).passwordDigest = params.pwd || refuse('请输入新密码')
  }),

  'GET customer/updatePhone': ({ user, params }) => {
    checkPhone(params.phone)
    checkSmsCode(params.code)
    // The user's present number is refused as well, since it is found like any other.
    if (personByPhone(params.phone))
      refuse('该手机号已被绑定，请换一个号码')
    user.phone = params.phone
  },

  'GET customer/logoutUser': ({ user, params }) => Number(params.id) === user.id ? cancelAccount(user) : refuse('只能注销本人的账号'),

  'POST customer/user/findlocationSwitch': ({ user, params }): LocationSwitch => {
    const { id } = personShown(user, params.userId)
    return { userId: id, isLocation: isLocated({ id }) ? 1 : 0 }
  },

  'POST customer/user/locationSwitch': ({ user, params }) => {
    const { id } = personShown(user, params.userId)
    // Removing first keeps a single entry for an id, however often the switch is turned off.
    remove(unlocated, id)
    if (Number(params.isLocation) !== 1)
      unlocated.push(id)
  },
}
