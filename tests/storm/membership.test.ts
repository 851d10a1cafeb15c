// Seeded random memberships: rights bought and renewed for this person and that, relatives registered, and volunteers who apply.
import type { SentRequest } from '~tests/unit/host'
import { inspect } from 'node:util'
import dayjs from 'dayjs'
import { getCurrentInstance } from 'vue'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { useVolunteerRegistration } from '@/program/pages/volunteerRegistration/useVolunteerRegistration'
import { useKinForm } from '@/setting/pages/affectionRedact/useKinForm'
import { useRightsPurchase } from '@/setting/pages/equityIntroduce/useRightsPurchase'
import { useBuyer } from '@/setting/pages/equityMessageConfirm/useBuyer'
import { useRenewal } from '@/setting/pages/equityTopUp/useRenewal'
import { useKin } from '@/setting/pages/familyRegistration/useKin'
import { useAidApplication } from '@/setting/pages/mutualAidApplication/useAidApplication'
import { useRightsHub } from '@/setting/pages/newHealthyRightsAndInterests/useRightsHub'
import { useDocumentSigning } from '@/setting/pages/readVolunteerAgreement/useDocumentSigning'
import { useHealthNotice } from '@/setting/pages/tarrowAgreement/useHealthNotice'
import { useMaterials } from '@/setting/pages/uploadingVolunteerMaterial/useMaterials'
import { useIntroduction } from '@/setting/pages/volunteerApplyFor/useIntroduction'
import { storage } from '@/utils/storage'
import { DAUGHTER, FATHER, personById, UNCLE } from '~demo/server/data/people'
import { RIGHTS, rights } from '~demo/server/membership/rights/equity'
import { kinOf } from '~demo/server/membership/rights/kin'
import { aidApplications } from '~demo/server/membership/rights/volunteerRoutes'
import { applications, review } from '~demo/server/membership/rights/volunteers'
import { orders } from '~demo/server/pay/orders'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { runFor, runUntil } from '~tests/unit/virtualTime'
import { Customer, paySheet } from './customer'
import { stormTest } from './story'

const VISITS = 6
/** The number of an identity card or a bank account. */
const LONG_NUMBER = /\d{15}/
/**
 * Matches only at the end of the URL. The matched tail is also the key under which carry() notes a
 * request as under way.
 */
const CONFIRMATIONS = /\/(?:addAffection|applyVolunteer|buyHealthEquity|rechargeHealthEquity|cooperation\/apply)$/
const ADDRESS = { province: '浙江省', city: '杭州市', district: '西湖区', area: '青竹新村' }

interface OpenedPage { name: string, query: Record<string, string> }

/** The page that the last tap has led to. */
function opened(): OpenedPage | undefined {
  // The name is what follows the last slash, so the verb in front of the path falls away with the
  // folders: "navigateTo /a/b/buy?x=1" gives the name "buy" and the query { x: '1' }. With no
  // navigation recorded the result is undefined.
  const [path, query] = host.navigations.at(-1)?.split('?') ?? []
  return path ? { name: path.split('/').at(-1)!, query: Object.fromEntries(new URLSearchParams(query)) } : undefined
}

interface SignaturePage { state: { openSignaturePage: () => void }, show: () => void }

/** As the signature page hands it back. */
function writeSignature({ state, show }: SignaturePage, picture: string) {
  // The flag and the picture must be in storage before show() brings the page back, since that is
  // where the signature is left for it.
  state.openSignaturePage()
  storage.set('hasSig', true)
  storage.set('sigUrl', picture)
  show()
}

async function takePictures(form: SignaturePage & { state: Pick<ReturnType<typeof useMaterials>, 'pickPicture' | 'isUnderAge'> }) {
  for (const picture of ['idCardPortrait', 'idCardNationalEmblem', 'userPhoto'])
    await form.state.pickPicture(picture)
  // Read only after the pictures have been picked. An adult's form gets no guardian's signature.
  if (form.state.isUnderAge.value)
    writeSignature(form, '/tmp/guardian.png')
}

/**
 * A count over the whole demo, so it says something only as a difference between two moments, as
 * in checkDelivery().
 */
const paidOrders = () => orders.filter(({ goodsType, payTime }) => goodsType === RIGHTS.goodsType && payTime).length

/**
 * A customer who walks from the hub or the volunteer tool to wherever the taps lead. Each step
 * compares the demo's own lists before and after: what was added or changed must belong to the
 * identity card that was on the screen, and must have come about once at most.
 */
class Membership extends Customer {
  private readonly account
  private newcomers = 0
  /**
   * The confirmations that are sent and not yet answered.
   */
  private readonly underWay = new Set<string>()

