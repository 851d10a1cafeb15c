// What the two posters look like. All measures are rpx.
import { loadImage } from '@/utils/canvasPicture'
import { drawableImage } from '#phone/share'
import { drawAdaptiveText, drawRoundRect, rpxTopx, widthOf, withEllipsis } from './drawing'

export interface PosterConfig {
  bgUrl: string
  /** With or without the leading "data:image/…;base64,". */
  qrcodeBase64: string
  text?: string
  /**
   * `imgUrl` decides whether this whole part is drawn: without it the price and the name are left
   * out too.
   */
  goodsInfo?: { imgUrl?: string, price?: string | number, orignPrice?: string | number, goodsName?: string }
}

export interface PreviewPosterConfig {
  backgroundImage: string
  goodsInfo: { goodsImg: string, priceText?: string, surpriseImg?: string, qiangImg?: string }
}

type Context = UniApp.CanvasContext
type Box = [x: number, y: number, width: number, height: number, radius: number]

/**
 * The boxes further down are measured from the top left corner of these canvases. The card on this
 * one spans 40 to 560 across and 100 to 820 down.
 */
export const POSTER = { canvasId: 'posterCanvas', width: 600, height: 1020 }
export const PREVIEW = { canvasId: 'posterCanvasPre', width: 664, height: 530 }
const PRICE_COLOUR = '#F8680C'

/**
 * The radius is converted along with the rest. `map` also hands over an index, which `rpxTopx`
 * does not take.
 */
const inPixels = (box: Box) => box.map(rpxTopx) as Box

/** A poster does without such a picture when it can't be had. */
async function loadOptionalImage(src?: string) {
  return src ? loadImage(src).catch(() => void console.warn('自定义图片加载失败')) : undefined
}

/**
 * Makes a handler for `catch` that swaps the cause for a reason naming the picture. It rejects
 * again, so the drawing stops there, whereas `loadOptionalImage` lets it go on.
 */
function failWith(reason: string) {
  return () => Promise.reject(new Error(reason))
}

/**
 * Has to come first, since whatever is drawn later lies on top of the ground and its white card.
 */
async function drawGround(context: Context, src: string, { width, height }: typeof POSTER, card: Box) {
  context.drawImage(await loadImage(src).catch(failWith('背景图加载失败')), 0, 0, rpxTopx(width), rpxTopx(height))
  drawRoundRect(context, ...inPixels(card))
  context.setFillStyle('#ffffff')
  context.fill()
}

function drawRoundImage(context: Context, path: string | undefined, box: Box) {
  if (!path)
    return
  const [x, y, width, height, radius] = inPixels(box)
  // A clip stays in force until the state is restored. Without this pair, everything drawn
  // afterwards would be cut to this box.
  context.save()
  drawRoundRect(context, x, y, width, height, radius)
  context.clip()
  context.drawImage(path, x, y, width, height)
  context.restore()
}

function setFont(context: Context, size: number, colour: string) {
  context.setFontSize(rpxTopx(size))
  context.setFillStyle(colour)
}

function drawGoodsTexts(context: Context, { price, orignPrice, goodsName }: NonNullable<PosterConfig['goodsInfo']>) {
  const left = rpxTopx(75)
  // A missing price becomes an empty text of no width, which leaves the old price at its usual
  // place.
  const priceText = String(price ?? '')
  context.setTextAlign('left')
  setFont(context, 42, PRICE_COLOUR)
  context.fillText(priceText, left, rpxTopx(680))

  // The old price normally starts at 240 rpx. The price starts at 75 and wants a gap of 12, so one
  // wider than 240 - 75 - 12 = 153 rpx moves it to the right. The width has to be measured before
  // the font changes to the smaller one.
  if (orignPrice) {
    // A long price pushes the old one aside.
    const x = Math.max(rpxTopx(240), left + widthOf(context, priceText) + rpxTopx(12))
    setFont(context, 28, '#666')
    context.fillText(String(orignPrice), x, rpxTopx(680))
    // Strikes the old price out, 10 rpx above the line its text stands on. The length is measured
    // in the font just set.
    context.beginPath()
    context.moveTo(x, rpxTopx(670))
    context.lineTo(x + widthOf(context, String(orignPrice)), rpxTopx(670))
    context.setStrokeStyle('#999999')
    context.setLineWidth(2)
    context.stroke()
  }

  if (goodsName) {
    // From 75 the name may reach 545 rpx, which is 15 short of the card's right edge at 560.
    const room = rpxTopx(470)
    setFont(context, 32, '#333333')
    // `withEllipsis` adds its dots even to a text that fits, hence the check beforehand.
    context.fillText(widthOf(context, goodsName) > room ? withEllipsis(context, goodsName, room) : goodsName, left, rpxTopx(730))
  }
}

export async function paintPoster(context: Context, { bgUrl, qrcodeBase64, text, goodsInfo }: PosterConfig) {
  await drawGround(context, bgUrl, POSTER, [40, 100, 520, 720, 20])

  // `drawableImage` is given the bare base64 in either case; a text without the prefix passes
  // unchanged.
  const base64 = qrcodeBase64.replace(/^data:image\/[^;]+;base64,/, '')
  drawRoundImage(context, await drawableImage(base64, `qrcode_${Date.now()}.png`).catch(failWith('二维码写入失败')), [455, 860, 130, 130, 20])

  // Asks whether a picture was named, not whether it loaded: with a broken one the price and the
  // name still appear.
  if (goodsInfo?.imgUrl) {
    drawRoundImage(context, await loadOptionalImage(goodsInfo.imgUrl), [50, 120, 500, 500, 16])
    drawGoodsTexts(context, goodsInfo)
  }

  // White, because the title stands at 60 rpx on the ground, above the card that begins at 100.
  setFont(context, 30, '#ffffff')
  context.fillText(text || '中医舌诊', rpxTopx(32), rpxTopx(60))
}

export async function paintPreview(context: Context, { backgroundImage, goodsInfo }: PreviewPosterConfig) {
  await drawGround(context, backgroundImage, PREVIEW, [16, 32, 632, 466, 32])

  // A picture that fails comes back as undefined and is skipped, so none of the three can make
  // `Promise.all` reject. The results keep the order of the list, whichever loads first.
  const [goods, surprise, qiang] = await Promise.all([goodsInfo.goodsImg, goodsInfo.surpriseImg, goodsInfo.qiangImg].map(loadOptionalImage))
  drawRoundImage(context, goods, [36, 52, 426, 426, 24])
  drawRoundImage(context, surprise, [495, 150, 118, 68, 16])
  drawRoundImage(context, qiang, [476, 313, 152, 72, 16])

  // The position and the width are converted, but `lineHeight` is already in pixels. The font
  // shrinks from 32 in steps of 2 until the text fits one line. If it still wraps at 12, the rest
  // follows 18 pixels lower, shortened with dots.
  drawAdaptiveText(context, goodsInfo.priceText ?? '', rpxTopx(484), rpxTopx(260), rpxTopx(150), { lineHeight: 18, maxLines: 1, color: PRICE_COLOUR })
}
