/*
 * Decides from the query what a hosted web page shows, and answers the messages that page sends.
 * The content stays undefined until onLoad has read the query, and the same step sets the title.
 * Messages pass through the `receive` of useWebPage, which is given one more action here, for
 * opening a user's weight records.
 */
import type { WebMessage } from '../components/frame/WebFrame/useWebPage'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { envConfig } from '@/utils/envConfig'
import { openPage, readQuery } from '@/utils/route'
import { useWebPage } from '../components/frame/WebFrame/useWebPage'
import { defaultDocument, documentOf } from './documents'

export interface HostedContent {
  isAdvert: boolean
  /** As the query gave it: whoever shows it checks it. */
  address?: string
}

interface H5Message extends WebMessage {
  userId?: number | string
}

const ADVERT_TYPE = '5'

function contentOf({ type, link, advUrl }: PageQuery): HostedContent {
  // An advert without an advUrl keeps an undefined address: neither the link nor the default
  // document steps in.
  if (type === ADVERT_TYPE)
    return { isAdvert: true, address: advUrl }
  // A fixed document outranks the link, so type '1' with a link still shows the user agreement.
  return { isAdvert: false, address: documentOf(type, envConfig.wxAppId) || link || defaultDocument }
}

export function useHostedPage(defaultTitle: string) {
  const content = ref<HostedContent>()
  const { setTitle, receive } = useWebPage<H5Message>({
    goToWeight({ userId }) {
      console.log('goToWeight', userId)
      openPage('/health/pages/weigthDetailManagerList/weigthDetailManagerList', { type: 3, userId })
    },
  })

  onLoad((options) => {
    const query = readQuery(options)
    content.value = contentOf(query)
    setTitle(query.title || defaultTitle)
  })

  return { content, receive }
}
