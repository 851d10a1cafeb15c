import type { Call, Routes } from '../endpoint'
import { qrPicture } from '@/components/media/QrCode/qrPicture'
import { open, refuse } from '../endpoint'

/** As Base64. A phone that scans it opens the page in this demo. */
function shareCode({ params, origin }: Call<unknown>) {
  const path = String(params.path ?? '')
  return path.startsWith('/') ? qrPicture(`${origin}/#${path}`).split(',')[1] : refuse('页面路径无效')
}

export const shareCodes: Routes = {
  // Whether the organisation has a mini-programme that a code can open.
  'GET customer/weixin/checkShareQRCode': () => true,
  'GET customer/weixin/getShareQRCode': shareCode,
  'POST customer/weixin/getMallShareQRCode': open(shareCode),
}
