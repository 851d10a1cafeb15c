import { computed, ref, watch } from 'vue'

/** The strip over the tiles. A group without types is left out. */
export function useTileGroups(monitorTypes: () => string[] | undefined, estimateTypes: () => string[] | undefined) {
  const list = computed(() => [
    ...monitorTypes()?.length ? [{ key: 'health', label: '健康监测' }] : [],
    ...estimateTypes()?.length ? [{ key: 'algo', label: '智算推演' }] : [],
  ])
  const index = ref(0)

  // While the next person's types are awaited the choice is kept, so that one can compare the family's blood pressure.
  watch(() => list.value.length, (count) => {
    if (count && index.value >= count)
      index.value = 0
  })

  return { list, index, key: computed((): string | undefined => list.value[Math.min(index.value, list.value.length - 1)]?.key) }
}
