/*
 * Runs check-in campaigns by QR code and works out what people have won in them. Scanning a code
 * adds a row to the shared scans table and may grant points. The rest is derived from scans and
 * the campaigns' ladders on request: counts, progress, won prizes and their codes are not stored.
 * Reward ids and codes must therefore come out the same on repeated calls, since a client sends
 * back an id it was given earlier.
 */
import type { Person } from '../data/people'
import type { Campaign } from './campaigns'
import type { ActivityReward, CheckinActivity, ClockInRecord, PrizeActivity, PrizeCode, RewardGoods } from '@/domain/activities/checkIn'
import { ActivityState, PrizeCodeState, PrizeType } from '@/domain/activities/checkIn'
import { clockText, DAY, dayOf, MINUTE, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { picture } from '../pictures/address'
import { grantPoints } from '../points/points'
import { table } from '../state'
import { campaigns, pastCheckinDays, pointsForCheckin } from './campaigns'

interface Scan {
  userId: number
  campaignId: number
  time: number
  clockInType: string
}

const CODES_LAST = 60 * DAY
const LEAVING = '2'

/** The day from which the campaigns' days are counted. */
const starts = table(() => [dayOf(Date.now())])

/**
 * One scan per entry of campaign.scans for each past day, an hour apart from seven o'clock. The
 * minutes vary by day: three days ago gives 21 % 20 = 1, so 07:01 and 08:01. Keys are turned into
 * numbers because scansOf compares ids with ===.
 */
const scans = table<Scan>(() => campaigns.flatMap(campaign => Object.keys(campaign.checkins).map(Number).flatMap(userId =>
  pastCheckinDays(campaign, userId).flatMap(daysAgo => campaign.scans.map((clockInType, index) =>
    ({ userId, campaignId: campaign.id, time: timeOn(dayOf(Date.now()) - daysAgo, 7 + index) + (daysAgo * 7 % 20) * MINUTE, clockInType }))))))

const scansOf = (person: Person, { id }: Campaign) => scans.filter(scan => scan.userId === person.id && scan.campaignId === id)
/**
 * Scans on leaving are left out, so a day with an arrival and a leaving counts once.
 */
const countOf = (person: Person, campaign: Campaign) => scansOf(person, campaign).filter(scan => scan.clockInType !== LEAVING).length

/**
 * Both days are offsets from the stored starting day, not from today, so a campaign's period stays
 * put when midnight passes. It runs from six on the first day until 22 on the last.
 */
function periodOf({ days: [first, last] }: Campaign) {
  return { start: timeOn(starts[0] + first, 6), end: timeOn(starts[0] + last, 22) }
}

function stateOf(campaign: Campaign) {
  const { start, end } = periodOf(campaign)
  return Date.now() < start ? ActivityState.NotStarted : Date.now() < end ? ActivityState.Ongoing : ActivityState.Ended
}

/** Takes what a code says after "clockIn:", and returns what the scan counted as. */
export function scanCode(person: Person, code: string) {
  const campaign = campaigns.find(one => one.code === code && stateOf(one) === ActivityState.Ongoing) ?? refuse('活动不存在或已结束')
  const today = scansOf(person, campaign).filter(({ time }) => dayOf(time) === dayOf(Date.now()))
  // The number of today's scans picks the next type. With two types, the third scan reads index 2,
  // finds nothing and is refused.
  const clockInType = campaign.scans[today.length] ?? refuse('今天已完成打卡，请勿重复扫码')
  scans.push({ userId: person.id, campaignId: campaign.id, time: Date.now(), clockInType })
  // The count is taken after the push, so it includes this scan. Leaving does not raise the count
  // and must not pay for the same count again.
  if (clockInType !== LEAVING)
    pointsForCheckin(campaign, countOf(person, campaign)).forEach(({ reason, num }) => grantPoints(person, reason, num))
  return clockInType
}

const STATE_ORDER = [ActivityState.Ongoing, ActivityState.NotStarted, ActivityState.Ended]

function campaignsOf(person: Person) {
  return campaigns
    .filter(campaign => person.id in campaign.checkins || countOf(person, campaign))
    .sort((a, b) => STATE_ORDER.indexOf(stateOf(a)) - STATE_ORDER.indexOf(stateOf(b)))
}

type Prize = NonNullable<Campaign['ladder']>[number]['prizes'][number]

/**
 * A points prize carries its amount as points, other prizes as goodsNum. The latter need an icon.
 */
function prizeAnswer({ type, name, icon, num }: Prize): RewardGoods {
  return type === PrizeType.Points ? { type, points: num } : { type, goodsName: name, goodsImg: picture('goods', icon!), goodsNum: num }
}

export function activitiesOf(person: Person) {
  return campaignsOf(person).map((campaign): CheckinActivity => {
    const { start, end } = periodOf(campaign)
    const count = countOf(person, campaign)
    // createTime is the start of the campaign's period. Progress is not capped: 12 check-ins on a
    // step of 10 give 1.2.
    return {
      activityId: campaign.id,
      activityName: campaign.name,
      actStatusDesc: stateOf(campaign),
      createTime: `${clockText(start)}:00`,
      endTime: `${clockText(end)}:00`,
      periodTime: `${clockText(start).slice(0, 10)} 至 ${clockText(end).slice(0, 10)}`,
      activityType: campaign.pointsPerCheckin ? 1 : 2,
      pointsPerCheckin: campaign.pointsPerCheckin ?? null,
      rewardInstructions: campaign.instructions,
      clockInNum: count,
      prizeStackable: Number(campaign.isStackable ?? false),
      ladderList: campaign.ladder?.map(({ checkins, prizes }) => ({ checkinCount: checkins, progress: count / checkins, goodsList: prizes.map(prizeAnswer) })) ?? null,
    }
  })
}

export function clockInsOf(person: Person, activityId: number): ClockInRecord[] {
  return scans
    .filter(scan => scan.userId === person.id && scan.campaignId === activityId)
    .map(({ clockInType, time }) => ({ type: clockInType === LEAVING ? 2 : 1, time: `${clockText(time)}:00` }))
    .reverse()
}

/** Prizes add up, or else only those of the highest step count. */
function wonPrizes(person: Person, campaign: Campaign) {
  // The index is noted before filtering, so a prize keeps its id whichever steps are reached.
  // Campaign 3, second step, first prize is 310; ids stay distinct while steps and prizes number
  // at most ten each. slice(-1) takes the highest step only if the ladder ascends.
  const steps = (campaign.ladder ?? []).map((step, index) => ({ ...step, index })).filter(step => step.checkins <= countOf(person, campaign))
  return (campaign.isStackable ? steps : steps.slice(-1)).flatMap(({ index, prizes }) =>
    prizes.map((prize, place) => ({ id: campaign.id * 100 + index * 10 + place, prize, campaign })))
}

function codesOf(person: Person, { id, prize, campaign }: ReturnType<typeof wonPrizes>[number]): PrizeCode[] {
  if (prize.type === PrizeType.Points)
    return [{ ...prizeAnswer(prize), state: PrizeCodeState.Redeemed }]
  // Codes outlive the campaign by sixty days.
  const lastsUntil = periodOf(campaign).end + CODES_LAST
  return Array.from({ length: prize.type === PrizeType.WithCodes ? prize.num : 0 }, (_, index) => {
    // The first codes count as redeemed: with num 3 and redeemed 1, the first is redeemed and the
    // other two are usable until lastsUntil, then expired.
    const state = index < (prize.redeemed ?? 0) ? PrizeCodeState.Redeemed : Date.now() < lastsUntil ? PrizeCodeState.Usable : PrizeCodeState.Expired
    return { ...prizeAnswer(prize), goodsNum: 1, state, status: state, code: `JP${person.id}${id}${index + 1}`, effectiveTime: `${clockText(lastsUntil)}:00` }
  })
}

export function rewardsOf(person: Person, activityId: number) {
  return campaigns.filter(({ id }) => id === activityId).flatMap(campaign => wonPrizes(person, campaign)).map((won): ActivityReward => {
    // Expired codes count as waiting too; only redeemed ones drop out. Prizes without codes have
    // none waiting and get status 2.
    const waiting = codesOf(person, won).filter(({ state }) => state !== PrizeCodeState.Redeemed).length
    return { id: won.id, ...prizeAnswer(won.prize), writeoffStatus: waiting ? 1 : 2, waitWriteoffNum: waiting }
  })
}

export function prizeActivitiesOf(person: Person): PrizeActivity[] {
  return campaignsOf(person)
    .map(campaign => ({ activityName: campaign.name, customizeCodeList: wonPrizes(person, campaign).flatMap(won => codesOf(person, won)) }))
    .filter(({ customizeCodeList }) => customizeCodeList.length)
}

/** Only the person's own: for anyone else's prize there are none. */
export function codesOfReward(person: Person, rewardId: number) {
  return campaigns.flatMap(campaign => wonPrizes(person, campaign)).filter(({ id }) => id === rewardId).flatMap(won => codesOf(person, won))
}
