/*
 * Plays whole weighings through `useBodyFatMeasure` with a simulated phone, scale, watch and
 * server. The tests disturb them by intercepting requests, switching Bluetooth, hiding the app or
 * leaving the page. They judge by the view, the requests sent, the records stored and the pages
 * opened. Much of it guards two rules: one weighing gives one record, and a page that has been
 * left does nothing more.
 */
import type { UserProfile } from '@/domain/account/user'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { forgetAskedPermissions } from '@/bluetooth/ble/environment'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { scaleBleCore } from '@/package-health/body-fat-scale/measuring/ScaleBleCore'
import { handleHide, handleShow } from '@/services/lifecycle'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { linkTo } from '~demo/devices/central'
import { setBluetooth } from '~demo/devices/switches'
import { FATHER, FATHERS_SCALE, FATHERS_WATCH, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { closePages, mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { runFor, runUntil, settled, showApp, startWithWatch } from '~tests/unit/watches'
import { useBodyFatMeasure } from './useBodyFatMeasure'

const REPORT = 'redirectTo /health/pages/bodyFatReport/bodyFatReport'

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, method).mockImplementation(() => {})
  await loadWatchRuntime()
  forgetAskedPermissions()
  startWithWatch(FATHERS_WATCH.model)
  // The measuring page lies on top of another one, so there is a page to go back to.
  host.pages = [{ route: 'health' }, { route: 'measure' }]
})
// The pages are closed first, which runs their own clean-up. `scaleBleCore` is shared by all
// tests, so its stop has to be finished before the next one begins.
afterEach(() => {
  closePages()
  return settled(scaleBleCore.stopBle())
})

/**
 * Counts the attempts, refused ones included, whereas `weights` counts the records that the server
 * has really stored.
 */
const saved = () => host.requests.filter(({ url }) => url.endsWith('savePbfRecord'))
const weights = () => recordsOf(personById(FATHER), 'weight').length

it('takes the watch\'s place, shows the weight, saves it once and leads to its report; then the watch is connected again', async () => {
  await showApp()
  const before = weights()
  const { state, unload } = mountPage(useBodyFatMeasure)
  await runUntil(() => state.weight.value)
  // Showing the app must not bring the watch back in the middle of a weighing: five seconds later
  // it still has no link.
  handleShow()
  await runFor(5000)
  expect([state.view.value, linkTo(FATHERS_WATCH.mac)]).toEqual(['measuring', undefined])
  await runUntil(() => host.navigations.length)
  expect(host.navigations).toEqual([`${REPORT}?pbfId=${recordsOf(personById(FATHER), 'weight').at(-1)!.id}&isMeasure=true`])
  expect([toastTexts().at(-1), weights() - before]).toEqual(['测量成功', 1])
  expect(host.events.map(({ name }) => name)).toContain('addDataRefresh-clockin')
  unload()
  // Leaving the page disconnects the scale first and only then gives Bluetooth back, after which
  // the watch can connect.
  await runUntil(() => useWatchStatusStore().isConnected)
  expect(linkTo(FATHERS_SCALE.mac)).toBeUndefined()
})

// The first two have a model without a session: A22 has a brand name to show, Z1 falls back to the
// general wording. An empty model counts as no scale. The text '3' fails the strict comparison
// with the device type, although the model VE can be measured with. The last case is an empty
// list, which gives an empty record.
it.each([
  [{ deviceType: 3, modelType: 'A22' }, '乐心体脂秤暂不支持测量，请更换其他设备'],
  [{ deviceType: 3, modelType: 'Z1' }, '当前体脂秤暂不支持测量，请更换其他设备'],
  [{ deviceType: 3, modelType: '' }, '未绑定体脂秤设备'],
  [{ deviceType: '3', modelType: 'VE' }, '未绑定体脂秤设备'],
  [undefined, '未绑定体脂秤设备'],
])('does not measure with the scale %j', async (scale, text) => {
  host.intercept = ({ url }) => url.endsWith('device/bindList') ? envelope({ data: scale ? [scale] : [] }) : undefined
  const { state } = mountPage(useBodyFatMeasure)
  await runFor(5000)
  expect([toastTexts(), state.view.value]).toEqual([[text], 'unusable'])
})

