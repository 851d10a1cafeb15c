/*
 * Runs `ShareUtil` against a simulated phone and reads back what was sent, saved, toasted and
 * drawn on each canvas. The first group covers cards and links on several platforms, the second
 * the posters from drawing to album. The last tests measure wrapped text directly on a canvas. The
 * expected numbers rest on a screen where 2 rpx make one pixel, and on signs that are each as wide
 * as the font size.
 */
import { describe, expect, it } from 'vitest'
import { imgUrl } from '@/utils/envConfig'
import { savedMedia } from '~demo/phone/album'
import { setSystem } from '~demo/phone/profile'
import { sharedMessages } from '~demo/phone/share'
import { host, toastTexts } from '~tests/unit/host'
import { ShareUtil } from '.'
import { breakIntoLines } from './drawing'

const PICTURE = `${imgUrl}/WeChat/newImage/bg_post_base.png`
const BROKEN = 'https://broken.test/picture.png'
const poster = { bgUrl: PICTURE, qrcodeBase64: 'QRQR' }
const preview = { backgroundImage: PICTURE, goodsInfo: { goodsImg: PICTURE, priceText: '￥1680' } }

/**
 * Only the broken address gets a 404, so the other pictures of the same test still load.
 */
function breakPicture() {
  host.intercept = ({ url }) => url === BROKEN ? { statusCode: 404 } : undefined
}

/**
 * The arguments of all calls with one name, in the order they were made and without the name
 * itself.
 */
const drawn = (canvasId: string, call: string) => host.canvases[canvasId].filter(([name]) => name === call).map(([, ...values]) => values)

describe('cards', () => {
  // Without a type the card goes out as type 5, with the compressed local copy of the picture.
  // Type 0 keeps the picture's own address, and carries the summary and the path as a link.
  it('sends a mini-programme card with a compressed picture, unless another type is asked for', async () => {
    const card = { title: '舌诊', imageUrl: PICTURE, path: 'pages/a?b=1', desStr: '摘要' }
    await ShareUtil.shareCard(card)
    await ShareUtil.shareCard({ ...card, type: 0 })
    expect(sharedMessages()).toEqual([
      { type: 5, title: '舌诊', imageUrl: '/tmp/bg_post_base.png#quality=80', miniProgram: { id: 'gh_000000000001', path: 'pages/a?b=1', type: 0, webUrl: 'https://app.kestova.example' } },
      { type: 0, title: '舌诊', imageUrl: PICTURE, summary: '摘要', href: 'pages/a?b=1' },
    ])
    expect(toastTexts()).toEqual(['分享成功', '分享成功'])
  })

  // Two failed attempts, yet a single error toast between them.
  it('reports no success when the picture is missing or WeChat refuses', async () => {
    breakPicture()
    await ShareUtil.shareCard({ imageUrl: BROKEN })
    host.confirmsModals = false
    await ShareUtil.shareCard({ imageUrl: PICTURE })
    expect(sharedMessages()).toEqual([])
    expect(toastTexts()).toEqual(['分享失败'])
  })

  it('shares a link as the platform allows', async () => {
    await ShareUtil.share({ path: 'https://a.test' })
    expect(sharedMessages()).toEqual([{ type: 0, title: '分享标题', summary: '分享描述', imageUrl: '/static/logo.png', href: 'https://a.test' }])

    // Here nothing can be sent by code: the call resolves with a request to share by hand, and
    // leaves the card in `shareInfo.current`. The path already has a "?", so the query is joined
    // with "&" and its space is encoded.
    setSystem('ios', { uniPlatform: 'mp-weixin' })
    await expect(ShareUtil.share({ path: '/a?b=1', query: { c: 'd e' } })).resolves.toEqual({ message: '请手动分享' })
    expect(ShareUtil.shareInfo.current?.path).toBe('/a?b=1&c=d%20e')
    host.actionSheetChoice = 2
    await expect(ShareUtil.share({})).rejects.toThrow('用户取消')

    setSystem('ios', { uniPlatform: 'web' })
    await expect(ShareUtil.share({})).rejects.toThrow('不支持的平台: web')
  })
})

