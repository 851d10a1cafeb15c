/*
 * Checks how a Bluetooth list reads, forgets and writes its states, first with the T1's table and
 * a simulated watch, then with small tables around a mocked `read`. The second group sets the link
 * state directly in the store and mounts after that, because mounting already starts a round of
 * reads. Showing, hiding and unloading the page are driven by hand, as rounds begin and end with
 * them.
 */
import type { BluetoothFeatures, FeatureState } from './useBluetoothFeatures'
import type { RevocableModal } from '@/hooks/useModalPromise'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountComponent } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { connectAndReport, runUntil, startWithWatch } from '~tests/unit/watches'
import { T1DeviceFeatures } from './lists/T1DeviceFeatures'
import { subjects } from './subjects'
import { SYNC, UPGRADE, useBluetoothFeatures } from './useBluetoothFeatures'

const dialog = ref<RevocableModal>({ showModal: async () => true, dismiss() {} })

/**
 * `rows` looks at the computed cards on each call, so a check sees the present state. `tap` hands
 * back what the row's handler returns, which lets a test await it or look in between.
 */
function mountList(features: BluetoothFeatures) {
  const page = mountComponent(() => useBluetoothFeatures(features, dialog))
  const rows = () => page.state.cards.value.flat()
  return { ...page, statuses: () => rows().map(({ status }) => status), tap: (label: string) => rows().find(row => row.label === label)?.tap?.() }
}

// The failures provoked here are expected, so their log output is muted.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

it('fills and empties the T1’s list as the watch comes and goes, and syncs', async () => {
  startWithWatch('T1')
  const { statuses, tap } = mountList(T1DeviceFeatures)
  // '--' marks a row that has a read but no state yet; rows without a read have no status at all.
  expect(statuses()).toEqual([undefined, undefined, undefined, '--', '--', undefined])
  await connectAndReport()
  await runUntil(() => !statuses().includes('--'))

  const { requests } = host
  // Empties the array in place, so that the check below sees just the requests of the sync.
  requests.length = 0
  tap('同步数据')
  await runUntil(() => toastTexts().length)
  expect(toastTexts()).toEqual(['同步成功'])
  expect(requests.some(({ url }) => url.includes('data/upload'))).toBe(true)

  // Reconnecting doesn't count as connected, so the list forgets its states.
  useWatchStatusStore().updateStatus({ connectStatus: WatchConnectState.RE_CONNECT })
  await runUntil(() => statuses().includes('--'))
})

