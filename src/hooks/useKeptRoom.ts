import type { Ref } from 'vue'
import type { LoadStatus } from './useLoaded'
import { computed, watch } from 'vue'
import { appCache } from '@/utils/cache'

/**
 * True while a block that comes late needs its room kept, or it would push away what stands below.
 * One that was empty the last time needs none: its room would close under the finger instead.
 */
export function useKeptRoom(block: 'experts' | 'member-level', status: Ref<LoadStatus>, isEmpty: () => boolean) {
  const wasEmpty = appCache.get(`was-empty__${block}`)
  watch(() => status.value === 'loaded' ? isEmpty() : undefined, isEmptyNow => isEmptyNow !== undefined && appCache.set(`was-empty__${block}`, isEmptyNow))
  return computed(() => status.value === 'loading' && !wasEmpty)
}
