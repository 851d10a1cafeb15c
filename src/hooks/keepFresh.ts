import { watch } from 'vue'
import { withoutIndicator } from '@/api/background'
import { today } from '@/utils/DateUtils'
import { onOwnerEnd } from './onOwnerEnd'
import { usePageShown } from './usePageShown'

/**
 * For figures of the present, which the page or component has loaded once: `reload` runs when the user comes back to
 * them, be it from another page or after a night, and at midnight if they are on the screen then. No indicator covers
 * them for what it asks before its first `await`; what it asks later goes through `withoutIndicator` again.
 */
export function keepFresh(reload: () => unknown) {
  const isShown = usePageShown()
  // At once: the day of an app that comes back turns before its page is shown, and that loads anyway.
  onOwnerEnd(watch([isShown, today], ([shown]) => shown && withoutIndicator(reload), { flush: 'sync' }))
}
