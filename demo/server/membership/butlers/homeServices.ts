/*
 * Follows an order for home visits from choosing a butler to handing out its codes. `chooseButler`
 * may run repeatedly while the order waits; `confirmButler` then ends the waiting and grants the
 * codes. Both change the stored order in place, and `answerOf` works out the app's view from it
 * afresh on each request.
 */
import type { SorelButler, SorelServiceOrder } from '@/domain/membership/homeServices'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { CODE_STATE } from '@/domain/membership/codes'
import { HOME_SERVICE_STATUS } from '@/domain/membership/homeServices'
import { BUTLER_ID, FATHER, personById } from '~demo/server/data/people'
import { refuse } from '~demo/server/endpoint'
import { table } from '~demo/server/state'
import { codes, codesOf, grantCode, HOME_VISIT, PAST_HOME_VISIT } from '../codes/codes'
import { butlerById, butlers } from './butlers'

interface HomeService {
  orderId: number
  userId: number
  status: number
  prodName: string
  groupNames: string
  codeCount: number
  area: string
  /** 0 until one is chosen. */
  butlerId: number
  /**
   * Holds just the text of the codes. Their state is read from the shared table of codes, so an
   * exchange shows in the order without any update here.
   */
  codes: string[]
}

const { IN_PROGRESS, AWAITING_BUTLER, FINISHED } = HOME_SERVICE_STATUS
const HOME = '浙江省杭州市西湖区文三路128号3幢201室'

/**
 * The orders below all belong to FATHER, so his codes are the ones to take.
 */
const codesFor = (codeType: number) => codesOf(personById(FATHER), codeType).map(({ code }) => code)

/** Services that a butler brings into the home. The codes come once he has been confirmed. */
const homeServices = table<HomeService>(() => [
  { status: AWAITING_BUTLER, prodName: '上门康复锻炼', groupNames: '康复组', codeCount: 6, butlerId: 0, codes: [] },
  { status: AWAITING_BUTLER, prodName: '上门助浴', groupNames: '照护组、助浴组', codeCount: 4, butlerId: butlers[1].id, codes: [] },
  { status: IN_PROGRESS, prodName: '上门血压监测', groupNames: '慢病管理组', codeCount: 6, butlerId: BUTLER_ID, codes: codesFor(HOME_VISIT) },
  { status: FINISHED, prodName: '上门足部护理', groupNames: '照护组', codeCount: 3, butlerId: BUTLER_ID, codes: codesFor(PAST_HOME_VISIT) },
].map((order, index) => ({ ...order, orderId: index + 1, userId: FATHER, area: HOME })))

export const homeServicesOf = (user: Person) => homeServices.filter(({ userId }) => userId === user.id)
/**
 * Someone else's order gets the same refusal as one that doesn't exist.
 */
export const homeServiceOf = (user: Person, orderId: unknown) => homeServicesOf(user).find(order => order.orderId === Number(orderId)) ?? refuse('订单不存在')

/**
 * Names the fields one by one, so the business card stays out, and passes `phone` on as
 * `mobilePhone`.
 */
export function shownButler({ id, avatar, gender, realname, intro, experience, homeAddr, phone }: typeof butlers[number]): SorelButler {
  return { id, avatar, gender, realname, intro, experience, homeAddr, mobilePhone: phone }
}

/**
 * States other than these two become 2 in `answerOf`.
 */
const CODE_STATES: Record<number, number> = { [CODE_STATE.USABLE]: 0, [CODE_STATE.EXCHANGED]: 1 }

export function answerOf({ orderId, status, prodName, groupNames, codeCount, area, butlerId, codes: held }: HomeService): SorelServiceOrder {
  // The codes come in the order of the shared table, not in that of `held`.
  const codeList = codes.filter(({ code }) => held.includes(code)).map(({ code, state, atime, effectiveTime }) => ({ code, state: CODE_STATES[state] ?? 2, atime, effectiveTime }))
  // An order with butlerId 0 finds nobody, which gives confirmedStatus 0 and a null sysUser. The
  // status depends on the butler alone, so it is 1 as soon as one is chosen.
  const butler = butlerById(butlerId)
  return {
    orderId,
    orderNumber: `KVHOME${100100 + orderId}`,
    status,
    confirmedStatus: Number(!!butler),
    prodName,
    groupNames,
    useCodeCount: codeList.filter(({ state }) => state === 1).length,
    codeCount,
    area,
    codeList,
    sysUser: butler ? shownButler(butler) : null,
  }
}

export function confirmButler(order: HomeService) {
  // Needs a waiting order with a butler chosen. As the status changes below, a second confirmation
  // is refused and can't grant the codes twice.
  if (order.status !== AWAITING_BUTLER || !order.butlerId)
    refuse('请先选择管家')
  const effectiveTime = dayjs().add(1, 'year').format('YYYY-MM-DD HH:mm:ss')
  order.status = IN_PROGRESS
  // Codes at even positions expire in a year and the others have no date: of six codes, the first,
  // third and fifth expire.
  order.codes = Array.from({ length: order.codeCount }, (_, index) => grantCode(personById(order.userId), HOME_VISIT, { name: order.prodName, effectiveTime: index % 2 ? null : effectiveTime }).code)
}

export function chooseButler(order: HomeService, butlerId: unknown) {
  if (order.status !== AWAITING_BUTLER)
    refuse('该订单已有管家')
  // An unknown butler makes refuse throw before the assignment, so an earlier choice stays. Until
  // confirmation, a new choice replaces the old one.
  order.butlerId = butlerById(butlerId)?.id ?? refuse('该管家不能提供这项服务')
}
