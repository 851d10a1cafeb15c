import type { PageQuery } from '@/utils/route'
import { onHide, onLoad, onReady, onShow, onUnload } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'
import { envConfig } from '@/utils/envConfig'
import { leavePage } from '@/utils/leavePage'
import { openPage, readQuery } from '@/utils/route'
import { defaultDocument, documentOf } from './documents'

export interface HostedContent {
  isAdvert: boolean
  /** As the query gave it: whoever shows it checks it. */
  address?: string
}

interface H5Message {
  action?: string
  userId?: number | string
  payload?: unknown
}

const ADVERT_TYPE = '5'
/** A phone's web view puts the hosted page's own title into the bar when it has loaded. Ours comes after that. */
const TITLE_DELAY_MS = 1000

function contentOf({ type, link, advUrl }: PageQuery): HostedContent {
  if (type === ADVERT_TYPE)
    return { isAdvert: true, address: advUrl }
  return { isAdvert: false, address: documentOf(type, envConfig.wxAppId) || link || defaultDocument }
}

export function useHostedPage(defaultTitle: string) {
  const content = ref<HostedContent>()
  const timer = usePageTimer()
  let title = defaultTitle
  // Going back and setting the title act on the page on top, whichever that is.
  let isOnTop = false

  function showTitle() {
    if (isOnTop)
      uni.setNavigationBarTitle({ title })
  }

  onLoad((options) => {
    const query = readQuery(options)
    content.value = contentOf(query)
    title = query.title || defaultTitle
  })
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

  function receive([first]: unknown[]) {
    console.log('收到 H5 消息:', JSON.stringify(first))
    if (!first)
      return
    const { action, userId, payload } = first as H5Message
    switch (action) {
      case 'goToWeight':
        console.log(action, userId)
        return openPage('/health/pages/weigthDetailManagerList/weigthDetailManagerList', { type: 3, userId })
      case 'closePage':
        return close()
      case 'log':
        return console.log('H5 log:', payload)
      default:
        console.warn('未知 action:', action)
    }
  }

  return { content, receive }
}
