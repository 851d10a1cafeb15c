import type { DeviceFact, WatchDeviceEntry } from './deviceList'
import { WATCH_TYPE } from '@/domain/account/user'
import { isBound } from './deviceList'

type Watch = Partial<WatchDeviceEntry>

export const isFourG = ({ watchType }: Watch) => Number(watchType) === WATCH_TYPE.FOUR_G

/** Of the two kinds of Bluetooth watch, only this one can be reset when it is unbound. */
export const canBeReset = ({ watchType }: Watch) => String(watchType) === '0'

export const watchNameOf = (watch: Watch) => watch.deviceName || watch.watchName || ''

/** The Huawei model that any of these names and model codes speaks of; empty for another maker's watch. */
export function huaweiModelIn(...texts: (string | null | undefined)[]) {
  const all = texts.join(' ').toUpperCase()
  if (all.includes('H9D20'))
    return 'HUAWEI-H9D20'
  return all.includes('HUAWEI') ? 'HUAWEI_10' : ''
}

/** What a watch's card says of its link, given the phone's own. Nothing for an unknown kind of watch. */
export function linkOf(watch: Watch, curMacId: string, connectStatusDesc: string) {
  if (isFourG(watch))
    return watch.power ? { isLinked: true, text: '已连接' } : { isLinked: false, text: '网络已断开' }
  if (!['0', '2'].includes(String(watch.watchType)))
    return undefined
  const isLinked = isBound(watch) && !!curMacId && watch.mac === curMacId
  return { isLinked, text: isLinked ? connectStatusDesc : '蓝牙已断开' }
}

export function watchFacts(watch: Watch): DeviceFact[] {
  const identity = [{ label: '设备名称', value: watchNameOf(watch) }, { label: '设备编号', value: watch.deviceCode }]
  if (!isBound(watch))
    return [...identity, { label: '解绑时间', value: watch.untieDate }]
  const location = isFourG(watch) ? [{ label: '手表位置', value: '查看手表位置', isLocation: true }] : []
  return [...identity, ...location, { label: '绑定时间', value: watch.bindTime }]
}
