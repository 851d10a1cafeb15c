/*
 * Draws small trees on the host's canvas and compares the recorded pen calls, or the boxes written
 * into the nodes, with figures worked out by hand. `render` takes a tree through creation, drawing
 * and export, then returns the children so that a case can read their `_layout`. The last case
 * sets up its own offscreen canvas, because the surface is chosen when the creator is made.
 */
import type { PosterElement } from './posterElement'
import { expect, it, vi } from 'vitest'
import { imgUrl } from '@/utils/envConfig'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { canvasCreator } from './canvasCreator'

// The host's characters are as wide as their font is high, and its pictures are 300 by 200.
const PICTURE = `${imgUrl}/WeChat/newImage/bg_post_base.png`
const FONT = '20px sans-serif'

async function render(children: PosterElement[], root: PosterElement = {}) {
  // `root` may replace the size and the font, but not the children, which come last.
  const creator = canvasCreator.create({ width: 300, height: 400, font: FONT, ...root, children }, {}, 'poster')
  await creator.render()
  await creator.toTempFile()
  return children
}

const calls = (...names: string[]) => host.canvases.poster.filter(([name]) => names.includes(name))
const textsDrawn = () => calls('fillText').map(([, ...values]) => values)
/**
 * Reads `_layout` rather than `layout`, whose content position moves while children are drawn.
 */
const boxOf = ({ _layout }: PosterElement) => [_layout!.positionX, _layout!.positionY, _layout!.width, _layout!.height]

it('shares a row among its children, after those that have a width and those that have a text', async () => {
  const [row, centred, next] = await render([
    { display: 'flex', children: [{ width: 100, height: 30 }, { flex: 1 }, { content: '茶茶' }, { flex: 2 }] },
    { display: 'flex', justify: 'center', padding: [10, 0, 0], children: [{ width: 101, height: 10 }] },
    { display: 'flex', height: 5 },
  ])
  // The fixed 100 and the text's 2 × 20 = 40 leave 160 of 300, which flex 1 and 2 split into 53
  // and 107.
  expect((row.children as PosterElement[]).map(child => Math.round(Number(child.width)))).toEqual([100, 53, 40, 107])
  // Centring leaves 300 − 101 = 199, and half of that rounds up to 100. The y is the first row's
  // 30 plus 10 of padding.
  expect(boxOf((centred.children as PosterElement[])[0])).toEqual([100, 40, 101, 10])
  // The row above starts at 30 and moves this one on by 10, its child's height; its padding isn't
  // counted.
  expect(boxOf(next)).toEqual([0, 40, 300, 5])
})

it('places what has offsets, and a column without a height takes no room', async () => {
  const inCard: PosterElement = { position: 'absolute', right: 10, bottom: 20, width: 40, height: 30 }
  const onPoster: PosterElement = { position: 'fixed', left: 5, right: 5, top: 0, height: 10 }
  const [column, card] = await render([
    { children: [{ height: 50 }] },
    { width: 200, height: 100, padding: [8], borderRadius: [12], children: [inCard, onPoster] },
  ])
  // The first column is 0 high, so the card also starts at 0. `inCard` lies at 200 − 40 − 10 = 150
  // and 100 − 30 − 20 = 50, measured from the card's edge and not from its padding. `onPoster`
  // takes its width from both offsets: 300 − 5 − 5 = 290.
  expect([column, card, inCard, onPoster].map(boxOf)).toEqual([[0, 0, 300, 0], [0, 0, 200, 100], [150, 50, 40, 30], [5, 0, 290, 10]])
})

