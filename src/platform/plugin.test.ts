/*
 * Checks that `findPlugin` reaches native modules only where `plus` exists, and that the README
 * names the calls declared in the plug-in wrappers. The second check reads those sources as raw
 * text, so it depends on how they are spelled and indented.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { findPlugin } from './plugin'

afterEach(() => void vi.unstubAllGlobals())

it('finds the native modules of an app, and nothing elsewhere', () => {
  const push = {}
  vi.stubGlobal('uni', { requireNativePlugin: (name: string) => name === 'JPush' ? push : null })
  expect(findPlugin('JPush')).toBeUndefined()
  vi.stubGlobal('plus', {})
  expect([findPlugin('JPush'), findPlugin('yh-ota')]).toEqual([push, undefined])
})

/** The names of the calls, from the types of the modules that make them. */
function callsIn(source: string) {
  // Exactly two spaces of indent: a member nested deeper is not collected.
  const own = [...source.matchAll(/^ {2}(\w+): (?:\(|OfWatch|Span|Switch|Toggle|object|\{)/gm)]
  return [...own, ...source.matchAll(/'(veepoo\w+)'/g)].map(([, name]) => name)
}

it('has every call to a plug-in in the README', () => {
  const read = (files: Record<string, string>) => Object.values(files)
  const [readme] = read(import.meta.glob('./README.md', { query: '?raw', eager: true, import: 'default' }))
  const calls = read(import.meta.glob('./{push,oneTapLogin,nativeOta,huaweiWear,veepoo}.ts', { query: '?raw', eager: true, import: 'default' })).flatMap(callsIn)
  // Without this, patterns that match nothing would let the next check pass on an empty list.
  expect(calls.length).toBeGreaterThan(80)
  expect(calls.filter(name => !readme.includes(name))).toEqual([])
})
