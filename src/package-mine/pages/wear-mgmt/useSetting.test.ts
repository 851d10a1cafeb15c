import { beforeEach, expect, it, vi } from 'vitest'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useSetting } from './useSetting'

interface Reminder { isOn: boolean, minutes: number }

const refuse = (isUserNotified = false) => Promise.reject(Object.assign(new Error('设备指令执行超时'), { isUserNotified }))
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

function mountReminder({ leavesAfter }: { leavesAfter?: number } = {}) {
  const read = vi.fn<() => Promise<Reminder | null>>(async () => ({ isOn: false, minutes: 60 }))
  const write = vi.fn<(value: Reminder) => Promise<unknown>>(async () => {})
  const page = mountPage(() => useSetting<Reminder>({ name: '提醒', read, write, objection: ({ minutes }) => minutes < 1 && '时间太短', leavesAfter }))
  return { ...page, ...page.state, read, write }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  host.pages = [{ route: 'list' }, { route: 'page' }]
})

it('writes nothing that was not read, and reads again as soon as the watch is there', async () => {
  const { setting, status, load, save, change, read, write } = mountReminder()
  read.mockImplementationOnce(() => refuse(true)).mockResolvedValueOnce(null)
  await load()
  await pass()
  expect([status.value, toastTexts()]).toEqual(['failed', []])
  await load()
  await pass()
  expect(toastTexts()).toEqual(['获取失败，请检查蓝牙连接'])

  expect([await save(), await change({ isOn: true })]).toEqual([false, false])
  useWatchStatusStore().updateStatus({ connectStatus: WatchConnectState.CONNECTED })
  await pass()
  expect([setting.value, status.value, write.mock.calls]).toEqual([{ isOn: false, minutes: 60 }, 'loaded', []])
})

it('shows a change at once, takes it back when the watch refuses, and makes one at a time', async () => {
  const { setting, isBusy, load, change, write } = mountReminder()
  await load()
  write.mockImplementationOnce(() => refuse())
  const refused = change({ isOn: true })
  expect([setting.value?.isOn, isBusy.value, await change({ minutes: 5 })]).toEqual([true, true, false])
  expect([await refused, setting.value]).toEqual([false, { isOn: false, minutes: 60 }])

  expect(await change({ isOn: true }, '开启成功')).toBe(true)
  expect(write.mock.calls).toEqual([[{ isOn: true, minutes: 60 }], [{ isOn: true, minutes: 60 }]])
  expect([toastTexts(), host.navigations]).toEqual([['设置失败，请检查蓝牙连接', '开启成功'], []])
})

it('keeps what was entered through a failed save, and after a good one goes back once', async () => {
  const { setting, load, save, write } = mountReminder({ leavesAfter: 1500 })
  await load()
  setting.value!.minutes = 0
  await save()
  setting.value!.minutes = 45
  write.mockImplementationOnce(() => refuse())
  const saving = save()
  expect(host.loading).toBe('正在保存')
  await saving
  expect([setting.value?.minutes, host.loading, toastTexts()]).toEqual([45, undefined, ['时间太短', '设置失败，请检查蓝牙连接']])

  expect([await save(), await save()]).toEqual([true, false])
  await pass(1499)
  expect(host.navigations).toEqual([])
  await pass(1)
  expect([host.navigations, write.mock.calls.length]).toEqual([['navigateBack 1'], 2])
})

it('lets the list of settings hear of a change that was written after the user had gone back to it', async () => {
  const { load, change, unload } = mountReminder()
  await load()
  const writing = change({ isOn: true })
  unload()
  await writing
  expect([toastTexts(), host.events]).toMatchObject([['设置成功'], [{ name: 'savedLate' }]])
})
