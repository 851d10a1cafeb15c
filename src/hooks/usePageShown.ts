import type { InjectionKey, Ref } from 'vue'
import { onHide, onShow } from '@dcloudio/uni-app'
import { inject, provide, ref } from 'vue'
import { onOwnerEnd } from './onOwnerEnd'

const PAGE_SHOWN: InjectionKey<Ref<boolean>> = Symbol('page shown')

/** False while the page is covered or in the background, and once it is gone. */
export function usePageShown() {
  const isShown = ref(true)
  onShow(() => isShown.value = true)
  onHide(() => isShown.value = false)
  onOwnerEnd(() => isShown.value = false)
  // A component that a late answer brings has missed the hiding, and on the web its `onShow` has just run all the same.
  isShown.value = inject(PAGE_SHOWN, undefined)?.value ?? true
  provide(PAGE_SHOWN, isShown)
  return isShown
}
