declare const wx: { enableAlertBeforeUnload: (options: { message: string }) => void, disableAlertBeforeUnload: () => void }

/** Or lets it turn off again. Browsers have no such call. */
export function keepScreenOn(on: boolean) {
  uni.setKeepScreenOn?.({ keepScreenOn: on, fail: failure => console.warn('屏幕常亮设置失败', failure) })
}

/**
 * For as long as this page must not be left by accident, beside its `onBackPress`, which is not asked everywhere: a swipe
 * closes a page of the iOS app without a word, and WeChat itself has to put the `question`. Returns what ends it.
 */
export function guardPage(question: string): () => void {
  // #ifdef MP-WEIXIN
  wx.enableAlertBeforeUnload({ message: question })
  return () => wx.disableAlertBeforeUnload()
  // #endif
  // #ifdef APP-PLUS
  const page = getCurrentPages().slice(-1)[0] as unknown as { $getAppWebview: () => { setStyle: (style: { popGesture: 'none' | 'close' }) => void } }
  const view = page.$getAppWebview()
  view.setStyle({ popGesture: 'none' })
  return () => view.setStyle({ popGesture: 'close' })
  // #endif
  return () => {}
}
