import { isMiniProgram } from './tools/system'

/** Copies without a word: the caller tells the user how it went. */
export function copyToClipboard(text: string) {
  return new Promise<true>((resolve, reject) => {
    uni.setClipboardData({
      data: text,
      showToast: false,
      success() {
        // WeChat shows its own toast whatever it is told.
        if (isMiniProgram())
          uni.hideToast()
        resolve(true)
      },
      fail: () => reject(new Error('复制失败')),
    })
  })
}
