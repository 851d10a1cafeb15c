import { onUnload } from '@dcloudio/uni-app'
import { getCurrentInstance, onScopeDispose } from 'vue'

/**
 * Runs `cleanUp` once, when the component goes or its page closes. Vue's own hooks are not enough: on the web,
 * a page that the user has come back to is unloaded but never unmounted when a redirect or a relaunch replaces it.
 */
export function onOwnerEnd(cleanUp: () => void) {
  let pending: typeof cleanUp | undefined = cleanUp
  function end() {
    pending?.()
    pending = undefined
  }
  onScopeDispose(end)
  if (getCurrentInstance())
    onUnload(end)
}
