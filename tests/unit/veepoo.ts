// The test bed of `watches.ts`, for the watches that are reached through the vendor's SDK.
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import type { VeepooDeviceCall, VeepooNotification } from '@/platform/veepoo'
import type { Answers, SimulatedVeepoo } from '~demo/devices/veepoo'
import { vi } from 'vitest'
import { watchInvoker } from '@/bluetooth/runtime'
import { deviceOf } from '~demo/devices/watches'
import { startWithWatch } from './watches'

export const invoke = watchInvoker<VeepooWatchManager>()

/** Like `startWithWatch`. Each of `answers` is a spy: it shows what reached the watch, and can be made to answer otherwise. */
export function startWithVeepoo(model = 'X5', personId?: number) {
  const watch = startWithWatch(model, personId)
  const device = deviceOf(watch) as SimulatedVeepoo
  const spies = Object.keys(device.answers).map(call => [call, vi.spyOn(device.answers, call as VeepooDeviceCall)])
  const answers = vi.mocked(Object.fromEntries(spies) as Answers)
  return { watch, answers, recordsOf: (call: VeepooDeviceCall) => answers[call].mock.calls.map(([record]) => record) }
}

export function replyWith(...notifications: VeepooNotification[]): Answers[VeepooDeviceCall] {
  return (_, { notify }) => notifications.forEach(notify)
}
