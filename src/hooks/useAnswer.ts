import { watch } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useLoaded } from '@/hooks/useLoaded'
import { watchSession } from '@/utils/session'

/** `useLoaded` for an answer that gets stored: `take` never sees one that a later call, a sign-out or the page's end has overtaken. */
export function useAnswer<Data>(request: () => Promise<{ data: Data | null }>, take: (data: Data | undefined) => void) {
  const { data, status, load } = useLoaded(async () => {
    const session = watchSession()
    const answer = await request()
    return { data: { session, content: answer.data ?? undefined } }
  })
  onOwnerEnd(watch(data, answer => answer?.session.isUnchanged() && take(answer.content), { flush: 'sync' }))
  return { status, load }
}
