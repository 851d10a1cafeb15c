import { expect, it, vi } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { toastTexts } from '~tests/unit/host'
import { buildUrl, openPage, readJsonQuery, readQuery } from './route'

const awkward = '血氧 98% a&b=c+d %41'

it('encodes every value, sends records as JSON and leaves out what is missing', () => {
  expect(buildUrl('/a', { text: 'x&y=%', zero: 0, empty: '', list: [1], gone: undefined, none: null })).toBe('/a?text=x%26y%3D%25&zero=0&empty=&list=%5B1%5D')
  expect(buildUrl('/a?b=1', { c: 2 })).toBe('/a?b=1&c=2')
  expect(buildUrl('/a')).toBe('/a')
})

it('does not decode again what the web build has decoded', () => {
  expect(readQuery({ text: awkward })).toEqual({ text: awkward })
})

it.each(['app', 'mp-weixin'])('decodes once in %s, and keeps a text that was never encoded', (uniPlatform) => {
  setSystem('android', { uniPlatform, isWebBuild: false })
  expect(readQuery({ text: encodeURIComponent(awkward), raw: '98%' })).toEqual({ text: awkward, raw: '98%' })
})

it('reads a record as it is, or encoded once or twice', () => {
  const json = JSON.stringify({ awkward })
  for (const text of [json, encodeURIComponent(json), encodeURIComponent(encodeURIComponent(json))])
    expect(readJsonQuery(text)).toEqual({ awkward })
})

it.each([undefined, '', 'null', 'undefined', '{broken', '%E4%'])('reads no record from %j', (text) => {
  expect(readJsonQuery(text)).toBeUndefined()
})

it.each([
  ['page `/a` is not found', ['跳转失败，请稍后重试']],
  ['/a locked', []],
])('tells the user of a page that does not open, but not of a double tap: %s', (reason, toasts) => {
  vi.spyOn(uni, 'navigateTo').mockImplementation((({ fail }: UniApp.NavigateToOptions) => fail!({ errMsg: `navigateTo:fail ${reason}` })) as never)
  openPage('/a')
  expect(toastTexts()).toEqual(toasts)
})