  constructor(seed: number) {
    // The seed also chooses the account: seed 4 gives 4 % 3 = 1, the daughter.
    const userId = [FATHER, DAUGHTER, UNCLE][seed % 3]
    super('membership', seed, Date.now(), userId)
    this.account = personById(userId)
    // The demo's rows are changed in place. Two of the offsets lie in the past and two ahead, so
    // expired and running rights both occur.
    for (const row of rights)
      row.expireTime = dayjs().add(this.random.pick([-400, -5, 12, 200]), 'day').format('YYYY-MM-DD HH:mm:ss')
  }

  protected override async carry(request: SentRequest) {
    const name = request.url.match(CONFIRMATIONS)?.[0]
    if (!name)
      return super.carry(request)
    // Only an overlap counts. The same confirmation may go out again once the first has ended.
    if (this.underWay.has(name))
      this.fault(`one confirmation was sent twice: ${name}`)
    this.underWay.add(name)
    // Cleared in finally, so a request that fails does not make the next attempt look like a
    // double.
    return super.carry(request).finally(() => this.underWay.delete(name))
  }

  override hearConsole(said: unknown[]) {
    // By default inspect() prints deeper objects as [Object], which would hide a number nested in
    // them.
    const text = inspect(said, { depth: 10 })
    if (LONG_NUMBER.test(text) || text.includes(storage.get('token')!))
      this.fault(`the console holds a secret: ${text}`)
  }

  /** Nobody's yet. */
  private newPerson() {
    // The counter goes into the identity card, so no two newcomers of a story share one: the first
    // ends in 001X, the second in 002X. Its 17 digits in a row are enough for LONG_NUMBER to
    // notice it in the console.
    const number = ++this.newcomers
    return { realName: `新人${number}`, phone: '13900000000', idCard: `99010619620217${String(number).padStart(3, '0')}X`, ...ADDRESS }
  }

  /** Changes from person to person, and then taps one of the entries. */
  async visitHub() {
    const { state: hub, unload } = mountPage(useRightsHub)
    // May be too short for the page to load, so that the changes and the tap also meet an
    // unfinished page.
    await runFor(this.random.between(0, 4000))
    for (let changes = this.random.between(0, 4); changes && hub.tabs.value.length; changes--) {
      // Not awaited: with a pause of 0 or 20 ms the next choice can be made while the former is
      // still loading, and a late answer must not put one person's rights under another's name.
      void hub.choose(this.random.between(0, hub.tabs.value.length - 1))
      await runFor(this.random.pick([0, 20, 200, 4000]))
    }
    // From here on, opened() can only see where this visit's own tap leads.
    host.navigations = []
    // Until then there is nothing to tap.
    if (hub.status.value === 'loaded') {
      // Taken before the tap. This identity card is the one that all later checks of the visit
      // expect.
      const { realNameStr, idCard } = hub.person.value
      this.tell(`taps for ${realNameStr}`)
      if (hub.equity.value && hub.equity.value.idCard !== idCard)
        this.fault(`${realNameStr} is shown with the rights of ${hub.equity.value.realName}`)
      // buy stands twice in the list, so it is tapped in two of five cases.
      await this.tap(this.random.pick([hub.buy, hub.buy, hub.volunteer.open, hub.volunteer.entries.value[2].open!, hub.register]))
      await this.follow(idCard)
    }
    unload()
  }

  async follow(idCard: string) {
    // Goes by the last navigation alone. No navigation, or a page without a case here, ends the
    // visit without a fault.
    const page = opened()
    this.tell(`  goes to ${page?.name ?? 'no page'}`)
    switch (page?.name) {
      case 'equityIntroduce': return this.buy(page.query, idCard)
      case 'equityTopUpPage': return this.renew(page.query, idCard)
      case 'familyRegistrationPage': return this.visitKin()
      case 'affectionRedactPage': return this.register(page.query)
      case 'volunteerApplyForPage': return this.apply(page.query, idCard)
      case 'mutualAidApplicationPage': return this.askForAid()
      case 'uploadingVolunteerMaterialPage': return this.sendMaterials(page.query, idCard)
    }
  }

  async visitKin() {
    const { state: kin, unload } = mountPage(useKin)
    await runFor(4000)
    if (kin.rows.value.length) {
      const row = this.random.pick(kin.rows.value)
      // Cleared so that a tap that leads nowhere isn't followed to the page opened before.
      host.navigations = []
      await this.tap(() => kin.goOn(row))
      // Back into follow(), now with the relative's identity card as the one to expect. The list
      // stays mounted meanwhile.
      await this.follow(row.idCard ?? '')
    }
    unload()
  }

