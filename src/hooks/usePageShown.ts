import { onHide, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { onOwnerEnd } from './onOwnerEnd'

/** False while the page is covered or in the background, and once it is gone. */
export function usePageShown() {
  const isShown = ref(true)
  onShow(() => isShown.value = true)
  onHide(() => isShown.value = false)
  onOwnerEnd(() => isShown.value = false)
  return isShown
}
