/*
 * Plays the provisioning page against a simulated device and radio on a fake clock. `openPage`
 * puts a device in the air, waits until the search lists it and fills in the form; the tests then
 * confirm, hide, unload or disturb the radio and read the outcome from the page's state, the
 * host's toasts and the device itself. The last test repeats this with seeded random faults and
 * checks rules that must hold however a run ends.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { bytesToHex } from '@/bluetooth/hex'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { onValueChange } from '#phone/ble'
import { simulateCareDevice } from '~demo/devices/careDevice'
import { linkTo, putInAir } from '~demo/devices/central'
import { plainDevice } from '~demo/devices/plainDevice'
import { dropNow, seedRadio, setBluetooth, setOutOfRange, setSilent } from '~demo/devices/switches'
import { failBleCall } from '~demo/phone/ble'
import { randomFor } from '~demo/server/data/random'
import { host, toastTexts } from '~tests/unit/host'
import { closePages, mountPage } from '~tests/unit/page'
import { connectAndReport, runFor, runUntil, START, startWithWatch } from '~tests/unit/watches'
import { credentialPackets } from './protocol'
import { useWifiProvisioning } from './useWifiProvisioning'
import { WifiProvisioningBle } from './WifiProvisioningBle'

const SENT = '开始进行WIFI配置'
const JOINED = 'WIFI配网连接成功'
const FAILED = 'WIFI配网连接失败'
const HOME = { name: '陈家的网络|5G', password: 'kestova-wifi' }

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The found devices sit on the shared `WifiProvisioningBle`, so without this one test's finds
  // would carry over into the next.
  WifiProvisioningBle.devices = []
})
afterEach(closePages)

async function openPage(fields = HOME) {
  const device = putInAir(simulateCareDevice())
  const page = mountPage(useWifiProvisioning)
  const { state } = page
  const { deviceId } = await runUntil(() => state.devices.value.find(({ name }) => name === device.advertisement.name))
  // Handed out as well, because a run that ends with an answer from the device clears the form and
  // closes it.
  function fillIn() {
    state.openForm(deviceId)
    Object.assign(state.form, fields)
  }
  fillIn()
  return { ...page, device, fillIn }
}

// Each packet has 18 bytes of payload behind a two-byte head. 9 + 1 + 8 bytes fill exactly one,
// and a tenth letter needs a second. Four Chinese characters take 12 bytes in UTF-8, so 21 in all
// also need two. 261 + 9 = 270 bytes fill 15 packets, F1 to FF: the first hex digit is the total,
// the second the number.
it.each([
  ['123456789', ['11']],
  ['1234567890', ['21', '22']],
  ['网络名称', ['21', '22']],
  ['n'.repeat(261), [...'123456789ABCDEF'].map(number => `F${number}`)],
])('cuts the bytes of name and password into numbered packets (%#)', (name, numbers) => {
  const packets = credentialPackets(name, 'password')
  expect(packets.map(packet => bytesToHex(packet.slice(0, 2)))).toEqual(numbers.map(number => `A7 ${number}`))
  // The array starts out as zeros, so this also expects the last packet to be padded with zeros to
  // its full length.
  const payload = new Uint8Array(18 * numbers.length)
  payload.set(new TextEncoder().encode(`${name}|password`))
  expect(packets.flatMap(packet => [...packet.slice(2)])).toEqual([...payload])
})

it.each([
  ['kestova-wifi', JOINED, 'success', HOME.name],
  ['not-the-one', FAILED, 'error', undefined],
  ['short', 'WIFI 名或密码 格式错误', 'error', undefined],
])('shows what the device makes of the password %s, and closes link and form', async (password, title, icon, network) => {
  const { state, device } = await openPage({ ...HOME, password })
  // Not awaited: the promise settles only when the run has closed, and for that the fake clock has
  // to move on first.
  void state.confirm()
  await runUntil(() => state.isJoining.value)
  await runUntil(() => !state.isRunning.value)
  expect(host.toasts).toMatchObject([{ title: SENT }, { title, icon }])
  expect([device.joined.network, linkTo(device.mac), state.isJoining.value, state.isFormOpen.value, state.form]).toEqual([network, undefined, false, false, { name: '', password: '' }])
})

// The last case is one byte too long: 87 × 3 + 1 + 9 = 271, where 15 packets hold 270.
it.each([
  ['', '', '请填写WIFI名称'],
  ['home', '', '请填写WIFI密码'],
  ['网'.repeat(87), '123456789', 'WIFI名称和密码过长，请检查后重试'],
])('refuses bad input and keeps it (%#)', async (name, password, message) => {
  const { state } = await openPage({ name, password })
  await state.confirm()
  expect([toastTexts(), state.form, state.isFormOpen.value]).toEqual([[message], { name, password }, true])
})

it('lists each such device once, searches again after it was hidden, and keeps what was typed', async () => {
  putInAir(plainDevice('AA:00:00:00:00:01', 'my ED713 radar'))
  putInAir(plainDevice('AA:00:00:00:00:02', ''))
  const { state, hide, show } = await openPage()
  const names = () => state.devices.value.map(({ name }) => name)
  void state.confirm()
  await runUntil(() => state.isJoining.value)
  hide()
  // Hiding breaks the run off, which counts as a failure but not as the device's answer, so the
  // form keeps its text while the list is emptied.
  expect([names(), toastTexts(), state.form]).toEqual([[], [SENT, FAILED], HOME])
  show()
  await runFor(2000)
  // A name counts wherever it contains the model, while the device with an empty name is left out.
  expect(names()).toEqual(['my ED713 radar', 'ED713-3A02'])
})

it('goes back after a dialog when Bluetooth is off, but only waits when it goes off later', async () => {
  const { state, unload } = await openPage()
  setBluetooth(false)
  await runUntil(() => state.isBluetoothOff.value)
  // This one appears while Bluetooth is off, so finding it proves that the search started again by
  // itself.
  putInAir(simulateCareDevice('AA:00:00:00:00:03'))
  setBluetooth(true)
  await runUntil(() => state.devices.value.length === 2)
  expect([host.modals, state.form]).toEqual([[], HOME])

  unload()
  setBluetooth(false)
  // With two pages on the stack there is one to go back to.
  host.pages = [{ route: 'first' }, { route: 'second' }]
  mountPage(useWifiProvisioning)
  await runFor(2000)
  expect([host.modals, host.navigations]).toMatchObject([[{ title: '提示', content: '请先将蓝牙设备打开', showCancel: false }], ['navigateBack 1']])
})

it('lets the watch go, and asks for it again when it closes', async () => {
  const watch = startWithWatch('T1')
  await connectAndReport()
  const { unload } = await openPage()
  // Long enough to show that the watch isn't connected again behind the open page's back.
  await runFor(30_000)
  expect([linkTo(watch.mac), useWatchStatusStore().isConnected]).toEqual([undefined, false])
  unload()
  await runUntil(() => linkTo(watch.mac) && useWatchStatusStore().isConnected)
})

it('leaves the link alone over which a watch gets its new firmware', async () => {
  const { mac } = startWithWatch('T1')
  await connectAndReport()
  // With this flag set, neither opening nor closing the page may touch the link.
  useWatchStatusStore().isupgrade = true
  const link = linkTo(mac)
  const { unload } = await openPage()
  unload()
  await runFor(1000)
  // A lost one would be made anew.
  expect([!!link, linkTo(mac) === link]).toEqual([true, true])
})

it('keeps its promises through 400 runs with seeded faults', async () => {
  // Both the choices and the radio are seeded, so a failing run comes back the same way the next
  // time.
  const { between, pick, chance } = randomFor('provisioning', 1)
  seedRadio(1)
  const fields = { ...HOME, name: '很长的网络名称'.repeat(3) }
  const packets = credentialPackets(fields.name, fields.password).map(bytesToHex)
  const { state, device, fillIn, hide, show } = await openPage(fields)
  const CALLS = ['connect', 'getServices', 'getCharacteristics', 'setNotify', 'write'] as const
  const { onWrite } = device
  let written: string[] = []
  let statuses: number[] = []
  let afterWrite: { count: number, act: () => void } | undefined

  onValueChange(({ value }) => statuses.push(new Uint8Array(value)[0]))
  // Wraps the device's own handler. The write to F402 is noted only as 'key', the others as hex to
  // compare with `packets`. A planned fault strikes after the device has handled the write.
  device.onWrite = (id, bytes, link) => {
    written.push(id === 'F402' ? 'key' : bytesToHex(bytes))
    onWrite!(id, bytes, link)
    if (written.length === afterWrite?.count)
      afterWrite.act()
  }
  // Failing calls, lost links, silence, stray status values, another tap on confirm, and a page
  // that is hidden and shown again at once.
  const faults = [
    () => failBleCall(pick(CALLS), pick([10008, 'no answer'] as const)),
    () => failBleCall('write', 10008),
    dropNow,
    () => setSilent(true),
    () => setOutOfRange(true),
    () => linkTo(device.mac)?.notify('F301', [pick([0, 1, 2, 3, 4, 5, 255])]),
    () => linkTo(device.mac)?.notify('F301', [pick([0, 3, 4])]),
    () => state.isRunning.value && void state.confirm(),
    () => [hide(), show()],
  ]

  const endings = new Set<string>()
  for (let run = 0; run < 400; run++) {
    written = []
    statuses = []
    host.toasts = []
    // The name has 63 bytes, so with separator and password 76 bytes go into 5 packets. Together
    // with the key that makes 6 writes after which a fault can strike.
    afterWrite = chance(0.5) ? { count: between(1, packets.length + 1), act: pick(faults) } : undefined
    fillIn()
    // Confirmed twice on purpose: the second tap must not start a run of its own, which would show
    // up in the writes or toasts.
    void state.confirm()
    void state.confirm()
    for (let left = between(0, 2); left > 0; left--) {
      await runFor(between(0, pick([100, 200, 3000])))
      pick(faults)()
    }
    // Gives the run time to end by itself, whatever happened; the link has to be closed
    // afterwards.
    await runFor(65_000)

    const finals = host.toasts.filter(({ title }) => title !== SENT)
    const story = `run ${run}: statuses ${statuses}, toasts ${toastTexts()}`
    // A broken run may stop early, but what was written is a beginning of the full sequence, with
    // nothing skipped, repeated or out of order.
    expect(written, story).toEqual(['key', ...packets].slice(0, written.length))
    // Exactly one final toast, and no other after it.
    expect(finals, story).toEqual([host.toasts.at(-1)])
    expect([linkTo(device.mac), state.isRunning.value, state.isJoining.value], story).toEqual([undefined, false, false])
    const [{ title, icon }] = finals
    expect(icon, story).toBe(title === JOINED ? 'success' : 'error')
    if (title === JOINED)
      expect(statuses.find(status => status !== 4), story).toBe(3)
    // Also true when no status came at all. Without a verdict from the device the run counts as
    // failed and the input stays for another try.
    if (statuses.every(status => status === 4))
      expect([title, state.form, state.isFormOpen.value], story).toEqual([FAILED, fields, true])
    endings.add(title)

    // A fault that was set up but never met must not leak into the next run.
    CALLS.forEach(call => failBleCall(call, 10008, 0))
    setSilent(false)
    setOutOfRange(false)
  }
  // Shows that the faults reached each kind of ending. The empty title belongs to outcomes that
  // have no text of their own.
  expect(endings).toEqual(new Set([JOINED, FAILED, 'WIFI 名或密码 格式错误', '']))
  // Neither the password nor the packets that carry it may end up in the log.
  expect(JSON.stringify(vi.mocked(console.error).mock.calls)).not.toMatch(/kestova-wifi|A7 /)
})
