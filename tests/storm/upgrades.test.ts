// Seeded random runs of firmware upgrades, through the page's own function and the real engines. A stranger's half upgraded watch is in the air.
import type { OtaStartOptions } from '@/bluetooth/driver/ota'
import type { RevocableModal } from '@/hooks/useModalPromise'
import type { Watch } from '~demo/devices/watches'
import { vi } from 'vitest'
import { shallowRef } from 'vue'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { strandedWatch } from '@/bluetooth/strandedWatches'
import { useWearOta } from '@/package-mine/firmware/useWearOta'
import { handleHide, handleLaunch, handleShow } from '@/services/lifecycle'
import { startUp } from '@/services/startUp'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { systemIdOf } from '~demo/devices/central'
import { dropNow, radio, seedRadio, setBluetooth, spoilPackets } from '~demo/devices/switches'
import { addStranger, watchesAround } from '~demo/devices/watches'
import { isAdapterOpen } from '~demo/phone/ble'
import { failDownloads } from '~demo/phone/files'
import { setSystem } from '~demo/phone/profile'
import { isScreenKeptOn } from '~demo/phone/screen'
import { FATHER, personById } from '~demo/server/data/people'
import { firmwareImage, firmwareReleases } from '~demo/server/watch/firmware'
import { attachDialog } from '~tests/unit/dialog'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { giveWatch, recordWrites, runFor, START } from '~tests/unit/watches'
import { stormTest, Story } from './story'

const NEW_VERSION = '2.0.0.1'
/**
 * Repeats are weights: T1 and X5 each come up in 3 of 11 draws.
 */
const MODELS = ['T1', 'T1', 'T1', 'J2203', 'Q2', 'Q3', 'X3', 'X5', 'X5', 'X5', 'ET620']
/**
 * With these, the phone's adapter must be closed by the time the upgrade reports its outcome;
 * `watched` checks it.
 */
const OWN_ENGINE = ['T1', 'J2203', 'Q2', 'X5', 'ET620']
const VEEPOO = ['X5', 'ET620']
const NOT_ON_HARMONY = ['X3', 'Q3', ...VEEPOO]
const KINDS = ['double backup', 'boot loader', 'single flash'] as const
/**
 * Unlike a list with gaps, each draw here spoils a packet, so `happenings` lines up three at most.
 */
const PACKET_FATES = ['lost', 'doubled', 'late', 'damaged'] as const
/** Longer than two downloads that never end. */
const LONGEST_RUN_MS = 400_000
const SETTLE_MS = 60_000

/** The father with his phone, his watch and the list of its settings. */
class Upgrades extends Story {
  readonly watch: Watch
  /**
   * One list of writes for each watch but the father's. They must all still be empty at the end of
   * the run.
   */
  readonly foreignWrites: string[][]
  isShown = false
  /** Upgrades that have begun and not ended. */
  running = 0

  private page?: ReturnType<Upgrades['mountList']>

  /**
   * The model is drawn before the system, because some models leave only two systems to choose
   * from. Moving a draw changes what a seed replays.
   */
  constructor(seed: number) {
    super('upgrades', seed, [START])
    const { pick, between } = this.random
    const model = pick(MODELS)
    const system = pick(NOT_ON_HARMONY.includes(model) ? ['android', 'ios'] as const : ['android', 'ios', 'harmony'] as const)
    setSystem(system)
    seedRadio(seed)
    this.watch = giveWatch(FATHER, model)
    if (model === 'X3')
      personById(FATHER).bluetooth = systemIdOf(this.watch.mac)
    if (VEEPOO.includes(model))
      this.watch.kind = pick(KINDS)
    // Has to come before the next line, or the stranger's watch would have no recorder.
    addStranger()
    this.foreignWrites = watchesAround().filter(watch => watch !== this.watch).map(recordWrites)
    firmwareReleases.push({ models: [model], version: model === 'X3' ? `0${NEW_VERSION.replaceAll('.', '.0')}` : NEW_VERSION, image: firmwareImage('storm', between(524, 9000)) })
    this.tell(`${model} ${this.watch.kind ?? ''} on ${system}`)
  }

