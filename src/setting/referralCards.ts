import type { EarningsRecord, PromotionRecord } from '@/domain/membership/referrals'

type Text = string | number | null | undefined

/** What a `ReferralCard` shows. */
export interface ReferralView {
  name: string
  /** Sex, age and phone number. */
  facts: string[]
  tag?: Tag
  /** Each line holds one or two facts with their labels. */
  lines: [label: string, value: string][][]
}

interface Tag { text: string, look: string }

const ORANGE = 'tint-caution'
const SALMON = 'bg-danger-soft text-high-deep'
const GREEN = 'tint-good'
const TURQUOISE = 'tint-accent'

const REWARDS: Record<number, Tag> = {
  1: { text: '推广服务费', look: ORANGE },
  2: { text: '管理服务费', look: SALMON },
  3: { text: '咨询服务费', look: GREEN },
  4: { text: '咨询服务费', look: GREEN },
}
const UNKNOWN_REWARD: Tag = { text: '--', look: GREEN }
const PROMOTING = 1

const BUYERS: Record<number, string> = { 1: '本人购买', 2: '亲情购买' }

const known = (value: Text) => value || value === 0 ? String(value) : '--'
const money = (yuan: Text) => `¥${known(yuan)}`

function personFacts(sex: Text, age: Text, phone: Text) {
  return [sex ? Number(sex) === 1 ? '男' : '女' : '--', `${known(age)}岁`, known(phone)]
}

interface Looks { firstLevel: string, otherLevels: string, wearer: string, registered: string }

function memberTag({ level, levelName, deviceId }: PromotionRecord, looks: Looks): Tag {
  if (level)
    return { text: known(levelName), look: Number(level) === 1 ? looks.firstLevel : looks.otherLevels }
  return deviceId ? { text: '佩戴用户', look: looks.wearer } : { text: '注册用户', look: looks.registered }
}

/** Someone whom the user has brought in, with what he earns as a member. */
export function promotionView(record: PromotionRecord): ReferralView {
  const { userName, sex, age, phone, level, deviceId, popularizeNum, cultivateNum, directReward, indirectReward, cultivateReward, createTime, regTime, actTime } = record
  const lines: ReferralView['lines'] = []
  if (level) {
    const promoted: [string, string] = ['推广人数：', `${known(popularizeNum)}人`]
    lines.push(
      Number(level) === 1 ? [promoted] : [promoted, ['育成人数：', `${known(cultivateNum)}人`]],
      [['推广服务费：', money(directReward)], ['管理服务费：', money(indirectReward)]],
      [['咨询服务费：', money(cultivateReward)]],
    )
  }
  lines.push([level ? ['加入时间：', known(createTime)] : ['注册时间：', known(regTime)]])
  if (deviceId)
    lines.push([['激活时间：', known(actTime)]])
  return {
    name: known(userName),
    facts: personFacts(sex, age, phone),
    tag: memberTag(record, { firstLevel: ORANGE, otherLevels: GREEN, wearer: GREEN, registered: ORANGE }),
    lines,
  }
}

/** The same person as one of the user's team. */
export function teamView(record: PromotionRecord): ReferralView {
  const { userName, sex, age, phone, level, levelName, deviceId, popularizeNum, createTime, regTime, actTime } = record
  const lines: ReferralView['lines'] = [[['会员人数：', `${popularizeNum || '--'}人`]]]
  if (!level && deviceId)
    lines.push([['佩戴日期：', known(actTime)]])
  if (level)
    lines.push([['加入日期：', known(createTime)]])
  if (!level || levelName)
    lines.push([['注册日期：', known(regTime)]])
  return {
    name: known(userName),
    facts: personFacts(sex, age, phone),
    tag: memberTag(record, { firstLevel: GREEN, otherLevels: TURQUOISE, wearer: TURQUOISE, registered: ORANGE }),
    lines,
  }
}

/** What the user was paid for one purchase. The promoter is named where the user has not promoted it himself. */
export function earningView(record: EarningsRecord): ReferralView {
  const { rewardType, rewardPrice, buyType, orderNo, createTime } = record
  const lines: ReferralView['lines'] = []
  if (rewardType && rewardType !== PROMOTING) {
    const { popularizeUserName, popularizeUserSex, popularizeUserAge, popularizeUserPhone } = record
    lines.push([['推广人：', [known(popularizeUserName), ...personFacts(popularizeUserSex, popularizeUserAge, popularizeUserPhone)].join(' ')]])
  }
  lines.push(
    [['购买类型：', BUYERS[buyType ?? 0] ?? '--'], ['奖励金额：', Number(rewardPrice) > 0 ? money(rewardPrice) : '--']],
    [['订单号：', known(orderNo)]],
    [['购买时间：', known(createTime)]],
  )
  return {
    name: known(record.buyUserName),
    facts: personFacts(record.buyUserSex, record.buyUserAge, record.buyUserPhone),
    tag: rewardType ? REWARDS[rewardType] ?? UNKNOWN_REWARD : undefined,
    lines,
  }
}
