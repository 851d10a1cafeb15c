import type { MattressPayload } from '@/domain/devices/mattress'
import { beforeEach, expect, it, vi } from 'vitest'
import { actualTemperatureText, MattressMode } from '@/domain/devices/mattress'
import { FATHER } from '~demo/server/data/cast'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMattressPage } from './useMattressPage'

const sn = 'M2602020581'
const runFor = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const sent = () => host.requests.filter(({ url }) => url.endsWith('/setting')).map(({ data: { sn: _, ...setting } }) => setting)
const readings = () => host.requests.filter(({ url }) => url.includes('getDeviceInfoPayLoad')).length

function report(data: MattressPayload) {
  host.intercept = ({ method }) => method === 'GET' ? envelope({ data }) : undefined
}

function mount() {
  return mountPage(() => {
    const page = useMattressPage()
    return { ...page, tap: attachDialog(page.dialog).tap }
  }, { sn, modelType: 'SmartMattressDouble' })
}

async function open() {
  const page = mount()
  await runFor(50)
  return page
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 4, 12, 22, 30) })
  signInAs(FATHER)
})

it('changes a temperature once a second, within its limits, and not before its value has come', async () => {
  report({ realValue: { lct: 10, rct: 54, lrt: 255, rrt: 28, mode: 2 } })
  const { state } = mount()
  state.adjust('lct', 1)
  await runFor(50)
  expect(state.zones.value.map(({ degrees, actual }) => [degrees, actualTemperatureText(actual)])).toEqual([[10, '错误'], [54, '28°C']])
  state.adjust('lct', -1)
  state.adjust('rct', 1)
  state.adjust('lct', 1)
  await runFor(1000)
  state.adjust('rct', 1)
  state.adjust('lct', 1)
  await runFor(50)
  expect(sent()).toEqual([{ rct: 55 }, { lct: 11 }])
})

it('reopens a level on the row that it will send, and the timer on one hour; both are there on return', async () => {
  const { state, unload } = await open()
  state.openSheet('gz')
  state.turnSheet(3)
  state.openSheet('reTime')
  state.turnSheet(4)
  expect(state.closeTimePreview.value).toBe('03:30')
  state.openSheet('reTime')
  void state.confirmSheet()
  state.openSheet('gz')
  expect(state.sheet.rows.gz).toBe(3)
  void state.confirmSheet()
  await runFor(50)
  expect([sent(), state.values.value.gz]).toEqual([[{ reTime: 1 }, { gz: 3 }], 3])

  unload()
  const again = (await open()).state
  expect([again.values.value.gz, again.timerText.value]).toEqual([3, '床垫将于23:30关闭'])
})

it('keeps the timer text for hours that no timer can have, and takes the rest of that reading', async () => {
  report({ realValue: { lct: 30, mode: 2, re_time: 2 }, setValue: { re_time_start: true } })
  const { state } = await open()
  report({ realValue: { lct: 31, mode: 2, re_time: 13 }, setValue: { re_time_start: true } })
  await runFor(30_000)
  expect([state.values.value.lct, state.timerText.value, state.hasFailed.value]).toEqual([31, '床垫将于00:30关闭', false])
})

it('stays off, whatever is reported, until the power button is tapped; then it waits and reads', async () => {
  const { state, unload } = await open()
  void state.tapPower()
  await state.tap('确定')
  await runFor(50)
  unload()
  const again = (await open()).state
  report({ realValue: { lct: 30, mode: 2 } })
  await runFor(30_000)
  void again.chooseMode(MattressMode.Therapy)
  again.openSheet('np')
  expect([again.isOff.value, again.sheet.isOpen]).toEqual([true, false])

  host.intercept = undefined
  void again.tapPower()
  await runFor(50)
  const before = readings()
  expect([sent(), host.loading]).toEqual([[{ close: 1 }, { mode: 0 }], '数据加载中...'])
  await runFor(3100)
  expect([readings() - before, host.loading, again.isOff.value, again.modeName.value, again.isTunable.value]).toEqual([1, undefined, false, '智能模式', false])
})

it('takes no failure for a result, and polls on until it is closed', async () => {
  const fail = () => envelope({ code: 500, msg: '系统繁忙' })
  host.intercept = fail
  const { state, hide, unload } = await open()
  expect([state.hasFailed.value, state.isOff.value]).toEqual([true, false])
  host.intercept = undefined
  hide()
  await runFor(30_000)
  const { np } = state.values.value

  host.intercept = fail
  void state.setLevel('np', 2)
  void state.chooseMode(MattressMode.Therapy)
  await runFor(50)
  expect([state.values.value.np, host.loading]).toEqual([np, undefined])
  await runFor(30_000)
  unload()
  await runFor(60_000)
  expect([state.hasFailed.value, readings()]).toEqual([false, 3])
})

it('unbinds after the question, and goes back', async () => {
  host.pages = [{ route: 'list' }, { route: 'mattress' }]
  const { state } = await open()
  void state.unbind()
  await state.tap('确定')
  await runFor(1700)
  expect([host.requests.at(-1)?.data, host.toasts, host.navigations]).toMatchObject([{ sn }, [{ title: '解绑成功' }], ['navigateBack 1']])
})
