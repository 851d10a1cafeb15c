import { onLoad, onShow } from '@dcloudio/uni-app'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { readQuery } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { sleep } from '@/utils/tools/timing'
import { findUsableCode } from './usableCode'

/** The exchange also takes a typed code, so it opens without the user's own when that is slow to come. */
const PATIENCE_MS = 2000

/**
 * For a product page that opens the exchange of codes: `withCode(code => openPage(…))`. Until it is used, that is
 * the code which the page was opened with, and then the user's own. Empty when there is none.
 */
export function useOfferedCode(codeType: number) {
  let given = ''
  let own: Promise<string> | undefined
  const isShown = usePageShown()

  function ask() {
    own = given || !hasLoginSession() ? undefined : findUsableCode(codeType)
  }
  onLoad(query => given = readQuery(query).code ?? '')
  // The page stays open under a purchase and an exchange, which may end when the user is back already.
  onShow(ask)
  useAppEvent('refresh-mine-rights-records', () => {
    given = ''
    ask()
  })

  const { trigger: withCode } = useSubmitGuard(async ({ lock, unlock }, open: (code: string) => unknown) => {
    lock()
    const code = given || await Promise.race([own, sleep(PATIENCE_MS)]) || ''
    unlock()
    if (isShown.value)
      open(code)
  })
  return withCode
}
