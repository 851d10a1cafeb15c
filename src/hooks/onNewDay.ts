import { watch } from 'vue'
import { today } from '@/utils/DateUtils'
import { onOwnerEnd } from './onOwnerEnd'
import { usePageShown } from './usePageShown'

/** For a page that loads whenever it is shown: `load` runs at midnight too if the page is on the screen then. */
export function onNewDay(load: () => unknown) {
  const isShown = usePageShown()
  // At once: the day of an app that comes back turns before its page is shown, and that loads anyway.
  onOwnerEnd(watch(today, () => isShown.value && load(), { flush: 'sync' }))
}
