import type { AsyncComponentLoader, Component } from 'vue'
import { defineAsyncComponent, ref } from 'vue'

/**
 * For a component whose code is fetched when it is first shown. Take it away while `isCodeMissing`: it asks for its code whenever it is mounted.
 * In the apps the code is never missing: their builds are one piece.
 */
export function useLateCode() {
  const isCodeMissing = ref(false)
  const isDownloading = ref(false)
  let hasAskedAgain = false

  let tryAgain: () => void = () => isCodeMissing.value = false

  /** On the web. */
  function lateComponent<Loaded extends Component>(load: AsyncComponentLoader<Loaded>) {
    return defineAsyncComponent(() => load().catch((error) => {
      // Only the page of the new release knows the new file. Without his tap it might be loaded over and over.
      if (hasAskedAgain && error.isGone)
        location.reload()
      isCodeMissing.value = true
      throw error
    }))
  }

  /**
   * In WeChat, which has no call that asks again for a component whose package didn't come. So `load` imports a module
   * of that package, and the component is shown only when the download has ended.
   */
  function downloadPackage(load: () => Promise<unknown>) {
    tryAgain = () => downloadPackage(load)
    isCodeMissing.value = false
    isDownloading.value = true
    load().catch((error) => {
      console.error('分包加载失败', error)
      isCodeMissing.value = true
    }).finally(() => isDownloading.value = false)
  }

  function fetchAgain() {
    if (!isCodeMissing.value)
      return
    hasAskedAgain = true
    tryAgain()
  }

  return { isCodeMissing, isDownloading, lateComponent, downloadPackage, fetchAgain }
}
