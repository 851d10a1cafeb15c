import type { AreaNode } from '@/domain/account/region'
import { computed, ref, shallowRef } from 'vue'

/** Answers the areas within the one with this id; 0 asks for the provinces. */
export type AreaLoader = (pid: number) => Promise<AreaNode[]>

/** A tree of regions that is fetched as far as the user looks into it. */
export function useAreaLevels(load: AreaLoader) {
  const tree = shallowRef<AreaNode[]>([])
  const loadsUnderWay = ref(0)
  const asked = new Map<number, Promise<void>>()

  async function fetchLevel(parent?: AreaNode) {
    loadsUnderWay.value++
    try {
      const areas = await load(parent?.areaId ?? 0)
      if (parent)
        parent.areas = areas
      // A new list, so that whoever watches the tree sees the new level.
      tree.value = parent ? [...tree.value] : areas
    }
    catch (failure) {
      console.warn('加载地区失败', failure)
      asked.delete(parent?.areaId ?? 0)
    }
    loadsUnderWay.value--
  }

  /** Fetches the provinces, or what lies within an area, unless that has been done. A failed level is asked for again. */
  function open(parent?: AreaNode) {
    const pid = parent?.areaId ?? 0
    if (!asked.has(pid))
      asked.set(pid, fetchLevel(parent))
    return asked.get(pid)
  }

  return { tree, isLoading: computed(() => loadsUnderWay.value > 0), open }
}
