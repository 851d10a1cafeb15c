/*
 * Answers the requests around a tongue diagnosis: what it costs, how it is bought, and how its
 * order is followed. There are three ways to buy: a free trial, an exchange code, or a payment.
 * Each places an order with the pay module first and then opens a tongue order under the same
 * number. The first two are paid at once, while the third waits for `onPaid`. `trials` holds what
 * each person may still have free or cheaper, and orders.ts does everything after the purchase.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { Order } from '../pay/orders'
import type { TongueGoods } from '@/domain/tongue/order'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { TongueOrderStatus } from '@/domain/tongue/order'
import { FATHER, MOTHER, UNCLE } from '../data/cast'
import { open, refuse } from '../endpoint'
import { exchangeCode } from '../membership/codes/codes'
import { placeOrder, placePaidOrder } from '../pay/orders'
import { TONGUE_DIAGNOSIS } from '../pay/serviceGoods'
import { completeTask } from '../points/tasks'
import { table } from '../state'
import { openTongueOrder, sent, takeAnswers, takePhotos, tongueOrderFor, tongueOrders, tongueOrdersOf } from './orders'

/**
 * Given to completeTask once a payment has come in. The free and the exchanged orders do not book
 * it.
 */
const TASK = 35
/**
 * Values of `expType` as they are sent. A person without a trial gets 0.
 */
const [FREE, LOWER_PRICE] = [1, 2]
const TRIAL_PRICE = 9.9

const trials = table(() => [
  { userId: FATHER, expType: FREE, left: 1, remainingStock: 86 },
  { userId: MOTHER, expType: LOWER_PRICE, left: 1, remainingStock: 86 },
  // His organisation has given all of its free orders away.
  { userId: UNCLE, expType: FREE, left: 1, remainingStock: 0 },
])

/**
 * A guest has no id, which matches no row, so the result is undefined as for anyone without a
 * trial.
 */
const trialOf = (person?: Person) => trials.find(({ userId }) => userId === person?.id)

/**
 * Does nothing unless the trial is of the given kind and something is left, so `left` never falls
 * below 0. Someone with a free trial who pays the full price keeps it.
 */
function useTrial(person: Person, expType: number) {
  const trial = trialOf(person)
  if (trial?.expType === expType && trial.left)
    trial.left--
}

/**
 * The price at the moment of ordering. The mother pays 9.9 first, and 39 after that trial is
 * spent.
 */
function priceFor(person: Person) {
  const trial = trialOf(person)
  return trial?.expType === LOWER_PRICE && trial.left ? TRIAL_PRICE : TONGUE_DIAGNOSIS.price
}

/**
 * Number() lets the id arrive as text too.
 */
const isGoods = (goodsId: unknown) => Number(goodsId) === TONGUE_DIAGNOSIS.id || refuse('商品不存在或已下架')

/** The orders that still need something. */
const OPEN: number[] = [TongueOrderStatus.Paid, TongueOrderStatus.PhotosRejected, TongueOrderStatus.Questionnaire, TongueOrderStatus.JudgingPhotos, TongueOrderStatus.Failed]

export const tongue: Routes = {
  // A guest sees the product too.
  'POST customer/tongue/order/getTongueGoods': open(({ user }): TongueGoods => {
    // The defaults cover guests and people without a trial. The row of a trial brings its own
    // stock.
    const { expType = 0, remainingStock = 86 } = trialOf(user) ?? {}
    return { id: TONGUE_DIAGNOSIS.id, price: TONGUE_DIAGNOSIS.price, expStatus: Number(expType > 0), expType, expPrice: TRIAL_PRICE, remainingStock }
  }),

  'GET customer/tongue/order/getTongueExpCount': ({ user }) => trialOf(user)?.left ?? 0,
  'POST customer/tongue/order/hasNoFinishOrder': ({ user }) => tongueOrdersOf(user).some(({ status }) => OPEN.includes(status)),

  'GET customer/tongue/order/createFreeOrder': ({ user }) => {
    const trial = trialOf(user)
    if (trial?.expType !== FREE || !trial.left)
      refuse('免费体验次数已用完')
    // Checked before anything is placed, so a refusal leaves no order behind and the trial
    // unspent.
    if (!trial.remainingStock)
      refuse('机构舌诊库存不足')
    const { orderNo, payTime } = placePaidOrder(user, 'EXPERIENCE', { ...TONGUE_DIAGNOSIS, price: 0 })
    useTrial(user, FREE)
    openTongueOrder(user, orderNo, payTime)
    return { orderNo }
  },

  'POST pay/payTongueOrder': ({ user, params }) => {
    isGoods(params.goodsId)
    if (params.channelName === 'EXCHANGE_CODE') {
      // The code is redeemed first: a used one is refused before any order exists.
      const code = exchangeCode(user, params.exchangeCode, SERVICE_CODE.TONGUE)
      const { orderNo, payTime } = placePaidOrder(user, 'EXCHANGE_CODE', { ...TONGUE_DIAGNOSIS, exchangeCode: code })
      openTongueOrder(user, orderNo, payTime)
      return { orderNo }
    }
    const answer = placeOrder(user, params, {
      ...TONGUE_DIAGNOSIS,
      price: priceFor(user),
      // Runs when the payment is settled, which has to be after openTongueOrder below. Earlier,
      // find would return undefined and Object.assign would throw.
      onPaid({ orderNo, payTime }: Order) {
        Object.assign(tongueOrders.find(order => order.orderNo === orderNo)!, { status: TongueOrderStatus.Paid, payTime })
        // Spent on payment, not on ordering, so an order that is never paid does not cost the
        // trial.
        useTrial(user, LOWER_PRICE)
        completeTask(user, TASK)
      },
    })
    // Comes second because the number is known only from placeOrder's answer. The null leaves the
    // order unpaid.
    openTongueOrder(user, answer.orderNo, null)
    return answer
  },

  // A plain list, without a count.
  'POST customer/tongue/order/orderList': ({ user, params }) => {
    // Page 2 with 10 rows starts at index 10. Without parameters it is the first ten.
    const start = (Number(params.pageNum ?? 1) - 1) * Number(params.pageSize ?? 10)
    // Filtered before it is cut into pages, so the pages count matching orders only. Status 0 is a
    // real filter, which is why the test is for undefined.
    const rows = tongueOrdersOf(user).filter(({ status }) => params.status === undefined || status === Number(params.status))
    return rows.slice(start, start + Number(params.pageSize ?? 10)).map(sent)
  },

  'POST customer/tongue/order/findOrderInfo': ({ user, params }) => sent(tongueOrderFor(user, params.orderNo)),
  'POST customer/tongue/order/updateOrder': ({ user, params }) => takePhotos(user, params as Parameters<typeof takePhotos>[1]),
  'POST customer/tongue/order/tongueInquiry': ({ user, params }) => takeAnswers(user, params.outId, params.inquiryAnswers),
}
