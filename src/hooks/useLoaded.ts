import type { Ref } from 'vue'
import { ref } from 'vue'

export type LoadStatus = 'loading' | 'loaded' | 'failed'

/**
 * The `data` of a request as state. Only the latest call of `load` counts, so a late answer never
 * replaces a newer one. A failure keeps what was shown: the request client has already told the user.
 */
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>, initial: Data): Loaded<Data>
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>): Loaded<Data | undefined>
export function useLoaded<Data>(request: () => Promise<{ data: Data | null }>, initial?: Data) {
  const data = ref(initial) as Ref<Data | undefined>
  const status = ref<LoadStatus>('loading')
  let latest = 0

  async function load() {
    const call = ++latest
    // Reloading what is on the screen happens quietly.
    if (status.value === 'failed')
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
      if (call === latest)
        status.value = 'failed'
    }
  }

  return { data, status, load }
}

interface Loaded<Data> {
  data: Ref<Data>
  status: Ref<LoadStatus>
  /** Never rejects. */
  load: () => Promise<void>
}