// At 20 px a character, 100 holds five. The three dots take 60 of it, which leaves room for two
// characters before them. A place narrower than one character still gets one on each line.
it.each([
  ['fits', { content: '五个字的茶', line: 1 }, 100, ['五个字的茶']],
  ['fills its lines', { content: '一二三四五六七八九十', line: 2 }, 100, ['一二三四五', '六七八九十']],
  ['is too long', { content: '一二三四五六七八九十完', line: 2 }, 100, ['一二三四五', '六七...']],
  ['has one line unless it is given more', { content: '一二三四五六' }, 100, ['一二...']],
  ['is wider than its place by a single letter', { content: '一二', line: 2 }, 10, ['一', '二']],
])('breaks a text that %s', async (_, text, width, lines) => {
  await render([{ width, children: [{ type: 'text', lineHeight: 30, ...text }] }])
  expect(textsDrawn()).toEqual(lines.map((line, index) => [line, 0, 15 + index * 30]))
})

it('strikes out the text of the box that says so, as far as nothing inside takes it back', async () => {
  await render([{ content: '￥158', textDecoration: 'line-through' }, { textDecoration: 'line-through', children: [{ content: '茶', textDecoration: 'unset' }] }])
  // Four characters make 80, and the line runs through the middle of a height of 20. The second
  // box hands nothing on, since the box inside it says "unset".
  expect(calls('moveTo', 'lineTo').slice(-2)).toEqual([['moveTo', 0, 10], ['lineTo', 80, 10]])
  expect(calls('stroke')).toHaveLength(1)
})

it('keeps a picture\'s shape, and cuts off only what lies in the rounded box', async () => {
  const fixed: PosterElement = { type: 'image', src: PICTURE, position: 'fixed', top: 0, left: 0, width: 10, height: 10 }
  await render([{ width: 150, height: 200, borderRadius: [20], children: [{ type: 'image', src: PICTURE, width: 240 }, fixed] }])
  // Asked for 240, the picture is held to the box's 150, and 300 by 200 then gives a height of
  // 100. The fixed picture comes after `restore`, so the rounded corners don't cut it.
  expect(calls('clip', 'drawImage', 'restore')).toEqual([['clip'], ['drawImage', PICTURE, 0, 0, 150, 100], ['restore'], ['drawImage', PICTURE, 0, 0, 10, 10]])
})

it('draws without a picture that is none, and fails without one that can\'t be had', async () => {
  host.intercept = () => ({ statusCode: 404 })
  await render([{ type: 'image', src: 'https://a.test/none.png', width: 10 }])
  expect(calls('drawImage')).toEqual([])
  // Now there is no file at all. Preloading swallows the failure, and `render` meets it again when
  // it comes to the node.
  host.intercept = () => ({ errMsg: 'downloadFile:fail' })
  await expect(render([{ type: 'image', src: 'https://a.test/gone.png', width: 10 }])).rejects.toMatchObject({ errMsg: 'downloadFile:fail' })
})

it('in WeChat paints off the screen, and exports in the size asked for', async () => {
  // Has to come before `create`, whose constructor asks for the platform.
  setSystem('ios', { uniPlatform: 'mp-weixin' })
  const pen = { measureText: () => ({ width: 10, actualBoundingBoxAscent: 6, actualBoundingBoxDescent: 2 }), fillText: vi.fn() }
  const canvas = { getContext: () => pen }
  const exported = vi.spyOn(uni, 'canvasToTempFilePath')
  Object.assign(uni, { createOffscreenCanvas: vi.fn(() => canvas) })

  const component = {}
  const creator = canvasCreator.create({ width: 300, height: 400, children: [{ type: 'text', content: '茶' }] }, component)
  await creator.render()
  await creator.toTempFile({ destWidth: 150 })
  // The ascent of 6 and descent of 2 give a line of 8, so its middle is at 4.
  expect(pen.fillText).toHaveBeenCalledWith('茶', 0, 4)
  // The height stays at 400 although the width is halved: a size that isn't given falls back on
  // the canvas's own.
  expect(exported).toHaveBeenCalledWith(expect.objectContaining({ canvas, width: 300, height: 400, destWidth: 150, destHeight: 400 }), component)
})
