import { onHide, onReady, onShow, onUnload } from '@dcloudio/uni-app'
import { usePageTimer } from '@/hooks/usePageTimer'
import { leavePage } from '@/utils/leavePage'

/** What a hosted page may post. Each page of the app knows a few more fields and actions. */
export interface WebMessage {
  action?: string
}

/** A phone's web view puts the hosted page's own title into the bar when it has loaded. Ours comes after that. */
const TITLE_DELAY_MS = 1000

/** For a page that consists of a `WebFrame`: its title, and the actions that hosted pages ask for by their messages. */
export function useWebPage<Message extends WebMessage>(actions: Record<string, (message: Message) => unknown> = {}) {
  const known = new Map(Object.entries(actions))
  const timer = usePageTimer()
  let title = ''
  // Going back and setting the title act on the page on top, whichever that is.
  let isOnTop = false

  function showTitle() {
    if (isOnTop)
      uni.setNavigationBarTitle({ title })
  }

  /** To be called while the page loads, or later. */
  function setTitle(text: string) {
    title = text
    showTitle()
  }

  onShow(() => {
    isOnTop = true
    showTitle()
  })
  onReady(() => timer.after(TITLE_DELAY_MS, showTitle))
  onHide(() => isOnTop = false)
  onUnload(() => isOnTop = false)

  function close() {
    if (isOnTop)
      leavePage()
    isOnTop = false
  }

  /** For the frame's messages, of which the first one counts. */
  function receive([first]: unknown[]) {
    if (!first)
      return
    const message = first as Message
    const { action = '' } = message
    // Never the whole message, which may hold a questionnaire's answers.
    console.log('收到 H5 消息:', action)
    const act = known.get(action)
    if (act)
      return act(message)
    if (action === 'closePage')
      return close()
    if (action !== 'log')
      console.warn('未知 action:', action)
  }

  return { setTitle, receive }
}