  async register(query: Record<string, string>) {
    const before = kinOf(this.account).length
    const person = this.newPerson()
    const { state: form, unload } = mountPage(useKinForm, query)
    form.change(person)
    form.hasAgreed.value = true
    await this.tap(form.save)
    await runFor(4000)
    unload()
    // Counts on new relatives being appended. None at all is accepted, as the request may have
    // failed; one must be the person typed in.
    const added = kinOf(this.account).slice(before)
    if (added.length > 1 || added.some(({ idCard }) => idCard !== person.idCard))
      this.fault(`${added.length} relatives were added for one`)
  }

  /** Whatever is paid for must be delivered to this person, and to nobody else. */
  private async checkDelivery(idCard: () => string, purchase: () => Promise<unknown>) {
    // The state before the purchase: the number of paid orders, the payments whose result the app
    // never heard, and the expiry for each identity card.
    const [paidBefore, untoldBefore, ends] = [paidOrders(), this.untold, new Map(rights.map(row => [row.idCard, row.expireTime]))]
    await purchase()
    await this.allHeard()
    const paid = paidOrders() - paidBefore
    this.tell(`  ${paid} paid`)
    if (paid > 1)
      this.fault(`one confirmation made ${paid} orders`)
    // A row that is new since then has no old expiry and so counts as changed. One payment must
    // change exactly one row, that of the expected person; no payment must change none.
    const changed = rights.filter(row => row.expireTime !== ends.get(row.idCard))
    if (changed.length !== paid || changed.some(row => row.idCard !== idCard()))
      this.fault(`${paid} paid for ${idCard()}, but this changed: ${changed.map(row => row.idCard)}`)
    // A payment that the app was not told about can't lead to a success page: with 1 paid and
    // untold risen by 1, 0 pages are expected. If there is one, the last page opened must carry
    // the right identity card.
    const successes = host.navigations.filter(step => step.includes('payHealthEquitySuccessPage'))
    if (successes.length !== paid - (this.untold - untoldBefore) || (successes.length && opened()!.query.idCard !== idCard()))
      this.fault(`${paid} paid, but the user was led to ${successes.length} success pages`)
  }

  async renew(query: Record<string, string>, idCard: string) {
    const { state: { page, sheet }, unload } = mountPage(() => {
      // Page and sheet need each other: the sheet calls the page's order and onPaid, and the page
      // opens the sheet through its ref. Hence both are made in one setup.
      const page = useRenewal()
      const sheet = paySheet({ orderApi: page.order, successCallBack: page.onPaid, goodsType: GOODS_TYPE.RIGHTS, orderPrice: page.amount })
      page.paySheet.value = sheet.value as never
      return { page, sheet }
    }, query)
    await this.checkDelivery(() => idCard, () => this.pay(page.renew, sheet))
    unload()
  }

  async buy(query: Record<string, string>, shown: string) {
    const { state: { page, sheet }, show, unload } = mountPage(() => {
      const page = useRightsPurchase()
      const sheet = paySheet({ orderApi: page.order, successCallBack: page.onPaid, goodsType: GOODS_TYPE.RIGHTS, orderPrice: RIGHTS.price })
      page.paySheet.value = sheet.value as never
      return { page, sheet }
    }, query)
    await runFor(4000)

    // Must come before the next line, which takes the notice's query from the navigation that this
    // causes.
    page.readNotice()
    const notice = mountPage(useHealthNotice, opened()!.query)
    await runFor(10_000)
    await this.tap(notice.state.confirm)
    notice.unload()
    show()

    // The person to be paid for: the one shown in the hub, unless the page still lacks details and
    // a newcomer is entered below.
    let buyer = shown
    if (!page.isComplete.value) {
      // On an incomplete page this tap opens the form for the buyer instead of paying.
      page.buy()
      buyer = await this.describeBuyer(opened()!.query)
      // Who leaves now leaves his record behind.
      if (this.random.chance(0.3))
        return unload()
      show()
    }
    // Asked again, because saving the buyer may have failed. Then nothing is bought and nothing
    // checked.
    if (page.isComplete.value)
      await this.checkDelivery(() => buyer, () => this.pay(page.buy, sheet))
    unload()
  }

  private async describeBuyer(query: Record<string, string>) {
    const { state: form, unload } = mountPage(useBuyer, query)
    await runUntil(() => form.buyer.value)
    const person = this.newPerson()
    form.change({ ...person, relation: this.random.pick(['本人', '子女']) })
    await this.tap(form.save)
    await runFor(4000)
    unload()
    // Returned whether or not the save succeeded; buy() finds out from isComplete.
    return person.idCard
  }

