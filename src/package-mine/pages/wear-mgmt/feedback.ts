import { nextTick } from 'vue'
import { explainFailure } from '@/api/failure'

/** Logs a failed setting, and tells the user unless the watch's runtime has already said why. */
export function tellFailure(logText: string, failure: unknown, text: string) {
  const { isUserNotified, message } = (failure ?? {}) as { isUserNotified?: boolean, message?: string }
  if (isUserNotified)
    return console.log(logText, message)
  console.error(logText, failure)
  if (text)
    explainFailure(failure, text)
}

/** Closes the indicator. In WeChat it would else take a toast with it that has just been shown. */
export function uncover() {
  const hideLoading: (options: object) => void = uni.hideLoading
  hideLoading({ noConflict: true })
}

/** The page takes no taps until the work has ended. */
export async function whileCovered<Result>(title: string, work: () => Promise<Result>) {
  uni.showLoading({ title, mask: true })
  try {
    return await work()
  }
  finally {
    uncover()
  }
}

/** For a page whose only control is a switch. */
export const switchedText = (isOn: boolean) => isOn ? '开启成功' : '关闭成功'

/** In px, and further than any page reaches. */
const PAGE_END = 10_000

/** For what was just added at the end of a page, which may lie below the screen. */
export async function showPageEnd() {
  await nextTick()
  uni.pageScrollTo({ scrollTop: PAGE_END })
}