  get newVersion() {
    return firmwareReleases.at(-1)!.version
  }

  get isPageOpen() {
    return !!this.page
  }

  get isAsked() {
    return !!this.page?.state.dialog.visible.value
  }

  async launchApp() {
    const runtime = await loadWatchRuntime()
    // The original, taken before the spy covers it. Only `startOta` gets changed options; other
    // calls pass as they are.
    const { invoke } = runtime
    vi.spyOn(runtime, 'invoke').mockImplementation(call => invoke(call.method === 'startOta' ? { ...call, params: this.watched(call.params as OtaStartOptions) } : call))
    signInAs(FATHER)
    startUp()
    handleLaunch()
    this.show()
  }

  show() {
    this.isShown = true
    handleShow()
  }

  hide() {
    this.isShown = false
    handleHide()
  }

  openPage() {
    this.page ??= this.mountList()
  }

  leavePage() {
    this.page?.unload()
    this.page = undefined
  }

  /**
   * Not awaited: the upgrade needs virtual time to go on, and that moves only when the storm calls
   * `runFor`.
   */
  tapRow() {
    void this.page?.state.ota.handleOtaUpgrade()
  }

  answer() {
    this.page?.state.dialog.confirm()
  }

  /** Reads every dialog, and waits for whatever that begins. */
  async comeToRest() {
    // `running` knows of an upgrade only from `startOta` on, and also after its page was left. The
    // page's own flag covers what it does around that. The loop gives up after 400 rounds of one
    // second, and `checkAtRest` then reports what still runs.
    for (let waited = 0; waited < LONGEST_RUN_MS && (this.isAsked || this.running || this.page?.state.ota.isOtaRunning.value); waited += 1000) {
      this.answer()
      await runFor(1000)
    }
    await runFor(SETTLE_MS)
  }

  /**
   * Meant for after `comeToRest`; earlier, an upgrade under way would count as a fault.
   */
  checkAtRest() {
    // Also true below zero, where an upgrade that ended twice would leave it.
    if (this.running)
      this.fault('an upgrade never ended')
    if (useWatchStatusStore().isupgrade || isScreenKeptOn() || this.page?.state.ota.otaProgressVisible.value)
      this.fault('the app still believes in an upgrade that has ended')
  }

  private mountList() {
    return mountPage(() => {
      // The dialog and the upgrade must share this one ref, or `answer` would confirm a dialog
      // that the upgrade never opened.
      const popupRef = shallowRef<RevocableModal>()
      const dialog = attachDialog(popupRef)
      return { dialog, ota: useWearOta({ deviceType: this.watch.model, isConnected: () => useWatchStatusStore().isConnected, popupRef }) }
    })
  }

  /**
   * Wraps the callbacks of one `startOta`. The checks in `end` come before the app's own callback,
   * since they look at the state at the moment of the outcome, before the app has reacted to it.
   */
  private watched(options: OtaStartOptions): OtaStartOptions {
    // Belongs to this one call, so a second upgrade in the same run starts again from 0.
    let outcomes = 0
    this.running++
    const end = (outcome: string) => {
      this.tell(`  the upgrade ends: ${outcome}`)
      this.running--
      if (++outcomes > 1)
        this.fault('an upgrade had two outcomes')
      // The flag must still be up here: the app may lower it only once it has heard the outcome.
      if (!useWatchStatusStore().isupgrade)
        this.fault('the app took the watch back before the upgrade had ended')
      if (OWN_ENGINE.includes(this.watch.model) && isAdapterOpen())
        this.fault('an upgrade left the adapter open, and so perhaps a scan or a link')
    }
    return {
      ...options,
      onSuccess: (outcome) => {
        end('success')
        // Compares with what the simulated watch really holds, not with what the engine reports.
        if (this.watch.version !== this.newVersion)
          this.fault('success was reported for a watch that does not hold the new firmware')
        options.onSuccess!(outcome)
      },
      onFail: (failure) => {
        end(`${failure.code} ${failure.message}`)
        options.onFail!(failure)
      },
    }
  }
}

type Happening = [name: string, weight: number | false, happen: () => unknown]

