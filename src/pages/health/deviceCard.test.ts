import { createPinia } from 'pinia'
import { expect, it } from 'vitest'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { watchLinkOf } from './deviceCard'

const { CONNECTED, RE_CONNECT, WAITING } = WatchConnectState

it.each([
  [0, CONNECTED, 60, { text: '已连接', canReconnect: true, isDown: false, battery: 60 }],
  // The battery of a link that is gone is stale.
  [0, RE_CONNECT, 60, { text: '重连中', canReconnect: true, isDown: false, battery: 0 }],
  [0, WAITING, 60, { text: '未连接', canReconnect: true, isDown: true, battery: 0 }],
  [1, WAITING, 80, { text: '已连接', battery: 80 }],
  [1, CONNECTED, 0, { text: '网络已断开', isDown: true }],
  [2, CONNECTED, 60, undefined],
])('tells of the own watch of type %i in state %i with battery %i', (watchType, connectStatus, powerLevel, link) => {
  const live = useWatchStatusStore(createPinia())
  live.updateStatus({ connectStatus, powerLevel })
  expect(watchLinkOf(watchType, live)).toEqual(link)
})

it('tells only the kind of a member\'s watch', () => {
  expect([0, 1].map(type => watchLinkOf(type))).toEqual([{ text: '蓝牙' }, { text: '4G' }])
})