  async apply(query: Record<string, string>, idCard: string) {
    const introduction = mountPage(useIntroduction, query)
    // Makes an empty opened() below mean that the introduction led nowhere, in which case the
    // application ends.
    host.navigations = []
    await this.tap(() => introduction.state.read(this.random.between(0, 1)))
    await runFor(4000)
    introduction.unload()
    const documents = opened()
    if (!documents)
      return
    const signing = await this.signDocuments(documents.query)
    // The signatures travel as the payload last handed over between pages, not in the query.
    await this.sendMaterials(opened()!.query, idCard, host.handedOver.at(-1)!.payload)
    signing.unload()
  }

  private async signDocuments(query: Record<string, string>) {
    const signing = mountPage(useDocumentSigning, query)
    // One round for each of two documents, with different pictures. The signature has to be
    // written before it is confirmed.
    for (const picture of ['/tmp/first.png', '/tmp/second.png']) {
      await runFor(6000)
      await this.tap(signing.state.goOn)
      writeSignature(signing, picture)
      signing.state.confirmSignature()
    }
    await runFor(1000)
    // Returned still mounted: visitRegister() goes on tapping its goOn, and both callers unload it
    // themselves.
    return signing
  }

  async sendMaterials(query: Record<string, string>, idCard: string, signatures?: object) {
    const form = mountPage(() => {
      // Has to be in place before useMaterials() runs, and getCurrentInstance() works only inside
      // the setup. The listener is called at once, whatever the event; without signatures it is
      // never called.
      getCurrentInstance()!.appContext.config.globalProperties.getOpenerEventChannel = () => ({ on: (_event: string, listen: (payload?: object) => void) => signatures && listen(signatures) })
      return useMaterials()
    }, query)
    await takePictures(form)
    await this.checkApplications(idCard, form.state.submit)
    form.unload()
  }

  /** The tool "志愿者" takes whoever is named in its form. */
  async visitRegister() {
    // newPerson() runs even when a relative is picked, so the numbers of the newcomers may have
    // gaps.
    const { realName, idCard } = this.random.pick([...kinOf(this.account), this.newPerson()])
    this.tell(`registers ${realName}`)
    const form = mountPage(useVolunteerRegistration)
    await runFor(4000)
    Object.assign(form.state.form, { realName, idCard })
    await takePictures(form)
    host.navigations = []
    await this.tap(form.state.submit)
    await runFor(6000)
    const documents = opened()
    if (documents) {
      // Counted before the signing. The default in checkApplications() would be read only
      // afterwards, and would miss an application sent in between.
      const before = applications.length
      const signing = await this.signDocuments(documents.query)
      await this.checkApplications(idCard, signing.state.goOn, before)
      signing.unload()
    }
    form.unload()
  }

  /** One application at most, however often it is sent. */
  private async checkApplications(idCard: string, send: () => unknown, before = applications.length) {
    // Taps again only while the demo has received nothing, three times at most. It looks at the
    // demo's list and not at the page, so an application whose answer got lost ends the loop too.
    for (let attempt = 0; attempt < 3 && applications.length === before; attempt++) {
      await this.tap(send)
      await runFor(8000)
    }
    const sent = applications.slice(before)
    this.tell(`  ${sent.length} sent`)
    if (sent.length > 1 || sent.some(application => application.idCard !== idCard))
      this.fault(`${sent.length} applications were sent for one of ${idCard}: ${sent.map(application => application.idCard)}`)
    // Most applications get a verdict, null or a reason, so that later visits to the same account
    // don't all find them pending.
    if (sent.length && this.random.chance(0.7))
      review(this.account, this.random.pick([null, '照片不清楚']))
  }

  async askForAid() {
    const before = aidApplications.length
    const person = this.newPerson()
    const { state: form, unload } = mountPage(useAidApplication)
    Object.assign(form.form, { ...person, relation: '父母', cooperationReason: '手术', thingHappened: '住院', amount: '3000' })
    // As with the volunteers, a new attempt is made only while nothing has arrived. Nothing after
    // three attempts is no fault.
    for (let attempt = 0; attempt < 3 && aidApplications.length === before; attempt++) {
      await this.tap(form.submit)
      await runFor(4000)
    }
    unload()
    this.tell(`  ${aidApplications.length - before} sent`)
    if (aidApplications.length > before + 1)
      this.fault('one application for aid was sent several times')
  }
}

stormTest('membership with seed %i: one order or application for a confirmation, for the person shown', seed => new Membership(seed), async (story) => {
  // The visits share one story, so relatives, rights and applications from one are still there in
  // the next. About one in five goes through the volunteer tool.
  for (let visit = 0; visit < VISITS; visit++)
    await (story.random.chance(0.2) ? story.visitRegister() : story.visitHub())
})
