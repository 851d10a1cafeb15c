import type { Ref } from 'vue'
import type { RecordKind } from '@/domain/records/records'
import { onMounted, watch } from 'vue'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageShown } from '@/hooks/usePageShown'
import { storage } from '@/utils/storage'
import { useRecordComparison } from './useRecordComparison'

/** A card lives and ends with one kind and one person. */
export interface CardSubject<Kind = RecordKind> {
  dataType: Kind
  userId: number
}

/** The card's list of its newest records, which loads by itself when it is mounted. */
export type EmbeddedList = Ref<{ reload: () => unknown } | undefined>

export const isOwnCard = ({ userId }: CardSubject) => userId === Number(storage.get('userId'))

/**
 * What all cards share: the comparison, and when they load. `loadBlocks` loads whatever else a card shows.
 * A card loads when it opens and whenever its page is shown again, so a covered one need not listen for changes.
 */
export function useCard(subject: CardSubject, list: EmbeddedList, loadBlocks: () => unknown) {
  const { periods, charts, hasReadings, table, conclusion, status: compareStatus, choose: chooseCompared, load: loadComparison } = useRecordComparison(subject)

  function load() {
    loadBlocks()
    loadComparison()
  }

  function initData() {
    load()
    list.value?.reload()
  }

  const isShown = usePageShown()
  onMounted(load)
  watch(isShown, () => isShown.value && initData())
  // The list hears of changes by itself.
  for (const event of ['addDataRefresh', 'modifyDataRefresh', 'deletData'] as const)
    useAppEvent(event, () => isShown.value && load())

  return { initData, periods, compareCharts: charts, hasReadings, table, conclusion, compareStatus, chooseCompared }
}
