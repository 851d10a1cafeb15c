import { onLoad } from '@dcloudio/uni-app'
import { reactive } from 'vue'
import { readQuery } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'

export interface LoginPromptState {
  isOpen: boolean
  isShare: boolean
  sharePhone: string
  open: () => void
  close: () => void
  /** Runs the action, or asks a guest to sign in. */
  whenSignedIn: <Result>(action: () => Result) => Result | void
}

/**
 * For pages that a guest may look at. Put `<LoginPrompt :prompt="loginPrompt" />` into the page
 * and wrap each tap that needs an account: `loginPrompt.whenSignedIn(() => openPage(…))`.
 */
export function useLoginPrompt() {
  const prompt: LoginPromptState = reactive({
    isOpen: false,
    isShare: false,
    sharePhone: '',
    open: () => void (prompt.isOpen = true),
    close: () => void (prompt.isOpen = false),
    whenSignedIn: <Result>(action: () => Result) => hasLoginSession() ? action() : prompt.open(),
  })

  // Whoever shared the page gets the credit when the guest registers.
  onLoad((query) => {
    const { isShare, sharePhone = '' } = readQuery(query)
    Object.assign(prompt, { isShare: isShare === 'true', sharePhone })
  })

  return prompt
}
