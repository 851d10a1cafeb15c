/*
 * Signs people in by password, SMS code, carrier token or session link, and registers new ones.
 * The ways in meet in loginAnswerOf, which builds the answer for a known person. A carrier token
 * with an unknown number leads to registration instead: the number is remembered in vouchedFor,
 * and a later register call may then leave out the code. Handlers that need no signed-in user are
 * wrapped in open; the checks rely on refuse not returning.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { RegisterForm } from '@/domain/user'
import { loginAnswerOf, newPerson, people, personByPhone, personOfSession, SMS_CODE } from '../data/people'
import { open, refuse } from '../endpoint'
import { nextId, table } from '../state'

/**
 * Has no anchors on purpose of its two uses: checkPhone compares the match with the whole input,
 * while appQuickLogin looks for a number inside a longer text.
 */
const MOBILE_NUMBER = /1[3-9]\d{9}/

/** Numbers that the carrier has vouched for: they may register without a code. */
const vouchedFor = table<string>()

const accountOf = (phone: string): Person => personByPhone(phone) ?? refuse('该手机号尚未注册，请先注册')

function checkPhone(phone = '') {
  // Comparing the match with the input makes up for the missing anchors. "13800000001" passes, but
  // "138000000012" matches only its first 11 digits and is refused. A missing phone becomes an
  // empty text, finds no match and is refused too.
  if (phone.match(MOBILE_NUMBER)?.[0] !== phone)
    refuse('请输入正确的手机号')
}

export function checkSmsCode(code: unknown) {
  if (code !== SMS_CODE)
    refuse('验证码错误')
}

export const login: Routes = {
  'POST customer/login': open(({ params }) => {
    const person = accountOf(params.phone)
    // Compares the stored digest with userPwd as it arrives, so the client must send the digest
    // and not the plain password.
    return person.passwordDigest === params.userPwd ? loginAnswerOf(person) : refuse('手机号或密码错误')
  }),

  'GET customer/smsCode': open(({ params }) => checkPhone(params.phone)),

  'GET customer/phone/login': open(({ params }) => {
    checkSmsCode(params.code)
    return loginAnswerOf(accountOf(params.phone))
  }),

  'POST customer/register': open(({ params }) => {
    const { phone, name, code, password, sex, birthday, birthdayType } = params as RegisterForm
    checkPhone(phone)
    // A code that was sent is checked even for a vouched number; only a missing code is excused,
    // and only for a number in vouchedFor.
    if (code || !vouchedFor.includes(phone))
      checkSmsCode(code)
    if (personByPhone(phone))
      refuse('该手机号已注册，请直接登录')
    // The form numbers the two calendars the other way round than the profile.
    const person = newPerson({ id: nextId(people), phone, name, sex, birthday, birthdayType: birthdayType === '2' ? 1 : 2, passwordDigest: password })
    people.push(person)
    return loginAnswerOf(person)
  }),

  // The carrier's token is any text with the phone number in it, such as "demo-one-tap-13800000001".
  'POST customer/appQuickLogin': open(({ params }) => {
    // For "demo-one-tap-13800000001" this yields "13800000001". String() lets a missing token fail
    // the match and be refused instead of throwing a type error.
    const phone = String(params.token).match(MOBILE_NUMBER)?.[0] ?? refuse('一键登录失败，请使用其他方式登录')
    const person = personByPhone(phone)
    if (person)
      return loginAnswerOf(person)
    // An unknown number is no error here. The answer holds just the phone, without a login, and
    // the number may now register without a code.
    vouchedFor.push(phone)
    return { userInfo: { phone } }
  }),

  'POST customer/user/getUserInfoByToken': open(({ params }) => loginAnswerOf(personOfSession(params.authToken, params.authId) ?? refuse('登录链接已失效，请重新登录'))),

  'GET customer/weixin/getOpenId': ({ user, params }) => params.code ? `demo-open-id-${user.id}` : refuse('微信登录凭证无效'),
}