describe('posters', () => {
  it.each(['QRQR', 'data:image/png;base64,QRQR'])('draws the ground, the code %s and the title', async (qrcodeBase64) => {
    expect(await ShareUtil.generatePoster({ ...poster, qrcodeBase64 }, {})).toBe('/tmp/posterCanvas.png')
    // 600 by 1020 rpx become 300 by 510 pixels, and the code's box at 455, 860 lands at 227.5,
    // 430. Both forms of the code end up as the same picture.
    expect(drawn('posterCanvas', 'drawImage')).toEqual([[PICTURE, 0, 0, 300, 510], ['data:image/png;base64,QRQR', 227.5, 430, 65, 65]])
    expect(drawn('posterCanvas', 'fillText')).toEqual([['中医舌诊', 16, 30]])
  })

  it('does without a broken goods picture, and keeps long texts apart and on the card', async () => {
    breakPicture()
    await ShareUtil.generatePoster({ ...poster, goodsInfo: { imgUrl: BROKEN, price: '￥1680', orignPrice: 2280, goodsName: '茶'.repeat(20) } }, {})
    // The ground and the code remain; the broken goods picture is left out.
    expect(drawn('posterCanvas', 'drawImage')).toHaveLength(2)
    const [[, priceX], [, oldPriceX], [name]] = drawn('posterCanvas', 'fillText')
    // The price has 5 signs at 42 rpx, or 21 pixels, so the old price must start more than 105
    // pixels after it.
    expect(oldPriceX).toBeGreaterThan(priceX + 5 * 21)
    // The name has 235 pixels of room at 16 a sign: 11 signs and 3 dots take 224, one more would
    // take 240.
    expect(name).toBe(`${'茶'.repeat(11)}...`)
  })

  it('saves and sends only a finished poster of the same button', async () => {
    // Two empty objects suffice as scopes, since they are told apart by identity alone.
    const [button, otherButton] = [{}, {}]
    breakPicture()
    await ShareUtil.generatePoster(poster, button)
    // The failed second drawing takes away the readiness that the first one had earned.
    expect(await ShareUtil.generatePoster({ ...poster, bgUrl: BROKEN }, button)).toBeUndefined()
    // Neither a preview on the same button nor a poster on another one may make this button's
    // poster ready.
    await Promise.all([ShareUtil.previewPoster(preview, button), ShareUtil.generatePoster(poster, otherButton)])
    await ShareUtil.savePosterToAlbum(button)
    await ShareUtil.sharePosterToFriend(button)
    expect(toastTexts()).toEqual(['海报生成中...', '海报生成中...'])
    expect([savedMedia(), sharedMessages()]).toEqual([[], []])

    // The other button's poster did succeed, so it is exported for both. Sending adds no toast,
    // which leaves the one about the album as the last.
    await ShareUtil.savePosterToAlbum(otherButton)
    await ShareUtil.sharePosterToFriend(otherButton)
    expect(toastTexts().at(-1)).toBe('已保存到相册')
    expect(savedMedia()).toEqual([{ filePath: '/tmp/posterCanvas.png', kind: 'image' }])
    expect(sharedMessages()).toEqual([{ type: 2, imageUrl: '/tmp/posterCanvas.png' }])
  })
})

// Each row gives the number of signs, the final font size, the lines and the returned end, for a
// width of 100. Ten signs make four lines at 26 pixels, but three at 24, where four signs take 96.
// Forty signs still need five lines at 12, so the fourth is cut to 5 signs and 3 dots, again 96.
// It does not count towards the end, which stays at 3 * 36 = 108.
it.each([
  ['fits', 3, 32, ['字字字'], 36],
  ['shrinks', 10, 24, ['字字字字', '字字字字', '字字'], 108],
  ['is cut off', 40, 12, ['字'.repeat(8), '字'.repeat(8), '字'.repeat(8), '字字字字字...'], 108],
])('a wrapped text that %s', (_, length, size, lines, end) => {
  const context = uni.createCanvasContext('text')
  expect(ShareUtil.drawAdaptiveText(context, '字'.repeat(length), 0, 0, 100)).toBe(end)
  context.draw()
  expect(context.font).toBe(`normal ${size}px sans-serif`)
  expect(drawn('text', 'fillText')).toEqual(lines.map((line, index) => [line, 0, index * 36]))
})

// 108 pixels hold 9 signs of 12. The ninth of the first text is an opening bracket, so the line
// ends after 8. Ten closing signs offer no proper place to break, so the line is filled with 9
// regardless.
it('begins no line with a closing sign and ends none with an opening one', () => {
  const context = uni.createCanvasContext('text')
  context.font = 'normal 12px sans-serif'
  expect(breakIntoLines(context, '遵守会员公约里的《守则》，谢谢！', 108)).toEqual(['遵守会员公约里的', '《守则》，谢谢！'])
  expect(breakIntoLines(context, '！'.repeat(10), 108)).toEqual(['！'.repeat(9), '！'])
})
