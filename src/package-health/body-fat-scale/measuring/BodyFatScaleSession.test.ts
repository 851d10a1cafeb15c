/*
 * Drives the body-fat session from search to outcome against simulated scales, phone and server,
 * with time under the tests' control. Most tests compare the actions handed to the page, in their
 * order, and some also look at the link or the requests sent. Trouble comes from two sides:
 * `host.intercept` changes what the server answers, and `failBleCall` spoils a call to the phone.
 * The session and `scaleBleCore` are shared by the whole module, so the disconnection after each
 * test must finish before the next one starts.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getAdapterState } from '#phone/ble'
import { linkTo, putInAir } from '~demo/devices/central'
import { plainDevice } from '~demo/devices/plainDevice'
import { OrdinaryScale } from '~demo/devices/scales/ordinary'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { connect, disconnect, failBleCall } from '~demo/phone/ble'
import { FATHER } from '~demo/server/data/people'
import { deliver, host } from '~tests/unit/host'
import { openScaleSession } from '~tests/unit/scales'
import { runFor, runUntil, settled } from '~tests/unit/virtualTime'
import { FerloScaleApi } from '../FerloScaleApi'
import { NormalBleScale } from '../normal/NormalBleScale'
import { bodyFatScaleSession } from './BodyFatScaleSession'
import { scaleBleCore } from './ScaleBleCore'

const MAC = 'E4:15:F6:70:2C:8D'
const WATCH = 'C4:7F:51:0A:3B:21'
const SYSTEM_ERROR = 10008

beforeEach(() => {
  for (const method of ['log', 'error'] as const)
    vi.spyOn(console, method).mockImplementation(() => {})
})
afterEach(() => settled(bodyFatScaleSession.disconnectDevice()))

const loseAnswers = (path: string) => host.intercept = ({ url }) => url.includes(path) ? { statusCode: 503, data: 'Service Unavailable' } : undefined

it('tells of the weight while it settles, and then what the bound scale has measured', async () => {
  const scale = new OrdinaryScale(MAC)
  // Differs from the bound scale in the last byte only. It must stay without a weighing, since the
  // session connects to no MAC but the user's.
  const neighbours = putInAir(new OrdinaryScale(MAC.replace('8D', '8E')))
  const { measure, types, actions } = await openScaleSession(scale)
  const measurement = await measure()
  const { weight, resistance50 } = scale.lastWeighing!
  expect(measurement).toMatchObject({ userId: FATHER, mac: MAC, sn: 'E415F6702C8D', weight, resistance: resistance50, pbf: expect.any(Number) })
  expect(measurement!.timestamp).toBe(Math.floor(measurement!.timestamp))
  // The set folds the repeated unsteady weights into one and keeps the order of first appearance.
  expect([...new Set(types())]).toEqual(['startGetData', 'getUnsteadyWeight', 'getDataSuccess'])
  expect(actions.at(-2)).toEqual(['getUnsteadyWeight', { weight }])
  expect(neighbours.lastWeighing).toBeUndefined()
})

// Rows without a mend rely on the failure being used up by the first attempt.
it.each<[trouble: string, cause: () => unknown, mend?: () => unknown]>([
  ['the vendor has no configuration', () => loseAnswers('get_business_models'), () => host.intercept = undefined],
  ['the vendor works nothing out', () => loseAnswers('calc_additional'), () => host.intercept = undefined],
  ['the adapter does not open', () => failBleCall('openAdapter', SYSTEM_ERROR)],
  ['the adapter never answers', () => failBleCall('openAdapter', 'no answer')],
  ['the search is refused', () => failBleCall('startDiscovery', SYSTEM_ERROR)],
  ['the search never stops for the connection', () => failBleCall('stopDiscovery', 'no answer')],
  ['the connection is refused', () => failBleCall('connect', SYSTEM_ERROR)],
  ['the connection never answers', () => failBleCall('connect', 'no answer')],
  ['the search never ends for the connection', () => failBleCall('stopDiscovery', 'no answer')],
  ['the scale does not get ready', () => failBleCall('getServices', SYSTEM_ERROR)],
  ['no scale is near', () => setOutOfRange(true), () => setOutOfRange(false)],
  ['no scale is near, and the search does not end', () => {
    setOutOfRange(true)
    // `endWork` swallows a stop that fails, so the search's time-out still reaches the page.
    failBleCall('stopDiscovery', SYSTEM_ERROR)
  }, () => setOutOfRange(false)],
  ['the link drops', () => runUntil(() => linkTo(MAC)).then(dropNow)],
])('fails when %s, and succeeds once the cause is gone', async (_, cause, mend) => {
  const { session, measure } = await openScaleSession(new OrdinaryScale(MAC))
  await settled(session.disconnectDevice())
  // Disconnecting has dropped the SDK and its hooks, so the cause is in place before a new SDK
  // starts. It is not awaited: the row that drops the link has to wait in the background until
  // `measure` has made one.
  cause()
  session.initBluetoothManager()
  expect(await measure()).toBeUndefined()
  mend?.()
  // A second search gets a fresh SDK, so a start that failed the first time is not reused.
  expect(await measure()).toMatchObject({ mac: MAC })
})

it('closes the link to a scale that does not get ready', async () => {
  const { measure } = await openScaleSession(new OrdinaryScale(MAC))
  failBleCall('getServices', SYSTEM_ERROR)
  await measure()
  // `endSearch` waits for the stop before it tells the failure, so the link is gone by then.
  expect(linkTo(MAC)).toBeUndefined()
})

it('waits for an SDK that starts slowly', async () => {
  // The search waits for the SDK while its 20 s are already running. A delay of 8 s still leaves
  // it 12.
  host.intercept = ({ url }) => url.includes('get_business_models') ? runFor(0).then(() => new Promise(resolve => setTimeout(resolve, 8000))) : undefined
  const { measure } = await openScaleSession(new OrdinaryScale(MAC))
  expect(await measure()).toMatchObject({ mac: MAC })
})

it('keeps a measurement whose scale switches off before the vendor has answered', async () => {
  host.intercept = async (request) => {
    // Holds the result back for 9 s, in which the scale goes. The stage is 'computing' by then,
    // and a lost link counts as a failure only while 'measuring'.
    if (request.url.includes('calc_additional'))
      await new Promise(resolve => setTimeout(resolve, 9000))
    return deliver(request)
  }
  const { measure, types } = await openScaleSession(new OrdinaryScale(MAC))
  await measure()
  expect([types().at(-1), linkTo(MAC)]).toEqual(['getDataSuccess', undefined])
  expect(types()).not.toContain('noData')
})

it('takes nothing more after a result: no second one, no weight, and not the scale\'s switching off', async () => {
  class TalkativeScale extends NormalBleScale {
    async dispatchSteadyData(weight: number, packet: number[]) {
      await super.dispatchSteadyData(weight, packet)
      // Lets the second dispatch through, as the two `calc_additional` requests below confirm.
      // Without it the test could pass with no second result ever made.
      this.hasReceived = false
      this.emitEvent('onGetUnsteadyWeight', { weight })
      await super.dispatchSteadyData(weight, packet)
    }
  }
  const { session, measure, types } = await openScaleSession(new OrdinaryScale(MAC))
  await settled(session.disconnectDevice())
  // `init` does nothing while there is an SDK, hence the disconnection first. For the same reason
  // `initBluetoothManager` then only sets the hooks and keeps this protocol.
  scaleBleCore.init({ protocols: [TalkativeScale] })
  session.initBluetoothManager()
  await measure()
  await runFor(10_000)
  expect(types().slice(types().indexOf('getDataSuccess'))).toEqual(['getDataSuccess'])
  expect(host.requests.filter(({ url }) => url.includes('calc_additional'))).toHaveLength(2)
})

it('hands the fitting value of a result to the next connection, unless that names one', async () => {
  const { measure } = await openScaleSession(new OrdinaryScale(MAC))
  await measure()
  const connected = vi.spyOn(FerloScaleApi.prototype, 'prepareProtocol')
  // The core is called directly because the session always names a value, if only ''. The core
  // falls back with `??`, so {} takes the last result's value while '' counts as named.
  for (const options of [{}, { hmac: '' }]) {
    // While a link is up, `createConnection` never settles, and the test would hang.
    await runUntil(() => !linkTo(MAC))
    await runFor(100)
    await settled(scaleBleCore.createConnection(scaleBleCore.getDeviceList()[0], options))
    dropNow()
  }
  expect(connected.mock.calls.map(([, { hmac }]) => hmac)).toEqual([expect.stringMatching(/^[0-9A-F]+$/), ''])
})

it('takes neither a stored weight nor another device\'s lost link for its outcome', async () => {
  const scale = new OrdinaryScale(MAC)
  scale.stored.push({ time: Date.now(), weight: 60, resistance50: 500, resistance500: 430, heartRate: 70 })
  putInAir(plainDevice(WATCH, 'T1-3B21'))
  const { session, types } = await openScaleSession(scale)
  session.startScanDevice()
  await runUntil(() => types().includes('getUnsteadyWeight'))
  // The session sets no hook for stored records, so this one must leave no trace among the
  // actions.
  scaleBleCore.callReadStoredData(MAC)
  await settled(connect(WATCH, 5000))
  // The core passes over a lost link that carries no `deviceId`, as another device's does.
  await settled(disconnect(WATCH))
  await runUntil(() => types().includes('getDataSuccess'))
  expect(types().filter(type => type !== 'getUnsteadyWeight')).toEqual(['startGetData', 'getDataSuccess'])
})

it('tells of the phone\'s switch, and of no failure while it is off', async () => {
  const { session, types } = await openScaleSession(new OrdinaryScale(MAC))
  session.startScanDevice()
  await runUntil(() => types().includes('getUnsteadyWeight'))
  setBluetooth(false)
  // Longer than the 20 s of the search, so a timer left running would show up as an action between
  // the two switches.
  await runFor(30_000)
  setBluetooth(true)
  await runFor(100)
  expect(types().slice(-2)).toEqual(['closeBluetooth', 'openBluetooth'])
})

it.each([0, 100, 400, 600, 2000, 5500, 9000])('leaves nothing behind when it is left after %i ms', async (ms) => {
  const { session, actions } = await openScaleSession(new OrdinaryScale(MAC))
  session.startScanDevice()
  await runFor(ms)
  await settled(session.disconnectDevice())
  const { length } = actions
  // Outlasts the 20 s search limit, so that a forgotten timer or late answer would lengthen the
  // list of actions.
  await runFor(30_000)
  expect([actions.length, linkTo(MAC), (await getAdapterState()).discovering]).toEqual([length, undefined, false])
})
