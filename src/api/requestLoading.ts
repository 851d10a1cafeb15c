/*
 * Lets overlapping requests share one platform indicator. Each begin adds an entry with its own
 * timers, and the indicator is hidden when the last displayed entry ends, by its id or by its
 * timeout.
 */
import type { LoadingOptions } from './types'

interface Entry {
  displayed: boolean
  timers: ReturnType<typeof setTimeout>[]
}

const entries = new Map<string, Entry>()
const isShowing = () => [...entries.values()].some(entry => entry.displayed)

function begin({ title, delay = 1000, timeout = 15_000, mask = false }: LoadingOptions = {}) {
  const id = `${Date.now().toString(36)}_${Math.random().toString(36).slice(2)}`
  const entry: Entry = { displayed: false, timers: [setTimeout(() => end(id), timeout)] }
  entries.set(id, entry)

  function display() {
    // Only the first displayed entry sets the title; later ones just keep the indicator open.
    if (!isShowing())
      uni.showLoading({ title: title || '正在加载...', mask })
    entry.displayed = true
  }

  if (delay === 0)
    display()
  else
    entry.timers.push(setTimeout(display, delay))
  return id
}

/** Without an id it ends every entry. */
function end(id?: string) {
  // Compared with the state afterwards, so that hideLoading is called only when this call closed
  // the last displayed entry.
  const wasShowing = isShowing()
  for (const ended of typeof id === 'string' ? [id] : [...entries.keys()]) {
    entries.get(ended)?.timers.forEach(timer => clearTimeout(timer))
    entries.delete(ended)
  }
  if (wasShowing && !isShowing())
    uni.hideLoading()
}

/** The one loading indicator that all requests share. A quick answer shows none. */
export const requestLoading = { begin, end }
