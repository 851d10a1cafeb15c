/*
 * Checks what behindBridge lets through to a plug-in and what it refuses with a TypeError, for
 * both kinds of bridge. Both tests share the mock hear, and the first one reads its first recorded
 * call, so it must run before anything else calls the plug-in.
 */
import { expect, it, vi } from 'vitest'
import { behindBridge } from './plugin'

const hear = vi.fn()
const plugin = (bridge: 'native' | 'imported') => behindBridge('test', { call: (...values: unknown[]) => void hear(...values) }, bridge)

it('takes plain values, and functions as arguments', () => {
  const onEvent = vi.fn()
  const record = { list: [1, 'a', null, true] }
  plugin('native').call(record, onEvent)
  // tell is the wrapper that the bridge made around onEvent, not onEvent itself.
  const [given, tell] = hear.mock.calls[0]
  tell({ progress: 1 })
  expect([given, given === record, onEvent.mock.calls]).toEqual([record, false, [[{ progress: 1 }]]])
})

it('refuses what a phone would lose', () => {
  for (const value of [{ onEvent() {} }, [() => {}], new Map(), new Uint8Array(1), Number.NaN])
    expect(() => plugin('native').call(value)).toThrow(TypeError)
  // A function directly inside a record still crosses an imported bridge, but one record deeper it
  // doesn't. The error names the path to it.
  plugin('imported').call({ success() {} })
  expect(() => plugin('imported').call({ callbacks: { success() {} } })).toThrow('test.call.callbacks.success')
})
