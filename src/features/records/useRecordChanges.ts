import { useAppEvent } from '@/hooks/useAppEvent'

/** For a page or component that shows health records: `reload` runs whenever one was added, corrected or deleted. */
export function useRecordChanges(reload: () => unknown) {
  for (const event of ['addDataRefresh-detail', 'modifyDataRefresh-detail', 'deletData'] as const)
    useAppEvent(event, reload)
}