describe('a list', () => {
  const link = (isUp: boolean) => useWatchStatusStore().updateStatus({ connectStatus: isUp ? WatchConnectState.CONNECTED : WatchConnectState.WAITING })
  // Mocked reads settle in promise callbacks, which have run by the time a timer fires.
  const settle = () => new Promise(resolve => setTimeout(resolve))
  const read = vi.fn<() => Promise<FeatureState>>()

  // The list reads only for a signed-in user with a watch and a link that is up. `mockReset` also
  // drops one-time answers that an earlier test left over.
  beforeEach(() => {
    signInAs(FATHER)
    link(true)
    read.mockReset().mockResolvedValue({ isOn: true, query: { data: [1] } })
  })

  it('keeps a state through a failed read, and reads anew on return whatever still runs', async () => {
    const { statuses, show, hide } = mountList({ device: '手表', cards: [[{ ...subjects.alarm, read }]] })
    await settle()
    // Mounting and showing both ask for a round; the second finds one running and returns.
    expect(read).toHaveBeenCalledOnce()
    read.mockRejectedValueOnce(new Error('timeout'))
    show()
    await settle()
    expect(statuses()).toEqual(['已开启'])

    // Holds the first of two reads open, so that it can answer after the second has.
    let answerLate!: (state: FeatureState) => void
    read.mockImplementationOnce(() => new Promise(resolve => answerLate = resolve)).mockResolvedValueOnce({ isOn: false })
    show()
    // Hiding ends the round. Without it the next `show` would find the old one still running and
    // read nothing.
    hide()
    show()
    await settle()
    // Belongs to an ended round, and the row has a state by now, so this answer is dropped.
    answerLate({ isOn: true })
    await settle()
    expect(statuses()).toEqual(['已关闭'])
  })

  it('takes no taps while it reads for the first time, but lets the user go back', async () => {
    const list: BluetoothFeatures = { device: '手表', coversFirstRead: true, cards: [[{ ...subjects.alarm, page: 'T1/smart-alarm-clock', read }]] }
    const { state, show } = mountList(list)
    const shown = () => [host.loading, state.cards.value[0][0].isDisabled]
    expect(shown()).toEqual(['正在加载', true])
    await settle()
    expect(shown()).toEqual([undefined, false])
    // The cover's watcher stopped after the first round, so a later one leaves the rows open to
    // taps.
    show()
    expect(shown()).toEqual([undefined, false])

    // A read that never answers: leaving the page has to take the loading sign away by itself.
    read.mockImplementationOnce(() => new Promise(() => {}))
    const { unload } = mountList(list)
    expect(host.loading).toBe('正在加载')
    unload()
    expect(host.loading).toBeUndefined()
  })

  it('opens a page that needs the watch’s values only with them', async () => {
    // One failure for the list's own read and one for the read that the first tap makes. The
    // second tap's read succeeds.
    read.mockRejectedValueOnce(new Error('timeout')).mockRejectedValueOnce(new Error('timeout'))
    const { tap, show, hide } = mountList({ device: '手表', cards: [[{ ...subjects.medication, page: 'X3/medication-reminder', read, handsOver: true }]] })
    await settle()
    await tap('用药提醒')
    expect([host.navigations, toastTexts()]).toEqual([[], ['获取失败，请检查蓝牙连接']])
    await tap('用药提醒')
    expect(host.navigations).toEqual([`navigateTo /package-mine/pages/wear-mgmt/X3/medication-reminder?data=${encodeURIComponent('[1]')}`])

    // Hiding drops the stored query but keeps the state, so the tap after the return must fetch
    // [2] and can't reuse [1].
    hide()
    read.mockResolvedValue({ isOn: true, query: { data: [2] } })
    show()
    await tap('用药提醒')
    expect(host.navigations[1]).toContain(encodeURIComponent('[2]'))
  })

  it('puts a refused switch back', async () => {
    const write = vi.fn().mockRejectedValueOnce(new Error('timeout')).mockResolvedValue(undefined)
    const { state, tap } = mountList({ device: '戒指', cards: [[{ ...subjects.apnoea, read, write }]] })
    await settle()
    const isOn = () => state.cards.value[0][0].isOn
    // Not awaited, to see the switch already flipped while the write is under way.
    const refused = tap('睡眠呼吸暂停监测')
    expect(isOn()).toBe(false)
    await refused
    expect(isOn()).toBe(true)
    await tap('睡眠呼吸暂停监测')
    // Both writes carry false: the first was refused and put back to on, so the second tap turns
    // it off again.
    expect([isOn(), write.mock.calls, toastTexts()]).toEqual([false, [[false], [false]], ['设置失败，请检查蓝牙连接', '设置成功']])
  })

  it('can follow the link only when the page shows', async () => {
    link(false)
    const { statuses, show } = mountList({ device: '手表', cards: [[{ ...subjects.raiseWrist, read }, SYNC, UPGRADE]], readsOnlyOnShow: true })
    // With `readsOnlyOnShow` nothing watches the link, so its coming up starts no read.
    link(true)
    await settle()
    expect(statuses()[0]).toBe('--')
    show()
    await settle()
    link(false)
    // The link is down again, yet the state stays until the page next shows.
    expect(statuses()[0]).toBe('已开启')
    show()
    // Showing forgets the states before it would read, and without the link no read follows.
    expect(statuses()[0]).toBe('--')
  })
})
