import { beforeEach, expect, it, vi } from 'vitest'
import { setNextScan } from '~demo/phone/scanner'
import { FATHER, SERIAL_NUMBERS } from '~demo/server/data/cast'
import { currentBindings } from '~demo/server/devices/meters'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSnBinding } from './useSnBinding'

beforeEach(() => void signInAs(FATHER))

const open = (snCode: string) => mountPage(useSnBinding, { snCode }).state

it.each([['free', undefined], ['butlers', 'butler'], ['fathers', 'self'], ['strangers', 'other']] as const)('finds the %s meter held by %s', async (meter, holder) => {
  const { lookUp, found, isAsking } = open(SERIAL_NUMBERS[meter])
  await lookUp()
  expect([isAsking.value, found.value?.holder]).toEqual([true, holder])
})

it('refuses an empty or unknown number, and takes only a known code into the field', async () => {
  const { sn, lookUp, scan, isAsking } = open('')
  await lookUp()
  sn.value = 'X1'
  await lookUp()
  setNextScan('X2')
  await scan()
  expect([sn.value, toastTexts()]).toEqual(['X1', ['请输入SN号', 'SN号不存在', '该码无效，请重新扫描']])
  setNextScan(SERIAL_NUMBERS.free)
  await scan()
  expect([sn.value, isAsking.value]).toEqual([SERIAL_NUMBERS.free, false])
})

it('takes over the meter that the dialog was about, after a failed try', async () => {
  host.pages = [{ route: 'plan' }, { route: 'binding' }]
  const { sn, lookUp, bind } = open(SERIAL_NUMBERS.strangers)
  await lookUp()
  host.intercept = () => envelope({ code: 1, msg: '忙' })
  await bind()
  expect(host.events).toEqual([])
  host.intercept = undefined
  await lookUp()
  sn.value = SERIAL_NUMBERS.free
  await bind()
  expect(currentBindings().find(({ sn }) => sn === SERIAL_NUMBERS.strangers)?.personId).toBe(FATHER)
  expect(host.events.map(({ name }) => name)).toEqual(['bindBloodMonitor-device', 'bindBloodMonitor-home', 'bindBloodMonitor-list'])
  await vi.waitFor(() => expect([host.navigations, toastTexts()]).toEqual([['navigateBack 1'], ['忙', '绑定成功']]), 3000)
})
