import type { VolunteerAgreement } from '@/domain/membership/volunteers'
import { onLoad } from '@dcloudio/uni-app'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { toast } from '@/utils/toast'

/** The documents that a volunteer signs. `withDocuments` asks again for those that have not come, and goes on only with them: nobody may sign an empty page. */
export function useVolunteerDocuments(request: () => Promise<{ data: VolunteerAgreement[] | null }>) {
  const { data: documents, status, load } = useLoaded(request, [])
  onLoad(load)

  const { trigger: withDocuments } = useSubmitGuard(async ({ lock, unlock }, goOn: (documents: VolunteerAgreement[]) => void) => {
    lock()
    const page = watchTopPage()
    if (!documents.value.length)
      await load()
    unlock()
    if (!page.isStillThere())
      return
    if (documents.value.length)
      goOn(documents.value)
    else if (status.value === 'loaded')
      toast('协议暂未发布，请稍后再试')
  })

  return { withDocuments }
}
