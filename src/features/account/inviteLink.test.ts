import { expect, it } from 'vitest'
import { buildInviteLink, InviteType, parseInviteLink, parseJoinCode } from './inviteLink'

const REGISTER = 'https://kestova.example/mobile/shareApi/register'

it('reads back the links it builds', () => {
  expect(parseInviteLink(buildInviteLink('HZ8801', InviteType.organization))).toEqual({ phone: '', authCode: 'HZ8801', params: { inviteType: '3' } })
  expect(parseInviteLink(buildInviteLink('13800000001', InviteType.person))).toEqual({ phone: '13800000001', authCode: '', params: { inviteType: '1' } })
})

it.each([
  [`${REGISTER}/13800000001/Ab12c3?inviteType=3`, '13800000001', 'Ab12c3'],
  [`${REGISTER}/13800000001/Ab12c34`, '13800000001', ''],
  [`${REGISTER}/138000000012`, '', ''],
  [`${REGISTER}/12800000001/Ab12c3`, '', ''],
  [`${REGISTER}/138000`, '', '138000'],
  [`${REGISTER}/13800000001?next=/register/Ab12c3`, '13800000001', ''],
  [null, '', ''],
])('finds in %s the phone "%s" and the code "%s"', (link, phone, authCode) => {
  expect(parseInviteLink(link)).toMatchObject({ phone, authCode })
})

it('decodes the parameters and drops broken ones', () => {
  expect(parseInviteLink('x?name=%E9%99%88&flag&=1&cut=a=b&broken=%E9&next=a?b').params).toEqual({ name: '陈', flag: '', cut: 'a', next: 'a?b' })
})

it.each([
  [`${REGISTER}/HZ8801?inviteType=3`, 'HZ8801'],
  [`${REGISTER}/13800000001/HZ8801?inviteType=1&from=a/b`, 'HZ8801'],
  [`${REGISTER}/HZ8801?inviteType=2`, ''],
  [`${REGISTER}/HZ8801`, ''],
  ['/HZ8801?inviteType=3', ''],
  ['HZ8801?from=a/b', ''],
])('takes from %s the join code "%s"', (link, code) => {
  expect(parseJoinCode(link)).toBe(code)
})
