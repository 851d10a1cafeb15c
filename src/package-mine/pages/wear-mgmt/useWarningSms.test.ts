import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { FATHER, fourGBindingOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWarningSms } from './useWarningSms'

const confirms = vi.fn(async () => true)
const show = vi.fn()

async function open() {
  const { row, switchOff } = mountPage(() => useWarningSms(ref({ showModal: confirms }), ref({ show }))).state
  await vi.waitFor(() => expect(row.value.isOn).toBeDefined())
  return { row, switchOff }
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  show.mockClear()
  Object.assign(personById(FATHER), fourGBindingOf('X2', FATHER))
  signInAs(FATHER)
})

it('stops the messages only when the wearer has been asked and has signed', async () => {
  const { row, switchOff } = await open()
  confirms.mockResolvedValueOnce(false)
  await row.value.tap!()
  expect(show).not.toHaveBeenCalled()
  await row.value.tap!()
  expect([show.mock.calls.length, row.value.isOn]).toEqual([1, true])

  await switchOff('/tmp/signature.png')
  expect((await open()).row.value.isOn).toBe(false)
  expect(host.requests.find(({ name }) => name === 'file')?.data).toEqual({ type: 1, state: 0 })

  await row.value.tap!()
  expect([(await open()).row.value.isOn, toastTexts()]).toEqual([true, ['设置成功', '设置成功']])
})

it('stays on when the back end refuses', async () => {
  const { row, switchOff } = await open()
  host.intercept = () => envelope({ code: 500, msg: '服务器繁忙' })
  await switchOff('/tmp/signature.png')
  expect([row.value.isOn, toastTexts().at(-1)]).toEqual([true, '服务器繁忙'])
})
