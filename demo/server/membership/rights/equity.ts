import type { HealthEquity } from '@/domain/membership/equity'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { refuse } from '~demo/server/endpoint'
import { onWorldReset, table } from '~demo/server/state'
import { child, daughter, factsIn, father } from './idCards'
import { kinOf, numbersOf } from './kin'

/** The membership rights of whoever has such a number, whichever account has paid for them. */
interface Rights {
  idCard: string
  realName: string
  status: number
  createTime: string
  expireTime: string
}

export const RIGHTS = { id: 9901, goodsType: GOODS_TYPE.RIGHTS, name: 'Tarrow会员权益', price: 399 }
const GUARANTEE = 300_000

const TIME = 'YYYY-MM-DD HH:mm:ss'

function held({ idCard, realName }: typeof father, joinedDaysAgo: number, status: number, renewals = 0): Rights {
  const joined = dayjs().subtract(renewals, 'year').subtract(joinedDaysAgo, 'day')
  return { idCard, realName, status, createTime: joined.format(TIME), expireTime: joined.add(renewals + 1, 'year').format(TIME) }
}

export const rights = table(() => [
  // He was 64 when he joined: members join up to the age of 65.
  held(father, 150, EQUITY_STATUS.PROTECTED, 4),
  held(daughter, 342, EQUITY_STATUS.PROTECTED),
  held(child, 20, EQUITY_STATUS.OBSERVED),
])

/** What can be had just now. `demo.takeOffSale()` in the browser. */
export const onSale = { rights: true, healthCard: true }
onWorldReset(() => Object.assign(onSale, { rights: true, healthCard: true }))

export const rightsUnder = (idCard: unknown) => rights.find(row => row.idCard === idCard)

/** The record as this account's pages read it. */
export function equityOf(user: Person, row: Rights, origin: string): HealthEquity {
  const { phone, province, city, district, area } = kinOf(user).find(({ idCard }) => idCard === row.idCard) ?? {}
  const videoDoctor = `${origin}/h5/videoDoctor?service=rights`
  return {
    ...row,
    age: factsIn(row.idCard).age,
    balance: 0,
    guaranteePrice: GUARANTEE,
    videoDoctorWx: videoDoctor,
    videoDoctorUrl: videoDoctor,
    equityOneUrl: '/mobile/static/products/rights_contents.png',
    equityTwoUrl: null,
    phone,
    province,
    city,
    district,
    area,
  }
}

/** Twelve months more, from the end of the present ones or from today. */
export function extendRights(idCard: string, realName: string) {
  const present = rightsUnder(idCard)
  const now = dayjs()
  if (!present) {
    rights.push({ idCard, realName, status: EQUITY_STATUS.OBSERVED, createTime: now.format(TIME), expireTime: now.add(1, 'year').format(TIME) })
    return
  }
  const start = now.isAfter(present.expireTime) ? now : dayjs(present.expireTime)
  present.expireTime = start.add(1, 'year').format(TIME)
  if (present.status !== EQUITY_STATUS.OBSERVED)
    present.status = EQUITY_STATUS.PROTECTED
}

/** Nobody else's number says anything to the user. */
export function requireOwnNumber(user: Person, idCard: unknown) {
  return numbersOf(user).find(number => number === String(idCard ?? '').toUpperCase()) ?? refuse('无权查看该用户的权益')
}
