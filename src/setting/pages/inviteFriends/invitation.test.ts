import { expect, it } from 'vitest'
import { storage } from '@/utils/storage'
import { readInvitation } from './invitation'

it.each([
  ['13800000001', '1', '138****0001', 'icon_man'],
  ['85212345', '2', '85212345', 'icon_woman'],
])('invites with the whole of the number %s and shows it masked when it is a mobile\'s', (phone, sex, shownPhone, avatar) => {
  storage.set('userInfoBean', JSON.stringify({ user: { name: '陈建国', phone, sex } }))
  expect(readInvitation()).toMatchObject({
    shownPhone,
    avatarUrl: expect.stringContaining(`/WeChat/images/${avatar}.png`),
    link: expect.stringContaining(`/shareApi/register/${phone}?inviteType=1`),
    shareCard: { title: '陈建国邀请您注册，快去注册吧', path: `/pages/start/start?sharePhone=${phone}&type=1&formType=2` },
  })
})