it('asks nobody to step on a scale that it could not ask for, and measures once that succeeds', async () => {
  // The refused list makes `findBoundScale` give nothing, hence `unknown` and not `unusable`.
  host.intercept = ({ url }) => url.endsWith('device/bindList') ? envelope({ code: 500, msg: '服务器忙' }) : undefined
  const { state } = mountPage(useBodyFatMeasure)
  await runFor(5000)
  expect([toastTexts(), state.view.value]).toEqual([['服务器忙'], 'unknown'])
  host.intercept = undefined
  state.start()
  await runUntil(() => host.navigations.length)
  expect(saved()).toHaveLength(1)
})

it.each([
  ['saves the same measurement again', 'saveAgain'],
  ['measures again', 'measure'],
] as const)('%s after a refused save', async (_, act) => {
  const { state } = mountPage(useBodyFatMeasure)
  host.intercept = ({ url }) => url.endsWith('savePbfRecord') ? envelope({ code: 1, msg: '服务器忙' }) : undefined
  await runUntil(() => state.view.value === 'unsaved')
  host.intercept = undefined
  state[act]()
  // Must do nothing in either case. After `saveAgain` the view is already `saving`; after
  // `measure` there is no measurement left to save.
  state.saveAgain()
  await runUntil(() => host.navigations.length)
  // The timestamp tells the weighings apart: equal when the same one is sent again, different when
  // a new one was made. An empty `others` shows that the extra call sent nothing.
  const [refused, kept, ...others] = saved().map(({ data }) => data.timestamp)
  expect([toastTexts(), kept === refused, others]).toEqual([['服务器忙', '测量成功'], act === 'saveAgain', []])
})

it.each<[string, (show: () => void) => unknown]>([
  ['the app was hidden and shown', async (show) => {
    // The app's own hiding and showing are separate from the page's `show`, so both are played.
    // With a measurement in hand, the page's `show` starts nothing.
    handleHide()
    await runFor(3000)
    handleShow()
    show()
  }],
  ['Bluetooth was switched off and on', async () => {
    // The session reports the switch through its action handler, which ignores every action while
    // a measurement is kept.
    setBluetooth(false)
    await runFor(3000)
    setBluetooth(true)
  }],
])('keeps a weighing whose save was not answered when %s, and does not store it twice', async (_, happen) => {
  const before = weights()
  const { state, show } = mountPage(useBodyFatMeasure)
  host.intercept = async (request) => {
    if (!request.url.endsWith('savePbfRecord'))
      return
    // The server stores the record before the answer is replaced by a timeout. Saving again must
    // therefore find it by its timestamp and take over its id; sending it once more would make the
    // count rise by 2.
    await deliver(request)
    return { errMsg: 'request:fail timeout' }
  }
  await runUntil(() => state.view.value === 'unsaved')
  await happen(show)
  await runFor(30_000)
  expect(state.view.value).toBe('unsaved')
  host.intercept = undefined
  state.saveAgain()
  await runUntil(() => host.navigations.length)
  expect([host.navigations, weights() - before]).toEqual([[`${REPORT}?pbfId=${recordsOf(personById(FATHER), 'weight').at(-1)!.id}&isMeasure=true`], 1])
})

// The profile is complete here, so the failure is not put down to missing data. The 30 seconds
// show that `offline` stays and no new attempt replaces it.
it.each(['calc_additional', 'get_business_models'])('blames the network, not the scale, when the maker\'s cloud is out of reach: %s', async (path) => {
  const { state } = mountPage(useBodyFatMeasure)
  host.intercept = ({ url }) => url.includes(path) ? { errMsg: 'request:fail' } : undefined
  await runUntil(() => state.view.value === 'offline')
  await runFor(30_000)
  expect(state.view.value).toBe('offline')
})

