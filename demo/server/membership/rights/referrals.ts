/*
 * Works out what users earn from the people they have invited. Both the starting earnings and
 * teamOf ask memberSince which of the invited are members: it looks at the actual rights of people
 * with an account and draws from randomFor for the others. Later earnings come from reward, which
 * is called once an order for rights is paid. All amounts are shares of RIGHTS.price.
 */
import type { InviteRecord } from '@/domain/account/organization'
import type { EarningsRecord, PromotionRecord } from '@/domain/membership/referrals'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { SELF } from '@/domain/membership/kin'
import { invitedBy } from '~demo/server/account/invitations'
import { registrationOf } from '~demo/server/account/organizations'
import { DAUGHTER, FATHER, people, personById, profileOf } from '~demo/server/data/people'
import { randomFor } from '~demo/server/data/random'
import { table } from '~demo/server/state'
import { RIGHTS, rightsUnder } from './equity'
import { child, daughter, idCardOf } from './idCards'
import { kinOf } from './kin'

/**
 * Read at level - 1, so the length of this list is also the highest level that teamOf draws.
 */
const LEVELS = ['推广员', '高级推广员', '推广主管']
const TIME = 'YYYY-MM-DD HH:mm:ss'

/** What a purchase pays for promoting, for managing and, in two kinds, for advising. */
const SHARES = [0.2, 0.08, 0.05, 0.03]

/** Whom the members have brought in themselves. */
const SECOND_CIRCLE = '汪玉珍 邱国梁 石秀兰 龚长富 程慧敏 邓守信 傅月娥 钟德胜 郝桂芝 龙启明 段秋菊 雷振华'.split(' ')

type Someone = Pick<InviteRecord, 'name' | 'sex' | 'age' | 'phone'>
type Earning = EarningsRecord & { userId: number, createTime: string }
/**
 * A sale without isForSelf counts as one for the buyer himself.
 */
interface Sale { buyer: Someone, promoter: Someone, orderNo: string, createTime: string, isForSelf?: boolean }

/**
 * The reward type runs from 1 to 4 and picks the share at its number less one: type 1 pays 399 ×
 * 0.2 = 79.8, type 2 pays 399 × 0.08 = 31.92. Rounding to two places removes the remainders of
 * floating-point arithmetic.
 */
function earning(userId: number, rewardType: number, { buyer, promoter, orderNo, createTime, isForSelf = true }: Sale): Earning {
  return {
    userId,
    rewardType,
    rewardPrice: Number((RIGHTS.price * SHARES[rewardType - 1]).toFixed(2)),
    buyType: isForSelf ? 1 : 2,
    buyUserName: buyer.name,
    buyUserSex: buyer.sex,
    buyUserAge: buyer.age,
    buyUserPhone: buyer.phone,
    popularizeUserName: promoter.name,
    popularizeUserSex: promoter.sex,
    popularizeUserAge: promoter.age,
    popularizeUserPhone: promoter.phone,
    orderNo,
    createTime,
  }
}

/** Some hours after another moment, but never in the future. */
const hoursAfter = (time: string | null | undefined, hours: number) => dayjs(Math.min(dayjs(time).add(hours, 'hour').valueOf(), Date.now())).format(TIME)

/**
 * Falls back on the number that the user has registered for himself. Without either it is
 * undefined, which finds no rights.
 */
const selfNumberOf = (user: Person) => idCardOf(user) ?? kinOf(user).find(({ relation }) => relation === SELF)?.idCard

/** When someone bought rights of his own; nothing while he has none. */
function memberSince({ name, phone, createTime }: InviteRecord) {
  // An invitation is matched to an account by its phone number.
  const user = people.find(person => person.phone === phone)
  if (user)
    return rightsUnder(selfNumberOf(user))?.createTime
  const { chance, between } = randomFor('member', name)
  return chance(0.6) ? hoursAfter(createTime, between(2, 40)) : undefined
}