function happenings(story: Upgrades): Happening[] {
  const { random, isShown, isPageOpen, isAsked } = story
  const fates = Array.from({ length: random.between(1, 3) }, () => random.pick(PACKET_FATES))
  const failures = Array.from({ length: random.between(1, 2) }, () => random.pick([404, 500, 'no connection', 'no answer'] as const))
  // Rows with `false` are out of the draw. The row can't be tapped while a dialog covers it, and
  // the dialog weighs most, so that an upgrade waiting for an answer usually gets one.
  return [
    ['the link drops', 4, dropNow],
    radio.isOn ? ['Bluetooth off', 2, () => setBluetooth(false)] : ['Bluetooth on', 12, () => setBluetooth(true)],
    isShown ? ['app hidden', 2, () => story.hide()] : ['app shown', 12, () => story.show()],
    [`the next packets are ${fates}`, 6, () => spoilPackets(...fates)],
    [`the next downloads give ${failures}`, 2, () => failDownloads(...failures)],
    ['the page is left', isShown && isPageOpen && 2, () => story.leavePage()],
    ['the page is opened', isShown && !isPageOpen && 12, () => story.openPage()],
    ['a tap on the row', isShown && isPageOpen && !isAsked && 6, () => story.tapRow()],
    ['a tap on the dialog', isShown && isAsked && 20, () => story.answer()],
  ]
}

function letSomethingHappen(story: Upgrades) {
  // With a dialog open, Bluetooth on and the app shown there are 38 lots, 20 of them for the tap
  // on the dialog.
  const lots = happenings(story).flatMap(happening => Array.from({ length: happening[1] || 0 }, () => happening))
  const [name, , happen] = story.random.pick(lots)
  story.tell(name)
  happen()
}

/**
 * Leaves the app hidden if it was; `storm` shows it again only after the first check at rest.
 */
function calmDown() {
  setBluetooth(true)
  spoilPackets()
  failDownloads()
}

async function upgradeOnce(story: Upgrades) {
  story.openPage()
  await runFor(SETTLE_MS)
  story.tell('one more upgrade')
  story.tapRow()
  // The dialog needs a moment to open. Without it, `comeToRest` could find nothing asked and
  // nothing running, and skip the waiting loop.
  await runFor(1000)
  await story.comeToRest()
}

async function storm(story: Upgrades) {
  const { random, watch } = story
  await story.launchApp()
  // Time for the watch to connect before the page asks whether it is.
  await runFor(30_000)
  story.openPage()
  await runFor(10_000)
  story.tapRow()
  await runFor(500)
  // Confirms the first dialog, so that the troubles below mostly meet an upgrade already on its
  // way.
  story.answer()
  for (let left = random.between(1, 12); left > 0; left--) {
    await runFor(random.between(0, random.pick([0, 50, 500, 2000, 5000, 5000, 20_000])))
    letSomethingHappen(story)
  }

  await runFor(random.between(0, 10_000))
  story.tell('calm')
  calmDown()
  await story.comeToRest()
  story.checkAtRest()
  story.tell('the app is shown again')
  // A hide and a show in any case, even if the app was hidden already, to give it the occasion to
  // pick up a watch that the storm has left behind.
  story.hide()
  await runFor(3000)
  story.show()
  await runFor(SETTLE_MS)
  // The troubles may well have spoiled the first upgrade. One undisturbed attempt must then be
  // enough.
  if (watch.version !== story.newVersion)
    await upgradeOnce(story)

  story.checkAtRest()
  // The version alone won't do: a watch still in its boot loader is not usable, whatever version
  // it names.
  if (watch.version !== story.newVersion || watch.isInBootLoader)
    story.fault('the watch did not get its new firmware')
  if (!useWatchStatusStore().isConnected)
    story.fault('the watch is not connected')
  // Asks by the id under which the watch is bound, which for an X3 is not its address.
  if (strandedWatch(personById(FATHER).bluetooth!))
    story.fault('a watch that is well counts as half upgraded')
  if (story.foreignWrites.some(writes => writes.length))
    story.fault('another watch was written to')
}

stormTest('weathers upgrade %i', seed => new Upgrades(seed), storm)