it.each([
  ['Bluetooth was switched off and on', () => {
    setBluetooth(false)
    return runFor(3000).then(() => setBluetooth(true))
  }],
  ['the app was hidden and shown', async (show: () => void) => {
    handleHide()
    await runFor(3000)
    handleShow()
    show()
  }],
  ['the page was shown twice', (show: () => void) => {
    // Each showing raises the visit number, so the first start stops at its next check and only
    // the second goes on to measure.
    show()
    show()
  }],
])('begins anew when %s, and saves one record', async (_, happen) => {
  const { state, show } = mountPage(useBodyFatMeasure)
  await runUntil(() => state.weight.value)
  await happen(show)
  await runUntil(() => host.navigations.length)
  // Leaves time for a second weighing, if one were still running, to save or navigate and so break
  // the count.
  await runFor(10_000)
  expect([saved().length, host.navigations.length]).toEqual([1, 1])
})

it('hears of Bluetooth\'s switch in place of the page before it', async () => {
  // Sessions are kept by model, so both pages use the same one, and the first page's handler is
  // still set in it when the second page starts.
  const former = mountPage(useBodyFatMeasure)
  await runUntil(() => former.state.weight.value)
  former.unload()
  await runFor(10_000)
  // Otherwise the wait below would be met at once by a request of the former page.
  host.requests.length = 0
  mountPage(useBodyFatMeasure)
  await runUntil(() => host.requests.some(({ url }) => url.includes('get_business_models')))
  // Just before it begins to search.
  await runFor(900)
  setBluetooth(false)
  await runFor(50)
  setBluetooth(true)
  await runUntil(() => host.navigations.length)
  expect(saved()).toHaveLength(1)
})

// The prompt gives the reason, and the page then leaves by itself because no newer visit has
// begun.
it('goes back when Bluetooth is off, and says why', async () => {
  setBluetooth(false)
  mountPage(useBodyFatMeasure)
  await runUntil(() => host.navigations.length)
  expect([host.navigations, host.modals.map(({ content }) => content)]).toEqual([['navigateBack 1'], ['手机蓝牙未开启，请先打开手机蓝牙']])
})

// The moments fall into different steps. Up to 500 ms no weighing has been asked for, since
// `measure` waits 1000 ms after the checks; the later ones may hit the search or the weighing
// itself.
it.each([0, 50, 500, 1500, 4000, 9000])('saves nothing when the page is left after %i ms', async (ms) => {
  const { unload } = mountPage(useBodyFatMeasure)
  await runFor(ms)
  unload()
  await runFor(30_000)
  expect([saved(), host.navigations, linkTo(FATHERS_SCALE.mac)]).toEqual([[], [], undefined])
})

it('asks for the height that the composition can not be worked out without', async () => {
  // A missing height is handed to the session as 0, and the failure that follows is read as
  // `incomplete` because the profile lacks it.
  appCache.set('user-info', { ...appCache.get('user-info') as UserProfile, height: null })
  const { state } = mountPage(useBodyFatMeasure)
  await runUntil(() => !['ready', 'measuring'].includes(state.view.value))
  expect(state.view.value).toBe('incomplete')
})

it('describes a woman as one', async () => {
  signInAs(MOTHER)
  // Her list is answered with the father's scale, so that a weighing can take place under her
  // profile.
  host.intercept = ({ url }) => url.endsWith('device/bindList') ? envelope({ data: [{ deviceType: 3, modelType: 'VE', mac: FATHERS_SCALE.mac }] }) : undefined
  mountPage(useBodyFatMeasure)
  const { data } = await runUntil(() => host.requests.find(({ url }) => url.includes('calc_additional')))
  expect(data).toMatchObject({ gender: 0, height: personById(MOTHER).height })
})
