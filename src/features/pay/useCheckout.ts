import type { ResponseEnvelope } from '@/api/types'
import type { ChosenChannel, PayChannel, PayOrderResult } from '@/domain/pay/payment'
import type { SubmitLock } from '@/hooks/useSubmitGuard'
import { explainFailure } from '@/api/failure'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useUserStore } from '@/store/modules/user'
import { isMiniProgram } from '@/utils/tools/system'
import { mayOrder, notePayment } from './recentPayments'
import { usePayment } from './usePayment'
import { buildWechatPayParams } from './wechatPayParams'

export interface Purchase<Answer> {
  /** WeChat Pay when left out. */
  channel?: PayChannel
  /** What is bought, and for whom. The user is asked before he pays for any of it once more, while no page may know yet that he has. */
  things: string[]
  /** Creates the order. Resolving with nothing ends the purchase: the page has told the user why. */
  order: (channel: ChosenChannel) => Promise<Answer | undefined>
  /** Such an order counts as paid without a wallet. */
  needsNoPayment?: (answer: Answer) => boolean
  onWalletAsked?: () => void
  /** Runs once, also when the wallet answers after the button was freed. */
  onPaid: (answer: Answer) => unknown
}

/** Long enough for a toast and the redirect that follows it. */
const TIME_TO_LEAVE_MS = 3000

export const wechatChannel = (): PayChannel => isMiniProgram() ? 'WEIXIN_XCX' : 'WEIXIN_APP'

async function withOpenId(channelName: PayChannel): Promise<ChosenChannel> {
  return isMiniProgram() ? { channelName, openId: (await useUserStore().getOpenid()).data } : { channelName }
}

function reportFailure(failure: unknown) {
  console.warn('支付失败', failure)
  explainFailure(failure, '支付失败')
}

/**
 * The one way from a confirmation to a paid order:
 *
 *     const checkOut = useCheckout()
 *     const { trigger: buy } = useSubmitGuard(guard => checkOut(guard, { things, order, onPaid }))
 *
 * It locks the guard at once. It frees it when the order or the payment has failed, when the user is back from the wallet
 * without an answer, and after a payment once the page has had time to leave. It tells the user of failures and never rejects.
 */
export function useCheckout() {
  const { wechatPay, alipay } = usePayment()
  const timer = usePageTimer()
  let payments = 0
  let hasEnded = false
  /** What a wallet is being asked to pay. */
  let unanswered: string[] | undefined
  onOwnerEnd(() => {
    hasEnded = true
    // He has left before it was clear.
    if (unanswered)
      notePayment(unanswered)
  })

  function askWallet(channel: PayChannel, order: unknown, ...listeners: [onPaid: () => unknown, onUnclear: () => void]) {
    const { wxmodel, alipayOrderInfo } = (order ?? {}) as Partial<PayOrderResult>
    if (channel === wechatChannel() && wxmodel)
      return wechatPay(buildWechatPayParams(wxmodel), ...listeners)
    if (channel === 'ALIPAY_APP' && alipayOrderInfo)
      return alipay(alipayOrderInfo, ...listeners)
    throw new Error('订单缺少支付参数')
  }

  return async function checkOut<Answer extends ResponseEnvelope<unknown>>({ lock, unlock }: SubmitLock, purchase: Purchase<Answer>) {
    const { channel = wechatChannel(), things } = purchase
    // It may be the former order that gets paid meanwhile: this one must not be paid as well.
    const paymentsBefore = payments
    const isPaid = () => payments > paymentsBefore

    async function takePayment(answer: Answer) {
      payments++
      lock()
      try {
        await purchase.onPaid(answer)
      }
      finally {
        timer.after(TIME_TO_LEAVE_MS, unlock)
      }
    }

    lock()
    try {
      if (!await mayOrder(things))
        return
      const answer = await purchase.order(await withOpenId(channel))
      if (!answer || isPaid())
        return
      // Such an order is complete, wherever the user is by now.
      if (purchase.needsNoPayment?.(answer))
        return await takePayment(answer)
      if (hasEnded)
        return
      unanswered = things
      const outcome = askWallet(channel, answer.data, () => {
        notePayment(things)
        return takePayment(answer)
      }, () => notePayment(things))
      purchase.onWalletAsked?.()
      await outcome
    }
    catch (failure) {
      if (isPaid())
        console.error('支付成功后的处理失败', failure)
      else
        reportFailure(failure)
    }
    finally {
      unanswered = undefined
      if (!isPaid())
        unlock()
    }
  }
}
