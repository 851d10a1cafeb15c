import { ref, watch } from 'vue'
import { onOwnerEnd } from './onOwnerEnd'

/** How many dialogs and sheets are open. In the phone app a map lies over them, and hides meanwhile. */
export const openLayers = ref(0)

/** For what opens over a page. */
export function useLayer(isOpen: () => boolean) {
  let counted = 0
  function count(layers: 0 | 1) {
    openLayers.value += layers - counted
    counted = layers
  }
  watch(isOpen, open => count(open ? 1 : 0), { immediate: true })
  onOwnerEnd(() => count(0))
}
