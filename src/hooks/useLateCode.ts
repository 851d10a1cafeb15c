import type { AsyncComponentLoader, Component } from 'vue'
import { defineAsyncComponent, ref } from 'vue'

/** For a component whose code the web fetches when it is first shown. On phones it is never missing: their builds are one piece. */
export function useLateCode() {
  const isCodeMissing = ref(false)

  function lateComponent<Loaded extends Component>(load: AsyncComponentLoader<Loaded>) {
    return defineAsyncComponent(() => load().catch((error) => {
      isCodeMissing.value = true
      throw error
    }))
  }

  /** A style sheet that failed is not asked for again, nor in many browsers a script, until the page is loaded anew. */
  function fetchAgain() {
    if (isCodeMissing.value)
      location.reload()
  }

  return { isCodeMissing, lateComponent, fetchAgain }
}
