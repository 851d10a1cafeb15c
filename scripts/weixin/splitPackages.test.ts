/*
 * Splits a small in-memory build once and checks the resulting map of paths and texts. The cases
 * that read `split` share that result and leave it unchanged; the sharing case also runs the
 * generated scripts, and the last one makes a split of its own that must fail.
 */
import { describe, expect, it } from 'vitest'
import { targetOf } from './links'
import { splitPackages } from './splitPackages'

/**
 * `kit/drawing` must be listed itself: links to late units aren't followed, so `kit/Canvas`
 * requiring it wouldn't bring it along.
 */
const late = { chart: ['kit/Canvas', 'kit/drawing'] }
/**
 * The order of entries counts, since the split keeps it and the lists below are compared in order.
 */
const build = new Map(Object.entries({
  'app.json': JSON.stringify({ pages: ['pages/home'], subPackages: [{ root: 'shop', pages: ['cart'] }, { root: 'info', pages: ['news'] }] }),
  'pages/home.js': 'require("../utils/session.js")',
  'pages/home.json': '{"usingComponents":{"late-canvas":"../kit/Canvas"}}',
  'shop/cart.js': 'exports.counter=require("../utils/counter.js");exports.draw=()=>require.async("../kit/drawing.js")',
  'shop/cart.json': '{"usingComponents":{"price":"../kit/Price"}}',
  'info/news.js': 'exports.counter=require("../utils/counter.js")',
  'utils/session.js': '',
  'utils/counter.js': 'require("./session.js");exports.count=0',
  'kit/Price.js': '',
  'kit/Price.wxml': '<view/>',
  'kit/Canvas.js': 'require("./drawing.js")',
  'kit/Canvas.wxml': '<canvas/>',
  'kit/drawing.js': 'require("../common/library.js")',
  'common/library.js': '',
}))
const split = splitPackages(build, late)

describe('the split into WeChat\'s packages', () => {
  it('keeps in the main package only what its pages reach, and gives each other package what it uses', () => {
    const folderOf = (root: string) => [...split.keys()].filter(file => file.startsWith(`${root}/`))
    expect(folderOf('utils')).toEqual(['utils/session.js'])
    // A file that no package uses would stay in its folder, so empty folders also show that each
    // file found a user.
    expect([...folderOf('kit'), ...folderOf('common')]).toEqual([])
    expect(folderOf('shop/_')).toEqual(['shop/_/utils/counter.js', 'shop/_/kit/Price.js', 'shop/_/kit/Price.wxml'])
    expect(folderOf('info/_')).toEqual(['info/_/utils/counter.js'])
    expect(folderOf('chart')).toEqual(['chart/_/kit/Canvas.js', 'chart/_/kit/Canvas.wxml', 'chart/_/kit/drawing.js', 'chart/_/common/library.js'])
  })

  it('reaches a late package through a placeholder or `require.async`', () => {
    expect(JSON.parse(split.get('app.json')!).subPackages).toContainEqual({ root: 'chart', pages: [] })
    expect(JSON.parse(split.get('pages/home.json')!)).toEqual({ usingComponents: { 'late-canvas': '../chart/_/kit/Canvas' }, componentPlaceholder: { 'late-canvas': 'view' } })
    expect(split.get('shop/cart.js')).toContain('require.async("../chart/_/kit/drawing.js")')
  })

  it('lets two packages share the state of a module that each has a copy of', () => {
    const wx = {}
    // Keeps no cache, so a shared `counter` can come only from what the copies leave on `wx`.
    function load(file: string) {
      const module = { exports: {} as Record<string, unknown> }
      // eslint-disable-next-line no-new-func
      new Function('wx', 'require', 'module', 'exports', split.get(file)!)(wx, (link: string) => load(targetOf(file, link)), module, module.exports)
      // Read after the run, because a second copy replaces `module.exports`.
      return module.exports
    }
    const { counter } = load('shop/cart.js')
    expect(counter).toEqual({ count: 0 })
    // `toBe`, since two separate copies would also be equal in content.
    expect(load('info/news.js').counter).toBe(counter)
  })

  it('refuses a late file that has been moved or renamed', () => {
    expect(() => splitPackages(build, { chart: ['kit/gone'] })).toThrow('kit/gone')
  })
})