function pastEarnings(): Earning[] {
  const user = personById(FATHER)
  const father = profileOf(user)
  // Invited people with an account are left out here; the daughter's two purchases are added below
  // from the actual rights.
  const members = invitedBy(user)
    .filter(({ phone }) => !people.some(person => person.phone === phone))
    .flatMap((member) => {
      const since = memberSince(member)
      return since ? [{ member, since }] : []
    })
  // Every fourth purchase, at index 3, 7 and so on, is for somebody else. The three groups number
  // their orders from 200100, 200200 and 200300, which keeps them apart while each has at most a
  // hundred.
  const ofMembers = members.map(({ member, since }, index) =>
    earning(FATHER, 1, { buyer: member, promoter: father, orderNo: `KVRIGHTS${200100 + index}`, createTime: since, isForSelf: index % 4 !== 3 }))
  const ofTheirs = SECOND_CIRCLE.map((name, index) => {
    // The names are dealt out to the members in turn: with five members, index 5 goes back to the
    // first. There must be at least one member, or the destructuring throws.
    const { member, since } = members[index % members.length]
    const { between } = randomFor('second circle', name)
    const buyer = { name, sex: index % 2 ? '1' : '2', age: between(50, 78), phone: `1390001${between(1000, 9999)}` }
    // The types go round as 2, 3, 4, 2 and so on, so the indirect reward and both kinds of
    // advising all occur.
    return earning(FATHER, 2 + index % 3, { buyer, promoter: member, orderNo: `KVRIGHTS${200200 + index}`, createTime: hoursAfter(since, between(1, 30)) })
  })
  const buyer = profileOf(personById(DAUGHTER))
  // The daughter pays for both, for herself at index 0 and then for the child. The non-null
  // assertion rests on both having a row in the starting rights.
  const ofTheFamily = [daughter, child].map(({ idCard }, index) =>
    earning(FATHER, 1, { buyer, promoter: father, orderNo: `KVRIGHTS${200300 + index}`, createTime: rightsUnder(idCard)!.createTime, isForSelf: index === 0 }))
  return [...ofMembers, ...ofTheirs, ...ofTheFamily]
}

const earnings = table(pastEarnings)

/**
 * Comparing as text gives the order in time, because TIME runs from the year down to the second
 * with fixed widths.
 */
const newestFirst = (a: { createTime: string }, b: { createTime: string }) => b.createTime.localeCompare(a.createTime)

/**
 * Reversed first because the sort is stable: of rows from the same second, the one added last then
 * comes out on top. The filter has made a copy, so the table keeps its order.
 */
export const earningsOf = (user: Person) => earnings.filter(({ userId }) => userId === user.id).reverse().sort(newestFirst)

/** Pays whoever has invited the buyer, and that one's own inviter. */
export function reward(user: Person, orderNo: string, isForSelf: boolean) {
  const inviterId = registrationOf(user.id)?.inviterId
  if (!inviterId)
    return
  // Both rows are made from this one sale, so the second inviter's row also names the direct
  // inviter as promoter.
  const sale = { buyer: profileOf(user), promoter: profileOf(personById(inviterId)), orderNo, createTime: dayjs().format(TIME), isForSelf }
  earnings.push(earning(inviterId, 1, sale))
  // The chain ends here, after two steps: a sale at 399 pays 79.8 to the inviter and 31.92 to the
  // one above.
  const above = registrationOf(inviterId)?.inviterId
  if (above)
    earnings.push(earning(above, 2, sale))
}

/** Everyone whom the user has invited. Whoever has bought rights is a member with a level. */
export function teamOf(user: Person): (PromotionRecord & { regTime: string })[] {
  return invitedBy(user).map((invited) => {
    const { name, sex, age, phone, deviceId, actTime, createTime } = invited
    const person = { userName: name, sex, age, phone, deviceId, actTime, regTime: createTime ?? '' }
    const since = memberSince(invited)
    // Without rights there is neither level nor createTime; the list's filter by month then falls
    // back on regTime.
    if (!since)
      return { ...person, popularizeNum: 0 }
    const { between } = randomFor('team', name)
    const level = between(1, LEVELS.length)
    // At least as many as the level. Level 2 with 1 drawn gives 3 people and a direct reward of
    // 399 × 0.2 × 3 = 239.4, while the other two rewards count level - 1 = 1 person.
    const popularizeNum = between(0, 3) + level
    const fee = (rewardType: number, count: number) => Number((RIGHTS.price * SHARES[rewardType - 1] * count).toFixed(2))
    return {
      ...person,
      level,
      levelName: LEVELS[level - 1],
      createTime: since,
      popularizeNum,
      cultivateNum: level - 1,
      directReward: fee(1, popularizeNum),
      indirectReward: fee(2, level - 1),
      cultivateReward: fee(3, level - 1),
    }
  })
}
