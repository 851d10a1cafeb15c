import { explainFailure } from '@/api/failure'
import { emitAppEvent } from '@/events'
import { usePhotoDraft } from '@/features/files/usePhotoDraft'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

export const MOST_PHOTOS = 9

interface OrderForm<Entry> {
  /** What has been entered, as it is at the tap on "提交". */
  entry: () => Entry
  /** What to tell the user about it; empty when it is fine. */
  problemOf: (entry: Entry) => string
  send: (entry: Entry, photos: string[]) => Promise<unknown>
  successText: string
  failureText: string
}

/** A form with photos about one of the shop's orders, whose pages reload once it is saved. */
export function useOrderForm<Entry>({ entry, problemOf, send, successText, failureText }: OrderForm<Entry>) {
  const photos = usePhotoDraft(MOST_PHOTOS, { anySize: true, newestFirst: true })
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  /** After a success the form stays locked: it is about to go. */
  const { trigger: submit, locked: isSubmitting } = useSubmitGuard(async ({ lock, unlock }) => {
    const entered = entry()
    const problem = problemOf(entered)
    if (problem)
      return tellProblem(problem)
    lock()
    const addresses = await photos.upload()
    if (!addresses)
      return unlock()
    try {
      await send(entered, addresses)
    }
    catch (failure) {
      console.warn(failureText, failure)
      explainFailure(failure, failureText)
      return unlock()
    }
    toast(successText, { icon: 'success' })
    emitAppEvent('refresh-shop-order-detail', '')
    emitAppEvent('refresh-shop-order', '')
    goOn(leavePage)
  })

  return { photos, submit, isSubmitting }
}
