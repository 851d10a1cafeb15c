import type { Ref } from 'vue'
import { ref } from 'vue'
import { isInBackground } from '@/api/background'

export type LoadStatus = 'loading' | 'loaded' | 'failed'

/**
 * The `data` of a request as state. Only the latest call of `load` counts, so a late answer never
 * replaces a newer one. A failure keeps what was shown: the request client has already told the user.
 * In the background it changes nothing at all.
 */
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>, initial: Data): Loaded<Data>
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>): Loaded<Data | undefined>
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>, initial?: Data) {
  const data = ref(initial) as Ref<Data | undefined>
  const status = ref<LoadStatus>('loading')
  let latest = 0
  /** The user waits for the latest call. */
  let isAwaited = false

  async function load() {
    const isUnasked = isInBackground()
    // It would make the answer void that he waits for.
    if (isUnasked && isAwaited)
      return
    const call = ++latest
    isAwaited = !isUnasked
    // Reloading what is on the screen happens quietly.
    if (status.value === 'failed' && !isUnasked)
      status.value = 'loading'
    try {
      const answer = await request()
      if (call === latest) {
        data.value = answer.data ?? initial
        status.value = 'loaded'
      }
    }
    catch (failure) {
      console.warn('加载失败', failure)
      if (call === latest && !(isUnasked && status.value === 'loaded'))
        status.value = 'failed'
    }
    if (call === latest)
      isAwaited = false
  }

  return { data, status, load }
}

interface Loaded<Data> {
  data: Ref<Data>
  status: Ref<LoadStatus>
  /** Never rejects. */
  load: () => Promise<void>
}
