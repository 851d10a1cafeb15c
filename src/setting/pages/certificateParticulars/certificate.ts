import type { HealthEquity } from '@/domain/membership/equity'
import { paintQrCode } from '@/components/media/QrCode/qrPicture'
import { breakIntoLines } from '@/features/share/drawing'
import { loadImage } from '@/utils/canvasPicture'
import { formatDateTime } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'

type Context = UniApp.CanvasContext

// All measures are in units of the certificate.
export const CERTIFICATE = { width: 661, height: 935 }
/** For each unit, on every phone: with fewer the small code could not be scanned from a saved picture. */
export const PIXELS = 1.5

const PICTURES: { name: string, box: [x: number, y: number, width: number, height: number], failure: string }[] = [
  { name: 'bg_certificate_background', box: [0, 0, CERTIFICATE.width, CERTIFICATE.height], failure: '底图加载失败' },
  { name: 'ic_hua_zuo', box: [116, 129, 77, 133], failure: '左侧图片加载失败' },
  { name: 'ic_zhengshu_text', box: [193, 141, 275, 83], failure: '文字图片加载失败' },
  { name: 'ic_zhengshu_id', box: [204, 228, 79, 24], failure: '证件图标加载失败' },
  { name: 'ic_hua_you', box: [468, 129, 77, 133], failure: '右侧图片加载失败' },
]
const SEAL: typeof PICTURES[number] = { name: 'ic_zhengshu_gongzhang', box: [410, 717, 133, 133], failure: '公章加载失败' }

const MARGIN = 82
const INDENT = 30
const LINE_HEIGHT = 40

async function load({ name, box, failure }: typeof SEAL) {
  const path = await loadImage(`${imgUrl}/WeChat/images/${name}.png`).catch((reason) => {
    console.warn(failure, reason)
    throw new Error(failure)
  })
  return (context: Context) => context.drawImage(path, ...box)
}

function write(context: Context, text: string, x: number, y: number, size = 22, colour = '#313131') {
  context.setFontSize(size)
  context.setFillStyle(colour)
  context.fillText(text, x, y)
}

function writeBody(context: Context, joined: string) {
  const praise = `恭喜您已于${joined}成为Tarrow权益会员，请您仔细阅读和严格遵守《Tarrow会员公约》的相关约定，履行会员义务，享有会员权力。衷心感谢您对Tarrow健康的信任与支持!`
  let y = 373
  breakIntoLines(context, praise, CERTIFICATE.width - 2 * MARGIN - INDENT).forEach((line, index) => {
    write(context, line, index ? MARGIN : MARGIN + INDENT, y)
    y += LINE_HEIGHT
  })
  write(context, `客服电话：${import.meta.env.VITE_RIGHTS_SERVICE_PHONE}`, MARGIN, y + 2 * LINE_HEIGHT)
}

/** `scale` makes the canvas's own pixels of the units. */
export async function paintCertificate(context: Context, { idCard, realName, createTime }: HealthEquity, scale: number) {
  const [drawSeal, ...drawPictures] = await Promise.all([SEAL, ...PICTURES].map(load))
  const joined = formatDateTime(createTime, 'YYYY年MM月DD日')

  context.save()
  context.scale(scale, scale)
  drawPictures.forEach(draw => draw(context))
  write(context, idCard, 288, 251, 17, '#F66262')
  write(context, `尊敬的：${realName} 先生/女士`, MARGIN, 333)
  writeBody(context, joined)
  write(context, import.meta.env.VITE_RIGHTS_FIRM, 316, 812)
  write(context, joined, 410, 840)
  drawSeal(context)
  paintQrCode(context, import.meta.env.VITE_RIGHTS_CERTIFICATE_URL, [96, 757, 91], 'H', PIXELS)
  context.restore()
}
