import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'

interface ArchiveSave {
  /** The first thing that is missing or wrong. */
  problem: () => string | undefined
  /** Nothing when the record could not be sent, of which the user has been told. */
  send: () => Promise<unknown>
  /** The stored attachments that the user has taken out. */
  removedIds?: () => number[]
  /** Tells the other pages. */
  announce?: () => void
  onFailure?: (failure: unknown) => void
}

async function deleteAttachments(ids: number[]) {
  if (ids.length)
    await ApiModel.setting.deleteHealthCheckFiles({ ids: ids.join(',') }).catch(failure => console.warn('附件删除失败', failure))
}

/** Saves a record once, however often it is tapped, and closes the form. */
export function useArchiveSave({ problem, send, removedIds = () => [], announce = () => emitAppEvent('refresExaminationList', ''), onFailure }: ArchiveSave) {
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    const complaint = problem()
    if (complaint)
      return tellProblem(complaint)
    lock()
    try {
      if (!await send())
        return unlock()
    }
    catch (failure) {
      console.warn('记录保存失败', failure)
      onFailure?.(failure)
      return unlock()
    }
    // Only now: a save that fails must not have lost what it was to replace.
    await deleteAttachments(removedIds())
    announce()
    goOn(leavePage, 0, '保存成功')
  })

  return { save, isSaving }
}
