// A user with an impatient finger, a bad connection, and second thoughts about paying.
import type { PaySheetProps } from '@/features/pay/Payment/usePaySheet'
import type { SentRequest } from '~tests/unit/host'
import { ref } from 'vue'
import { usePaySheet } from '@/features/pay/Payment/usePaySheet'
import { sleep } from '@/utils/tools/timing'
import { WALLET_CHOICE } from '~demo/phone/payment'
import { deliver, envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { runFor, runUntil } from '~tests/unit/virtualTime'
import { Story } from './story'

/** Stands in for a page's `Payment`. */
export const paySheet = (props: PaySheetProps) => ref(usePaySheet(props))

export class Customer extends Story {
  /** When a wallet has taken money for an order, whether or not the app and the back end know. */
  readonly paid = new Map<string, number>()
  /** Payments that the app was not told of. */
  untold = 0
  private newsUnderWay = 0

  constructor(kind: string, seed: number, start: number, personId: number) {
    super(kind, seed, [start])
    signInAs(personId)
    host.intercept = request => this.carry(request)
    // Asked whether he wants to pay once more, he never does: a second payment is one that he was not asked about.
    host.confirmsModals = false
  }

  protected async carry(request: SentRequest) {
    const { url } = request
    await sleep(this.random.pick([10, 10, 80, 1500]))
    if (url.endsWith('/demo/wallet/paid'))
      return this.takeMoney(request)
    // What the wallet says to the back end is not the app's to lose.
    if (!url.includes('/demo/wallet/') && this.random.chance(0.08)) {
      this.tell(`  no answer: ${url.split('?')[0].split('/').slice(-2).join('/')}`)
      return { errMsg: 'request:fail timeout' }
    }
  }

  /** The back end hears of it at once or half a minute later, and the app perhaps never. */
  private takeMoney(request: SentRequest) {
    this.paid.set(request.data.orderNo, Date.now())
    this.newsUnderWay++
    const delay = this.random.pick([0, 0, this.random.between(5000, 30_000)])
    const heard = sleep(delay).then(() => deliver(request)).finally(() => this.newsUnderWay--)
    if (this.random.chance(0.15)) {
      this.untold++
      this.tell('  paid, but the wallet fails to say so')
      return { errMsg: 'request:fail timeout' }
    }
    return delay ? envelope({}) : heard
  }

  /** Until the back end has heard of every payment. */
  protected allHeard = () => runUntil(() => !this.newsUnderWay)

  /** Each tap comes up to three times, as an impatient finger does it: at once, or when the first has had its answer. */
  async tap(action: () => unknown) {
    const pause = this.random.pick([0, 0, 150, 400])
    const taps = Array.from({ length: this.random.between(1, 3) }, async (_, index) => {
      if (index && pause)
        await sleep(index * pause)
      return action()
    })
    await Promise.race([Promise.allSettled(taps), runFor(this.random.between(0, 3000))])
  }

  /** Up to three attempts, until a page opens. Gives what the wallet asked for. */
  async pay(open: () => unknown, sheet: ReturnType<typeof paySheet>) {
    const bills: number[] = []
    host.navigations = []
    for (let attempt = 0; attempt < 3 && !host.navigations.length; attempt++) {
      await this.tap(open)
      await runFor(6000)
      if (!sheet.value.visible)
        continue
      const shown = Number(sheet.value.amount)
      host.actionSheets = []
      host.actionSheetChoice = this.random.pick([WALLET_CHOICE.pay, WALLET_CHOICE.pay, WALLET_CHOICE.fail, WALLET_CHOICE.cancel])
      await this.tap(sheet.value.confirm)
      await runFor(12_000)
      const asked = host.actionSheets.map(({ title }) => Number(title.match(/￥([\d.]+)$/)[1]))
      if (asked.some(bill => bill !== shown))
        this.fault(`the sheet showed ${shown}, the wallet asked for ${asked}`)
      bills.push(...asked)
    }
    await runUntil(() => !sheet.value.busy)
    return bills
  }
}
