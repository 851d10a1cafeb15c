import { openScanner } from '#phone/scanner'
import { toast } from './toast'

/**
 * The scanned text, which may be empty; undefined when the user left the scanner or it failed. Never rejects.
 * `whenRefused` is what a dialog says when the scanner may not be used; an empty text shows none.
 */
export async function scanCode({ whenRefused = '请在微信设置中打开扫一扫的权限' } = {}): Promise<string | undefined> {
  try {
    const { errMsg, result, path } = await openScanner()
    if (!errMsg || errMsg === 'scanCode:ok')
      return result || path || ''
    toast('扫码失败')
  }
  catch (failure) {
    if (whenRefused && (failure as { errMsg?: string } | undefined)?.errMsg?.includes('function_not_exist'))
      uni.showModal({ title: '错误', content: whenRefused, showCancel: false })
  }
}
