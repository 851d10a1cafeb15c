import { onLoad, onReady } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'
import { envConfig } from '@/utils/envConfig'
import { buildUrl, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

const DEFAULT_TITLE = '消息'
/** A phone's web view puts the hosted page's own title into the bar. Ours comes after that. */
const TITLE_DELAY_MS = 500
const TITLE_DELAY_AFTER_MESSAGE_MS = 700

/** The chats are a hosted page, which names the conversation that it shows. */
export function useChatPage() {
  /** It holds the user's token, and must not be logged. */
  const address = ref<string>()
  const { after } = usePageTimer()
  let title = DEFAULT_TITLE

  onLoad((options) => {
    address.value = buildUrl(`${envConfig.getWebHost()}pages/chat-im/TUIKit`, {
      userId: storage.get('userId') ?? '',
      token: storage.get('token') ?? '',
      conversationID: readQuery(options).conversationID || undefined,
    })
  })

  const showTitle = () => uni.setNavigationBarTitle({ title: title || DEFAULT_TITLE })
  onReady(() => after(TITLE_DELAY_MS, showTitle))

  function receive([first]: unknown[]) {
    title = typeof first === 'string' ? first : ''
    after(TITLE_DELAY_AFTER_MESSAGE_MS, showTitle)
  }

  return { address, receive }
}
