import { ref } from 'vue'
import { sleep } from '@/utils/tools/timing'

/** An indicator that is switched off in the render that switched it on stays for good. */
const SHORTEST_REFRESH_MS = 200

/** For the refresher of a `scroll-view`: its indicator stays until `refresh` has settled, and a pull meanwhile does nothing. */
export function usePullDown(refresh: () => unknown) {
  const isRefreshing = ref(false)

  async function pullDown() {
    if (isRefreshing.value)
      return
    isRefreshing.value = true
    const shortest = sleep(SHORTEST_REFRESH_MS)
    try {
      await refresh()
    }
    finally {
      await shortest
      isRefreshing.value = false
    }
  }

  return { isRefreshing, pullDown }
}
