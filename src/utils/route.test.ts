/*
 * Follows a query from the opener to the opened page and into the failure messages. The first
 * tests pair the encoding with its decoding on each platform; the later ones make navigation fail
 * and look at what is logged, shown or rejected, since a query can hold personal data.
 */
import { expect, it, vi } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { host, toastTexts } from '~tests/unit/host'
import { buildUrl, keepQueriesOutOfFailures, openPage, readJsonQuery, readQuery } from './route'

/**
 * Holds characters that would split a query, a percent sign that starts no escape, and "%41",
 * which looks like one.
 */
const awkward = '血氧 98% a&b=c+d %41'

it('encodes every value, sends records as JSON and leaves out what is missing', () => {
  // Only null and undefined drop out; 0 and the empty text stay. The list becomes "[1]" before it
  // is encoded.
  expect(buildUrl('/a', { text: 'x&y=%', zero: 0, empty: '', list: [1], gone: undefined, none: null })).toBe('/a?text=x%26y%3D%25&zero=0&empty=&list=%5B1%5D')
  expect(buildUrl('/a?b=1', { c: 2 })).toBe('/a?b=1&c=2')
  expect(buildUrl('/a')).toBe('/a')
})

it('does not decode again what the web build has decoded', () => {
  expect(readQuery({ text: awkward })).toEqual({ text: awkward })
})

// "98%" is no valid encoding, so decoding throws and the text is kept as it came.
it.each(['app', 'mp-weixin'])('decodes once in %s, and keeps a text that was never encoded', (uniPlatform) => {
  setSystem('android', { uniPlatform, isWebBuild: false })
  expect(readQuery({ text: encodeURIComponent(awkward), raw: '98%' })).toEqual({ text: awkward, raw: '98%' })
})

// `readJsonQuery` parses up to three times, with a decoding after each failed attempt, which
// covers all three forms.
it('reads a record as it is, or encoded once or twice', () => {
  const json = JSON.stringify({ awkward })
  for (const text of [json, encodeURIComponent(json), encodeURIComponent(encodeURIComponent(json))])
    expect(readJsonQuery(text)).toEqual({ awkward })
})

// "null" does parse, but its null is turned into undefined; the others fail at every attempt.
it.each([undefined, '', 'null', 'undefined', '{broken', '%E4%'])('reads no record from %j', (text) => {
  expect(readJsonQuery(text)).toBeUndefined()
})

// In the first row "locked" belongs to the query and goes with it, so the toast appears. In the
// last it is the platform's own word and survives the cut. Unknown words after an address are cut
// too, as in the third.
it.each([
  ['page `/a?idCard=1101&name=is locked` is not found', 'page `/a` is not found', ['跳转失败，请稍后重试']],
  ['page "a?idCard=1101" is not found', 'page "a" is not found', ['跳转失败，请稍后重试']],
  ['no way to /a?b="\n&idCard=1101 today', 'no way to /a', ['跳转失败，请稍后重试']],
  ['/a?idCard=1101 locked', '/a locked', []],
])('logs only the route of a page that does not open, and tells the user unless it was a double tap: %j', async (reason, logged, toasts) => {
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {})
  keepQueriesOutOfFailures()
  host.navigationFailure = reason
  openPage('/a?idCard=1101')
  await vi.waitFor(() => expect(log).toHaveBeenLastCalledWith('页面打开失败', '/a', `navigateTo:fail ${logged}`))
  expect(toastTexts()).toEqual(toasts)
})

it('puts a page in the place of its opener when WeChat has too many open, unless the opener waits for an answer', () => {
  vi.spyOn(uni, 'navigateTo').mockImplementation(options => options.fail?.({ errMsg: 'navigateTo:fail webview count limit exceed' }))
  openPage('/a', { id: 1 })
  // A redirect would close the opener, and `done` could no longer be heard there, so this call
  // reports the failure.
  openPage('/b', {}, { done: () => {} })
  expect([host.navigations, toastTexts()]).toEqual([['redirectTo /a?id=1'], ['跳转失败，请稍后重试']])
})

// Without callbacks the call returns a promise; the interceptor changes the failure before that
// rejects.
it.each(['navigateTo', 'redirectTo', 'reLaunch', 'switchTab'] as const)('keeps the query out of what a bare %s rejects with', async (call) => {
  keepQueriesOutOfFailures()
  host.navigationFailure = 'page `/a?token=secret` is not found'
  const open: (page: { url: string }) => unknown = uni[call]
  await expect(open({ url: '/a?token=secret' })).rejects.toEqual({ errMsg: `${call}:fail page \`/a\` is not found` })
})
