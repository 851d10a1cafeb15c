import type { ShareMessage } from '#phone/share'
import { buildUrl } from '@/utils/route'
import { toast } from '@/utils/toast'
import { getPhoneProfile } from '#phone/profile'
import { compressImage, shareToWeixin } from '#phone/share'

export interface ShareOptions {
  title?: string
  desc?: string
  imageUrl?: string
  path?: string
  query?: Record<string, string | number | boolean>
}

export interface ShareAppConfig {
  imageUrl?: string
  title?: string
  /** A page of the mini-programme with its query or, for a link card, the link. */
  path?: string
  desStr?: string
  /** 5, the default, is a mini-programme card; 0 a link card. */
  type?: ShareMessage['type']
}

const LINK_CARD = 0
const MINI_PROGRAM_CARD = 5
const RELEASED_VERSION = 0
const DEFAULT_TITLE = '分享标题'
const MANUAL_WAYS = [
  { entry: '发送给朋友', dialog: { title: '分享给朋友', confirmText: '知道了' } },
  { entry: '分享到朋友圈', dialog: { title: '分享到朋友圈' } },
]

/** What a page of the mini-programme can hand to WeChat's own share menu. */
export const shareInfo: { current?: Required<Omit<ShareOptions, 'desc'>> } = {}

export const getDefaultImage = () => '/static/logo.png'

export const buildSharePath = ({ path, query }: ShareOptions) => buildUrl(path || '/pages/index/index', query)

export function getPlatform() {
  const { uniPlatform } = getPhoneProfile()
  return uniPlatform.startsWith('app') ? 'app-plus' : uniPlatform
}

function reportFailure(failure: unknown) {
  console.warn('分享失败:', failure)
  toast('分享失败')
}

export function setGlobalShareInfo(options: ShareOptions) {
  shareInfo.current = { title: options.title || DEFAULT_TITLE, path: buildSharePath(options), imageUrl: options.imageUrl || getDefaultImage(), query: options.query ?? {} }
}

/** Code can't open WeChat's share menu, so this tells the user where it is. */
export async function shareInWechatMiniProgram(options: ShareOptions) {
  setGlobalShareInfo(options)
  const choice = await uni.showActionSheet({ itemList: [...MANUAL_WAYS.map(way => way.entry), '取消'] }).catch(() => undefined)
  const way = choice && MANUAL_WAYS[choice.tapIndex]
  if (!way)
    throw new Error('用户取消')
  await uni.showModal({ ...way.dialog, content: `请点击右上角"..." → 选择"${way.entry}"`, showCancel: false })
  return { message: '请手动分享' }
}

export async function shareInApp({ title, desc, imageUrl, path }: ShareOptions) {
  try {
    const answer = await shareToWeixin({ type: LINK_CARD, title: title || DEFAULT_TITLE, summary: desc || '分享描述', imageUrl: imageUrl || getDefaultImage(), href: path || '/' })
    toast('分享成功', { icon: 'success' })
    return answer
  }
  catch (failure) {
    reportFailure(failure)
    throw failure
  }
}

/** Shares a link in the way the platform allows. A failure is shown, and passed on. */
export async function share(options: ShareOptions) {
  const platform = getPlatform()
  if (platform === 'app-plus')
    return shareInApp(options)
  try {
    if (platform !== 'mp-weixin')
      throw new Error(`不支持的平台: ${platform}`)
    return await shareInWechatMiniProgram(options)
  }
  catch (failure) {
    reportFailure(failure)
    throw failure
  }
}

/** A picture that is on the phone already, such as a preview poster, needs no download. */
async function localPicture(url: string) {
  if (!/^(?:https?:)?\/\//.test(url))
    return url
  const file = await uni.downloadFile({ url }).catch(() => undefined)
  return file?.statusCode === 200 ? file.tempFilePath : ''
}

async function cardMessage({ type = MINI_PROGRAM_CARD, title, imageUrl = '', path, desStr }: ShareAppConfig): Promise<ShareMessage | undefined> {
  if (type !== MINI_PROGRAM_CARD)
    return { type, title, imageUrl, summary: desStr, href: path }
  const picture = await localPicture(imageUrl || getDefaultImage())
  if (!picture)
    return void console.warn('分享图片下载失败', imageUrl)
  const miniProgram = { id: import.meta.env.VITE_SHARE_MINI_PROGRAM_ID, path, type: RELEASED_VERSION, webUrl: import.meta.env.VITE_SHARE_FALLBACK_URL } as const
  // WeChat refuses a card whose picture is large.
  return { type, title, imageUrl: await compressImage(picture, 80), miniProgram }
}

/** Sends a page's card to a WeChat chat and tells the user how it went. Never rejects. */
export async function shareCard(config: ShareAppConfig) {
  try {
    const message = await cardMessage(config)
    if (!message)
      return
    await shareToWeixin(message)
    toast('分享成功')
  }
  catch (failure) {
    reportFailure(failure)
  }
}
