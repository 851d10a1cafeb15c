import { expect, it } from 'vitest'
import { earningView, promotionView, teamView } from './referralCards'

const person = { userName: '王秀英', sex: '2', age: 61, phone: '13900000001', regTime: '2026-01-02', actTime: '2026-01-03', createTime: '2026-02-01' }
const member = { ...person, levelName: '推广员', popularizeNum: 0, cultivateNum: 2, directReward: 19.8, indirectReward: 0, cultivateReward: 5 }

const shown = ({ tag, lines }: ReturnType<typeof teamView>) => [tag?.text, ...lines.map(line => line.map(fact => fact.join('')).join(' '))]

it.each([
  ['a registered person', person, ['注册用户', '注册时间：2026-01-02'], ['注册用户', '会员人数：--人', '注册日期：2026-01-02']],
  [
    'someone with a watch',
    { ...person, deviceId: 'T1' },
    ['佩戴用户', '注册时间：2026-01-02', '激活时间：2026-01-03'],
    ['佩戴用户', '会员人数：--人', '佩戴日期：2026-01-03', '注册日期：2026-01-02'],
  ],
  [
    'a member of the first level',
    { ...member, level: '1' },
    ['推广员', '推广人数：0人', '推广服务费：¥19.8 管理服务费：¥0', '咨询服务费：¥5', '加入时间：2026-02-01'],
    ['推广员', '会员人数：--人', '加入日期：2026-02-01', '注册日期：2026-01-02'],
  ],
  [
    'a higher member without a name for his level',
    { ...member, level: 2, levelName: null, popularizeNum: 3 },
    ['--', '推广人数：3人 育成人数：2人', '推广服务费：¥19.8 管理服务费：¥0', '咨询服务费：¥5', '加入时间：2026-02-01'],
    ['--', '会员人数：3人', '加入日期：2026-02-01'],
  ],
])('shows %s among the promotions and in the team', (_, record, promotion, team) => {
  expect(shown(promotionView(record))).toEqual(promotion)
  expect(shown(teamView(record))).toEqual(team)
})

it('names the promoter only of what others have promoted, and no reward of nothing', () => {
  const record = { buyType: 2, rewardPrice: 59.8, orderNo: 'KV1', createTime: '2026-02-01', popularizeUserName: '李强', popularizeUserSex: 1, popularizeUserAge: 55 }
  const purchase = ['订单号：KV1', '购买时间：2026-02-01']
  expect(shown(earningView({ ...record, rewardType: 1 }))).toEqual(['推广服务费', '购买类型：亲情购买 奖励金额：¥59.8', ...purchase])
  expect(shown(earningView({ ...record, rewardType: 4, rewardPrice: 0 }))).toEqual(['咨询服务费', '推广人：李强 男 55岁 --', '购买类型：亲情购买 奖励金额：--', ...purchase])
  expect(earningView({})).toMatchObject({ name: '--', facts: ['--', '--岁', '--'], tag: undefined })
})
