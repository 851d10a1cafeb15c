// Seeded random runs of the body-fat measurement, through the page's own function and with every make of scale. A stranger's scale is in the air.
import type { MeasureView } from '@/package-health/pages/body-fat-measure/useBodyFatMeasure'
import type { ScaleFamily } from '~demo/devices/scales'
import type { SentRequest } from '~tests/unit/host'
import { vi } from 'vitest'
import { watch } from 'vue'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { FerloNativeMP } from '@/package-health/body-fat-scale/api/FerloNativeMP'
import { scaleBleCore } from '@/package-health/body-fat-scale/measuring/ScaleBleCore'
import { useBodyFatMeasure } from '@/package-health/pages/body-fat-measure/useBodyFatMeasure'
import { handleHide, handleLaunch, handleShow } from '@/services/lifecycle'
import { startUp } from '@/services/startUp'
import { sleep } from '@/utils/tools/timing'
import { getAdapterState } from '#phone/ble'
import { linkTo, putInAir } from '~demo/devices/central'
import { giveScale, scaleAround, scaleFamilies } from '~demo/devices/scales'
import { stepOnScale } from '~demo/devices/scales/person'
import { dropNow, radio, seedRadio, setBluetooth, setOutOfRange, spoilAnswers, spoilPackets } from '~demo/devices/switches'
import { failBleCall } from '~demo/phone/ble'
import { setSystem } from '~demo/phone/profile'
import { FATHER, FATHERS_SCALE } from '~demo/server/data/cast'
import { freshBleManager } from '~tests/unit/ble'
import { deliver, envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { runFor, START } from '~tests/unit/virtualTime'
import { stormTest, Story } from './story'

const FAMILIES = Object.keys(scaleFamilies) as ScaleFamily[]
const STRANGERS_SCALE = 'E4:15:F6:70:2C:8E'
const SYSTEM_ERROR = 10008
/**
 * Typed as plain strings so that `includes` takes any name out of `BLE_CALLS`. A failure lined up
 * for one of these sets `hasStoppingFailed`, which relaxes two of the checks in `checkLeft`.
 */
const STOPPING: readonly string[] = ['stopDiscovery', 'disconnect']
/**
 * `calmDown` walks this same list to reset the failures, so a call added here is both broken and
 * repaired.
 */
const BLE_CALLS = ['openAdapter', 'startDiscovery', 'connect', 'getServices', 'getCharacteristics', 'setNotify', 'write', 'stopDiscovery', 'disconnect'] as const
/** Most arrive as they should: a scale that is never understood weighs nobody. */
const PACKET_FATES = ['lost', 'doubled', 'cut short', undefined, undefined, undefined, undefined, undefined] as const
const CLOUD_STATES = ['up', 'slow', 'down'] as const
/**
 * The last fate delivers the record to the server and then tells the page of a time-out, so the
 * page believes in a loss that did not happen.
 */
const SAVE_FATES = ['answered', 'refused', 'stored without an answer'] as const
/** Longer than a search, a connect and a scale that waits in vain, one after the other. */
const LONGEST_RUN_MS = 150_000
const SETTLE_MS = 60_000
/** What the page shows of a measurement that came to nothing, each with a button to go on. */
const OUTCOMES: (MeasureView | undefined)[] = ['failed', 'offline', 'unsaved']
/** What the scale tells while the person steps on swings over his weight. */
const SWING = 1.05

/** The father with his phone, his watch and his scale. */
class Weighings extends Story {
  readonly scale
  isShown = false
  cloud: typeof CLOUD_STATES[number] = 'up'
  saves: typeof SAVE_FATES[number] = 'answered'
  /** Since then, a link or a discovery may outlive the page. */
  hasStoppingFailed = false
  /**
   * Counts what was sent, also when it was refused or went unanswered. `storm` compares it before
   * and after the last weighing.
   */
  saved = 0

  private page?: ReturnType<Weighings['mount']>
  /**
   * In kg, and new for each search. Until the first search it is 0, so a live weight above 0 is
   * then a fault.
   */
  private weight = 0
  /**
   * Deliveries to the server since the last search began. A refused save doesn't count, so it may
   * be sent again.
   */
  private storedOfSearch = 0
  /**
   * Only listens: `init` still does its work. The spy keeps the `this` of each call, which is how
   * `checkLeft` gets at adapters that the pages never hand out.
   */
  private readonly adapters = vi.spyOn(FerloNativeMP.prototype, 'init')

  /**
   * The order of the draws is part of the seed's meaning: a pick added or moved here changes what
   * an old seed replays.
   */
  constructor(seed: number) {
    super('scales', seed, [START])
    const { pick } = this.random
    // Two separate draws, so both scales can be of one make, and then the make can't tell them
    // apart.
    const [family, strangers] = [pick(FAMILIES), pick(FAMILIES)]
    const system = pick(['android', 'ios', 'harmony'] as const)
    setSystem(system)
    seedRadio(seed)
    giveScale(family)
    this.scale = scaleAround()
    putInAir(scaleFamilies[strangers](STRANGERS_SCALE)).onConnect = () => this.fault('a stranger\'s scale was connected')
    this.tell(`${family} on ${system}, beside a stranger's ${strangers}`)
  }

  get view() {
    return this.page?.state.view.value
  }

  /**
   * The interceptor and the spies must stand before `startUp` and `handleLaunch`, or what the app
   * does at its start could slip past them.
   */
  async launchApp() {
    freshBleManager()
    await loadWatchRuntime()
    host.intercept = request => this.carry(request)
    // Taken before the spy replaces the method. Looked up inside the mock, it would be the mock
    // itself, calling itself without end.
    const search = scaleBleCore.startBleDeviceDiscovery.bind(scaleBleCore)
    // The person gets his weight and steps on before the real search starts, also when the page
    // searches again by itself.
    vi.spyOn(scaleBleCore, 'startBleDeviceDiscovery').mockImplementation((timeout) => {
      this.beginSearch()
      search(timeout)
    })
    // A page that has been replaced, or left backwards, is gone.
    for (const name of ['redirectTo', 'navigateBack', 'reLaunch'] as const)
      vi.spyOn(uni, name).mockImplementation((() => this.leavePage()) as never)
    signInAs(FATHER)
    startUp()
    handleLaunch()
    this.show()
  }

  show() {
    this.isShown = true
    handleShow()
    this.page?.show()
  }

  hide() {
    this.isShown = false
    handleHide()
  }

  openPage() {
    this.page ??= this.mount()
  }

  /**
   * Called by the storm and by the app's own navigation. The field is emptied before `unload`, so
   * that a navigation during the unloading finds no page to unload twice, and a save sent from
   * there counts as sent too late. Without a page it does nothing.
   */
  leavePage() {
    const { page } = this
    if (page)
      this.tell('  the page is gone')
    this.page = undefined
    page?.unload()
  }

  measureAgain() {
    this.page?.state.measure()
  }

  saveAgain() {
    this.page?.state.saveAgain()
  }

  /** Waits for the outcome of whatever is under way. After a success the page leads on to the report. */
  async comeToRest() {
    // A missing page counts as an end, since a success replaces it. So this returns at once when
    // the page was left before.
    const isOver = () => !this.page || OUTCOMES.includes(this.view)
    for (let waited = 0; waited < LONGEST_RUN_MS && !isOver(); waited += 1000)
      await runFor(1000)
    if (!isOver())
      this.fault(`a measurement never ended: the page still shows "${this.view}"`)
  }

  /**
   * Expects `leavePage` to have been called. The listeners must be gone in any case; the link and
   * the search are excused once a stopping call was made to fail.
   */
  async checkLeft() {
    await runFor(SETTLE_MS)
    // `contexts` reaches back to the first page of the run, so adapters of earlier measurements
    // are checked as well. The cast is there because the class doesn't expose its subscriptions.
    if (this.adapters.mock.contexts.some(adapter => (adapter as unknown as { subscriptions: unknown[] }).subscriptions.length))
      this.fault('a listener of the scale SDK has outlived the page')
    if (!this.hasStoppingFailed && linkTo(FATHERS_SCALE.mac))
      this.fault('the link to the scale has outlived the page')
    // The question itself may be rejected; that is taken as no search going on.
    const adapter = await getAdapterState().catch(() => undefined)
    if (!this.hasStoppingFailed && adapter?.discovering)
      this.fault('the search has outlived the page')
  }

  private mount() {
    return mountPage(() => {
      const state = useBodyFatMeasure()
      // Without `sync`, Vue would gather the changes of one tick and report just the last, and a
      // wrong value shown in between would go unseen.
      watch(state.view, view => this.tell(`  ${view}`), { flush: 'sync' })
      watch(state.weight, weight => this.checkLiveWeight(weight), { flush: 'sync' })
      return state
    })
  }

  /** Another weight each time, so that a late result can't pass for a new one. */
  private beginSearch() {
    this.storedOfSearch = 0
    // In steps of 0.1 kg from 40 to 110: a draw of 725 gives 72.5 kg.
    this.weight = this.random.between(400, 1100) / 10
    const wearsShoes = this.random.chance(0.2)
    stepOnScale({ weight: this.weight, wearsShoes })
    this.tell(`  a search, for ${this.weight} kg${wearsShoes ? ' with shoes' : ''}`)
  }

  private checkLiveWeight(weight: number) {
    // For a man of 80 kg the limit is 84 kg, and 0 is allowed. Written as a negation so that
    // `NaN`, which fails both comparisons, is a fault too.
    if (!(weight >= 0 && weight <= this.weight * SWING))
      this.fault(`the page showed ${weight} kg, for a man of ${this.weight} kg`)
  }

  /**
   * Gives `undefined` for a request that it leaves alone. Saves are handled first and follow
   * `saves`, whatever the state of the cloud.
   */
  private async carry(request: SentRequest) {
    const { url, data } = request
    if (url.endsWith('savePbfRecord')) {
      this.checkSave(data.weight)
      if (this.saves === 'refused')
        return envelope({ code: 1, msg: '服务器忙' })
      // Counted before the delivery, so a save that is stored without an answer counts too. If the
      // page then sends the same weighing again, the second delivery is a fault.
      if (++this.storedOfSearch > 1)
        this.fault('one weighing was stored twice')
      const answer = await deliver(request)
      return this.saves === 'answered' ? answer : { errMsg: 'request:fail timeout' }
    }
    if (!url.includes('open_api') || this.cloud === 'up')
      return undefined
    if (this.cloud === 'down')
      return { statusCode: 503, data: 'Service Unavailable' }
    // Passes in virtual time, so the page may be left or measure again before the answer arrives.
    await sleep(this.random.between(500, 12_000))
    return deliver(request)
  }

  private checkSave(weight: number) {
    this.tell(`  ${weight} kg are sent for saving`)
    this.saved++
    if (!this.page)
      this.fault('a weighing was sent for saving after the page had been left')
    // The first comparison catches a late result of an earlier search, the second a value that the
    // scale did not end on. Without a last weighing the second fails as well.
    if (weight !== this.weight || weight !== this.scale.lastWeighing?.weight)
      this.fault(`${weight} kg were saved, which the scale has not measured`)
  }
}

/**
 * The weight is the number of lots in the draw; `false` keeps out what can't happen at the moment.
 */
type Happening = [name: string, weight: number | false, happen: () => unknown]

/**
 * Built anew for each step, since the rows depend on the state of radio, app and page. What
 * repairs weighs more than what breaks, 12 against 2 for Bluetooth, so that runs don't stay stuck
 * in a dead state.
 */
function happenings(story: Weighings): Happening[] {
  const { random, isShown, view } = story
  const fates = Array.from({ length: random.between(1, 12) }, () => random.pick(PACKET_FATES))
  const call = random.pick(BLE_CALLS)
  const outcome = random.pick([SYSTEM_ERROR, SYSTEM_ERROR, 'no answer'] as const)
  const cloud = random.pick(CLOUD_STATES)
  const fate = random.pick(SAVE_FATES)
  return [
    ['the link drops', 3, dropNow],
    radio.isOutOfRange ? ['back in range', 8, () => setOutOfRange(false)] : ['out of range', 1, () => setOutOfRange(true)],
    radio.isOn ? ['Bluetooth off', 2, () => setBluetooth(false)] : ['Bluetooth on', 12, () => setBluetooth(true)],
    isShown ? ['app hidden', 2, () => story.hide()] : ['app shown', 12, () => story.show()],
    [`the next packets to devices are ${fates}`, 3, () => spoilPackets(...fates)],
    [`the next packets from devices are ${fates}`, 8, () => spoilAnswers(...fates)],
    [`the phone's next ${call} ends in ${outcome}`, 4, () => {
      // Set as soon as the failure is lined up, even if the call is never made, and kept until
      // `storm` clears it for the last weighing.
      story.hasStoppingFailed ||= STOPPING.includes(call)
      failBleCall(call, outcome)
    }],
    [`the vendor's cloud is ${cloud}`, 3, () => story.cloud = cloud],
    [`from now on, saves are ${fate}`, 2, () => story.saves = fate],
    ['the page is left', isShown && !!view && 2, () => story.leavePage()],
    ['the page is opened', isShown && !view && 12, () => story.openPage()],
    ['a tap on "重新测量"', isShown && (view === 'failed' || view === 'offline') && 20, () => story.measureAgain()],
    ['a tap on "重新保存"', isShown && view === 'unsaved' && 12, () => story.saveAgain()],
    ['a tap on "重新测量" in place of saving', isShown && view === 'unsaved' && 4, () => story.measureAgain()],
  ]
}

function letSomethingHappen(story: Weighings) {
  // A failed page on show, with Bluetooth on and the scale in range, makes 50 lots, 20 of them for
  // the tap on "重新测量". `false` becomes a length of 0.
  const lots = happenings(story).flatMap(happening => Array.from({ length: happening[1] || 0 }, () => happening))
  const [name, , happen] = story.random.pick(lots)
  story.tell(name)
  happen()
}

/**
 * The app is shown last, so that it wakes in a world already repaired. `hasStoppingFailed` stays,
 * because a link left over from an earlier failure may still stand.
 */
function calmDown(story: Weighings) {
  story.tell('calm')
  BLE_CALLS.forEach(call => failBleCall(call, SYSTEM_ERROR, 0))
  spoilPackets()
  spoilAnswers()
  setOutOfRange(false)
  setBluetooth(true)
  Object.assign(story, { cloud: 'up', saves: 'answered' })
  if (!story.isShown)
    story.show()
}

async function storm(story: Weighings) {
  const { random } = story
  await story.launchApp()
  await runFor(random.between(0, 10_000))
  story.openPage()
  for (let left = random.between(1, 12); left > 0; left--) {
    // First the upper bound is drawn, then the wait below it. So short gaps are frequent, and a
    // bound of 0 puts two happenings into the same moment.
    await runFor(random.between(0, random.pick([0, 50, 500, 2000, 5000, 5000, 12_000, 30_000])))
    letSomethingHappen(story)
  }

  await runFor(random.between(0, 10_000))
  calmDown(story)
  // Leaves some measurements in the middle, to see in `checkLeft` whether they clean up after
  // themselves.
  if (random.chance(0.3))
    story.leavePage()
  await story.comeToRest()
  story.leavePage()
  await story.checkLeft()

  story.tell('one more weighing')
  const { saved } = story
  // Nothing is made to fail from here on, so the excuse for a leftover link or search ends.
  story.hasStoppingFailed = false
  story.openPage()
  await story.comeToRest()
  // Success means that the page has gone, which makes `view` undefined, and that exactly one save
  // was sent: after 2 earlier ones, `saved` must be 3.
  if (story.view || story.saved !== saved + 1)
    story.fault('a weighing without any trouble failed')
  story.leavePage()
  await story.checkLeft()
}

stormTest('weathers weighing %i', seed => new Weighings(seed), storm)
