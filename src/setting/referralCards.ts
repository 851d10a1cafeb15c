import type { EarningsRecord, PromotionRecord } from '@/domain/membership/referrals'
import { isMale } from '@/domain/account/user'
import { orDashes } from '@/utils/numbers'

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

const money = (yuan: Text) => `¥${orDashes(yuan)}`

function personFacts(sex: Text, age: Text, phone: Text) {
  return [sex ? isMale(sex) ? '男' : '女' : '--', `${orDashes(age)}岁`, orDashes(phone)]
}

interface Looks { firstLevel: string, otherLevels: string, wearer: string, registered: string }

function memberTag({ level, levelName, deviceId }: PromotionRecord, looks: Looks): Tag {
  if (level)
    return { text: orDashes(levelName), look: Number(level) === 1 ? looks.firstLevel : looks.otherLevels }
  return deviceId ? { text: '佩戴用户', look: looks.wearer } : { text: '注册用户', look: looks.registered }
}

/** Someone whom the user has brought in, with what he earns as a member. */
export function promotionView(record: PromotionRecord): ReferralView {
  const { userName, sex, age, phone, level, deviceId, popularizeNum, cultivateNum, directReward, indirectReward, cultivateReward, createTime, regTime, actTime } = record
  const lines: ReferralView['lines'] = []
  if (level) {
    const promoted: [string, string] = ['推广人数：', `${orDashes(popularizeNum)}人`]
    lines.push(
      Number(level) === 1 ? [promoted] : [promoted, ['育成人数：', `${orDashes(cultivateNum)}人`]],
      [['推广服务费：', money(directReward)], ['管理服务费：', money(indirectReward)]],
      [['咨询服务费：', money(cultivateReward)]],
    )
  }
  lines.push([level ? ['加入时间：', orDashes(createTime)] : ['注册时间：', orDashes(regTime)]])
  if (deviceId)
    lines.push([['激活时间：', orDashes(actTime)]])
  return {
    name: orDashes(userName),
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
    lines.push([['佩戴日期：', orDashes(actTime)]])
  if (level)
    lines.push([['加入日期：', orDashes(createTime)]])
  if (!level || levelName)
    lines.push([['注册日期：', orDashes(regTime)]])
  return {
    name: orDashes(userName),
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
    lines.push([['推广人：', [orDashes(popularizeUserName), ...personFacts(popularizeUserSex, popularizeUserAge, popularizeUserPhone)].join(' ')]])
  }
  lines.push(
    [['购买类型：', BUYERS[buyType ?? 0] ?? '--'], ['奖励金额：', Number(rewardPrice) > 0 ? money(rewardPrice) : '--']],
    [['订单号：', orDashes(orderNo)]],
    [['购买时间：', orDashes(createTime)]],
  )
  return {
    name: orDashes(record.buyUserName),
    facts: personFacts(record.buyUserSex, record.buyUserAge, record.buyUserPhone),
    tag: rewardType ? REWARDS[rewardType] ?? UNKNOWN_REWARD : undefined,
    lines,
  }
}
