/*
 * Shows a message in a modal in place of WeChat, and keeps what was confirmed in the phone's
 * state, where `sharedMessages` reads it.
 */
import type * as Real from '@/platform/share'
import { toImageDataUrl } from '@/utils/imageDataUrl'
import { offerControls, phoneState, systemFailure } from './controls'

const KINDS: Record<number, string> = { 0: '链接卡片', 2: '图片', 5: '小程序卡片' }

const weixin = phoneState('share', () => ({ sent: [] as Real.ShareMessage[] }))

export const shareToWeixin: typeof Real.shareToWeixin = async (message) => {
  const { type = 0, title, summary, href, miniProgram } = message
  const { confirm } = await uni.showModal({
    title: '演示：发送给微信好友',
    content: [`［${KINDS[type] ?? '消息'}］`, title, summary, miniProgram?.path ?? href].filter(Boolean).join('\n'),
    confirmText: '发送',
  })
  // A declined modal ends as a system failure before the message is recorded.
  if (!confirm)
    throw systemFailure('share', 'cancel')
  weixin.sent.push(message)
  return { errMsg: 'share:ok' }
}

export const shareImage: typeof Real.shareImage = async path => void await shareToWeixin({ type: 2, imageUrl: path })

/**
 * The picture stays as it is: quality 80 only turns `a.jpg` into `a.jpg#quality=80`.
 */
export const compressImage: typeof Real.compressImage = async (src, quality) => `${src}#quality=${quality}`

export const drawableImage: typeof Real.drawableImage = async base64 => toImageDataUrl(base64)

export const sharedMessages = () => weixin.sent

offerControls({ sharedMessages })
