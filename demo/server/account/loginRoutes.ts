/*
 * Signs people in by password, SMS code, one-tap token or session, and registers new ones. Phone
 * numbers serve as the key throughout: `accountOf` turns one into a person or refuses. A one-tap
 * login with an unknown number leads on to registration through `vouchedFor`, and registering also
 * records the store and the inviter.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { InviteStoreEntry, RegisterForm } from '@/domain/account/user'
import { loginAnswerOf, newPerson, people, personById, personByPhone, personOfSession, SMS_CODE } from '../data/people'
import { open, refuse } from '../endpoint'
import { rewardInvitation } from '../points/tasks'
import { nextId, table } from '../state'
import { keepRegistration, organizationByCode, organizationOf } from './organizations'

/**
 * Not anchored, because the one-tap login searches for a number inside a longer text. Whoever
 * needs the whole text to be a number has to compare, as `checkPhone` does.
 */
const MOBILE_NUMBER = /1[3-9]\d{9}/

/** Numbers that the carrier has vouched for: they may register without a code. */
const vouchedFor = table<string>()

export const accountOf = (phone: string): Person => personByPhone(phone) ?? refuse('该手机号尚未注册，请先注册')

export function checkPhone(phone = '') {
  // Twelve digits such as 138000000019 match only in their first eleven, so they differ from the
  // match and are refused. A text without a match compares as undefined and is refused too.
  if (phone.match(MOBILE_NUMBER)?.[0] !== phone)
    refuse('请输入正确的手机号')
}

export function checkSmsCode(code: unknown) {
  if (code !== SMS_CODE)
    refuse('验证码错误')
}

/** The stores of the organisation with this code, or of the one that the person with this phone belongs to. */
function storesFor(codeOrPhone: string): InviteStoreEntry[] {
  // The text is tried as a phone number first and as an organisation's code only if nobody has
  // that number. An inviter without an organisation gives an empty list, not an error.
  const inviter = personByPhone(codeOrPhone)
  const organization = inviter ? organizationOf(inviter.id) : organizationByCode(codeOrPhone)
  return organization?.stores.map(store => ({ ...store, parentOrgName: organization.name })) ?? []
}

function invitationOf({ authCode = '', invitePhone = '', organizationsId }: RegisterForm) {
  if (authCode && !organizationByCode(authCode))
    refuse('机构授权码不存在，请核对后重试')
  const inviter = invitePhone ? personByPhone(invitePhone) ?? refuse('邀请人尚未注册，请核对手机号') : undefined
  // The code's stores stand before the inviter's, so with both given and no store chosen, the
  // first store of the code's organisation wins. A chosen store must be in one of the two lists.
  const stores = [...storesFor(authCode), ...storesFor(invitePhone)]
  const store = organizationsId ? stores.find(store => store.id === organizationsId) ?? refuse('所选门店不属于该机构') : stores[0]
  // Both may be undefined: a person can register without a store, an inviter or either.
  return { storeId: store?.id, inviterId: inviter?.id }
}

export const login: Routes = {
  'POST customer/login': open(({ params }) => {
    const person = accountOf(params.phone)
    return person.passwordDigest === params.userPwd ? loginAnswerOf(person) : refuse('手机号或密码错误')
  }),

  'GET customer/smsCode': open(({ params }) => checkPhone(params.phone)),

  'GET customer/phone/login': open(({ params }) => {
    checkSmsCode(params.code)
    return loginAnswerOf(accountOf(params.phone))
  }),

  'GET customer/findOrgList': open(({ params }) => storesFor(params.obj ?? '')),

  'POST customer/register': open(({ params }) => {
    const { phone, name, code, password, sex, birthday, birthdayType } = params as RegisterForm
    checkPhone(phone)
    // A vouched number may leave the code out, but a code that is sent is checked all the same.
    if (code || !vouchedFor.includes(phone))
      checkSmsCode(code)
    if (personByPhone(phone))
      refuse('该手机号已注册，请直接登录')
    // Worked out before the person is made, so that a refused code, inviter or store leaves no
    // half-registered person behind.
    const invitation = invitationOf(params as RegisterForm)
    // The form numbers the two calendars the other way round than the profile.
    const person = newPerson({ id: nextId(people), phone, name, sex, birthday, birthdayType: birthdayType === '2' ? 1 : 2, passwordDigest: password })
    people.push(person)
    keepRegistration({ personId: person.id, ...invitation })
    if (invitation.inviterId)
      rewardInvitation(personById(invitation.inviterId), person)
    return loginAnswerOf(person)
  }),

  // The carrier's token is any text with the phone number in it, such as "demo-one-tap-13800000001".
  'POST customer/appQuickLogin': open(({ params }) => {
    const phone = String(params.token).match(MOBILE_NUMBER)?.[0] ?? refuse('一键登录失败，请使用其他方式登录')
    const person = personByPhone(phone)
    if (person)
      return loginAnswerOf(person)
    // The answer holds just the number, without a login. A later registration with this number
    // passes without a code.
    vouchedFor.push(phone)
    return { userInfo: { phone } }
  }),

  'POST customer/user/getUserInfoByToken': open(({ params }) => loginAnswerOf(personOfSession(params.authToken, params.authId) ?? refuse('登录链接已失效'))),

  'GET customer/weixin/getOpenId': ({ user, params }) => params.code ? `demo-open-id-${user.id}` : refuse('微信登录凭证无效'),
}
