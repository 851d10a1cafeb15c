/*
 * Tests through ApiModel that points are booked once where they should be, and that news of a
 * reward is given once.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { signInAs } from '~tests/unit/session'
import { FATHER, personById, SMS_CODE } from '../data/people'
import { balanceOf } from './points'

it('books the points for sharing a report once a day, and no others that are not earned this way', async () => {
  signInAs(FATHER)
  const before = balanceOf(personById(FATHER))
  const share = async () => (await ApiModel.main.shareRecord(), await ApiModel.main.userAddIntegral({ type: 29 })).data
  // The elements are awaited in order, so the first share pays 10, the second 0, and the balance
  // is read after both.
  expect([await share(), await share(), balanceOf(personById(FATHER)) - before]).toEqual([10, 0, 10])
  const groups = (await ApiModel.setting.getIntegralTask({ modeType: 2 })).data as any[]
  expect(groups.flatMap(({ list }) => list).find(({ type }) => type === 29)).toMatchObject({ hasFinish: 1 })
  // Type 32 is the reward for wearing the watch, which cannot be claimed by this request.
  await expect(ApiModel.main.userAddIntegral({ type: 32 })).rejects.toBeDefined()
})

it('rewards the inviter of a new user, and tells him once', async () => {
  await ApiModel.login.RegisterAccount({ phone: '13900000077', name: '吴桂香', code: SMS_CODE, password: 'x', sex: '2', birthday: '1960-03-01', birthdayType: '1', invitePhone: personById(FATHER).phone, appId: '' } as never)
  signInAs(FATHER)
  const news = async () => (await ApiModel.main.getInviteIntegralData()).data
  // The inviter's older invitations are seeded as told, so only the new 200 points appear.
  expect(await news()).toMatchObject({ obtainIntegral: 200, list: [{ userName: '吴桂香' }] })
  expect(await news()).toMatchObject({ obtainIntegral: 0, list: [] })
  const { data: { records } } = await ApiModel.setting.getIntegralDetail({ pageNum: 1, pageSize: 1 })
  // The list runs newest first, so a page of one row holds the latest reward.
  expect(records).toMatchObject([{ typeName: '邀请好友注册', num: 200 }])
})
