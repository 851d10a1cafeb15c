/*
 * Keeps the health service cards and works out how long each one runs. An order's details go
 * through `holderIn` first, and `openHealthCard` then extends the card that `healthCardOf` finds
 * or adds a new one. The table starts with a card for MOTHER that has five days left, so a renewal
 * can be tried at once.
 */
import type { HolderFacts } from '@/domain/membership/kin'
import type { HealthServiceCard, UserHealthCard } from '@/domain/membership/serviceCards'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { MOTHER, personById } from '~demo/server/data/people'
import { refuse } from '~demo/server/endpoint'
import { table } from '~demo/server/state'
import { mother } from '../rights/idCards'

export const HEALTH_CARD: HealthServiceCard & { name: string, price: number } = { id: 8801, name: 'Vantor服务卡', price: 365, goodsImg: '/mobile/static/products/health_card_guide.png' }
/** Its orders are paid like those of the rights. */
export const HEALTH_CARD_PURCHASE = { goodsType: GOODS_TYPE.RIGHTS, name: HEALTH_CARD.name, price: HEALTH_CARD.price }

interface HeldCard {
  userId: number
  status: number
  realName: string
  idCard: string
  startTime: string
  expireTime: string
}

const [OBSERVED, PROTECTED] = [1, 2]
const TIME = 'YYYY-MM-DD HH:mm:ss'

/** One for each holder. */
export const healthCards = table<HeldCard>(() => {
  const end = dayjs().add(5, 'day')
  return [{ userId: MOTHER, status: PROTECTED, realName: mother.realName, idCard: mother.idCard, startTime: end.subtract(1, 'year').format(TIME), expireTime: end.format(TIME) }]
})

export const healthCardOf = (user: Person) => healthCards.find(({ userId }) => userId === user.id)

/**
 * `userId` is taken out of the card here: it finds the picture but isn't sent with the rest.
 */
export function cardShown({ userId, ...card }: HeldCard, origin: string): UserHealthCard {
  return { ...card, avatarUrl: personById(userId).avatarUrl, videoDoctorWx: `${origin}/h5/videoDoctor?service=card` }
}

export function holderIn(info: Partial<HolderFacts> | undefined) {
  const { realName = '', phone, idCard = '' } = info ?? {}
  if (!realName || !phone || idCard.length !== 18)
    refuse('请填写持卡人的姓名、手机号和身份证号')
  // The phone number is required but not kept. A final x becomes a capital, so that stored numbers
  // compare equal.
  return { realName, idCard: idCard.toUpperCase() }
}

/** A year from now, or from the end of the card that the user has. */
export function openHealthCard(user: Person, holder: ReturnType<typeof holderIn>) {
  const present = healthCardOf(user)
  const now = dayjs()
  // With five days left, the new end is a year and five days from now. A card that has ended gets
  // a year from now.
  const start = present && now.isBefore(present.expireTime) ? dayjs(present.expireTime) : now
  const expireTime = start.add(1, 'year').format(TIME)
  // A renewal keeps `startTime` and takes over the new holder. It doesn't cut observation short:
  // an observed card stays observed, and one in another state becomes protected.
  if (present)
    Object.assign(present, holder, { expireTime, status: present.status === OBSERVED ? OBSERVED : PROTECTED })
  else
    healthCards.push({ userId: user.id, status: OBSERVED, ...holder, startTime: now.format(TIME), expireTime })
}
