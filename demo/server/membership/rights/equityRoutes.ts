/*
 * Serves the membership rights and the register of relatives. Buying and renewing both end in
 * order, which places an order and leaves the extension of the rights to its onPaid callback.
 * Rights hang on an identity-card number and not on an account, so requireOwnNumber stands before
 * a lookup or purchase by number: it lets through the user's number and those he has registered.
 */
import type { EquityGoods, HealthEquity } from '@/domain/membership/equity'
import type { KinshipRecord, PersonFacts } from '@/domain/membership/kin'
import type { Person } from '~demo/server/data/people'
import type { Routes } from '~demo/server/endpoint'
import { SELF } from '@/domain/membership/kin'
import { pageOf, refuse } from '~demo/server/endpoint'
import { placeOrder } from '~demo/server/pay/orders'
import { equityOf, extendRights, onSale, requireOwnNumber, RIGHTS, rightsUnder } from './equity'
import { factsIn } from './idCards'
import { kin, kinById, kinOf, numbersOf, personIn, register } from './kin'
import { reward } from './referrals'

function order(user: Person, params: Record<string, any>, idCard: string, realName: string) {
  // Settled when the order is placed, since the relative may be edited or deleted before it is
  // paid. A number without a row in the user's kin gives false.
  const isForSelf = kinOf(user).find(person => person.idCard === idCard)?.relation === SELF
  return placeOrder(user, params, {
    ...RIGHTS,
    onPaid({ orderNo }) {
      extendRights(idCard, realName)
      reward(user, orderNo, isForSelf)
    },
  })
}

/**
 * The empty array makes flatMap drop the numbers that have no rights.
 */
const ownRights = (user: Person) => numbersOf(user).flatMap(idCard => rightsUnder(idCard) ?? [])

export const equityRoutes: Routes = {
  'POST customer/equity/getHealthEquityList': ({ user, params, origin }) =>
    pageOf(ownRights(user).filter(({ status }) => !params.status || status === Number(params.status)).map(row => equityOf(user, row, origin)), params),

  'POST customer/equity/getHealthEquityByIdCard': ({ user, params, origin }): HealthEquity | null => {
    // The number comes back in upper case, as the rows hold it, so one typed with a small x still
    // finds its row.
    const row = rightsUnder(requireOwnNumber(user, params.idCard))
    return row ? equityOf(user, row, origin) : null
  },

  'POST customer/equity/getHealthEquityGoods': (): EquityGoods | null =>
    onSale.rights ? { id: RIGHTS.id, price: RIGHTS.price, goodsImg: '/mobile/static/products/rights_guide.png' } : null,

  'POST customer/equity/buyHealthEquity': ({ user, params }) => {
    if (!onSale.rights)
      refuse('该商品已下架')
    const { idCard, realName } = personIn(params)
    return order(user, params, requireOwnNumber(user, idCard), realName)
  },

  'POST customer/equity/rechargeHealthEquity': ({ user, params }) => {
    const row = rightsUnder(requireOwnNumber(user, params.idCard)) ?? refuse('该用户还没有权益，请先购买')
    // The page sends the price it showed: '399' passes, while a page opened at another price has
    // to be reloaded.
    if (Number(params.amount) !== RIGHTS.price)
      refuse('续费金额已变更，请重新打开页面')
    return order(user, params, row.idCard, row.realName)
  },

  'POST customer/equity/affection/affectionList': ({ user }): KinshipRecord[] => kinOf(user).map(({ accountId, ...person }) => {
    const { age, sex } = factsIn(person.idCard)
    return { ...person, age, sex: Number(sex), status: 0, hasEquity: Number(!!rightsUnder(person.idCard)) }
  }),

  'POST customer/equity/affection/findSelfInfo': ({ user }): PersonFacts | null => {
    const self = kinOf(user).find(({ relation }) => relation === SELF)
    if (!self)
      return null
    const { id, accountId, ...person } = self
    return person
  },

  'POST customer/equity/affection/addAffection': ({ user, params }) => register(user, personIn(params)),

  'POST customer/equity/affection/updateAffection': ({ user, params }) => {
    const known = kinById(user, params.id)
    const person = personIn(params)
    // The edited row itself is left out, or saving it with its number unchanged would be refused.
    if (kinOf(user).some(({ id, idCard }) => id !== known.id && idCard === person.idCard))
      refuse('该身份证号已登记')
    // All eight fields are overwritten, those not sent with ''. The id and accountId stay, as
    // personIn never returns them.
    Object.assign(known, person)
  },

  'GET customer/equity/affection/deleteAffection': ({ user, params }) => {
    const known = kinById(user, params.id)
    // The account reaches a relative's rights through this row's number, so deleting it would cut
    // the account off from them.
    if (known.relation === SELF || rightsUnder(known.idCard))
      refuse('该用户持有权益，不能删除')
    // Removed from the table itself, because kinOf filters into a new array. indexOf compares by
    // identity, so it needs the very row that kinById found.
    kin.splice(kin.indexOf(known), 1)
  },
}
