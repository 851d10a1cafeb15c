import type { WebMessage } from '../components/frame/WebFrame/useWebPage'
import { ref } from 'vue'
import { viewDocument } from '@/features/files/viewDocument'
import { envConfig } from '@/utils/envConfig'
import { webAddressOf } from '@/utils/webAddress'
import { useWebPage } from '../components/frame/WebFrame/useWebPage'

/** What the hosted tests post. */
interface TestMessage extends WebMessage {
  /** A psychological test is finished. */
  backtoHome?: unknown
  /** The self-check that was just saved. */
  id?: number | string
  sharePhone?: string
  /** The document of "openPDF". */
  url?: string
}

/** The three pages that show the tests of our web host. `act` takes the messages of the one whose tests name no actions. */
export function useTestWebPage(act?: (message: TestMessage) => unknown) {
  const address = ref<string>()
  const page = useWebPage<TestMessage>({
    openPDF: ({ url }) => viewDocument(webAddressOf(url), 'pdf'),
    onChooseImgAndFile: () => console.log('网页请求选择图片和文件'),
  })

  function show(title: string, link: string) {
    page.setTitle(title)
    address.value = link
  }

  /** Other sites are shown here too. They may not steer the app. */
  function receive(messages: unknown[]) {
    if (!address.value?.startsWith(envConfig.getWebHost()))
      return
    if (!act)
      return page.receive(messages)
    if (messages[0])
      act(messages[0])
  }

  return { address, show, receive }
}

/** Has the hosted page loaded anew, whatever the web view has kept. */
export function withoutCache(address: string) {
  return address && `${address}${address.includes('?') ? '&' : '?'}_t=${Date.now()}`
}
