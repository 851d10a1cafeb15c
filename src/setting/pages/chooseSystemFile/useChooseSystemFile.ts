import type { PostedFile } from '@/features/files/hostedChooser'
import { onLoad } from '@dcloudio/uni-app'
import { getCurrentInstance, ref } from 'vue'
import { filesIn, limitedChooserAddress } from '@/features/files/hostedChooser'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { readQuery } from '@/utils/route'

export function useChooseSystemFile() {
  const page = getCurrentInstance()!.proxy as { getOpenerEventChannel?: () => Partial<UniApp.EventChannel> | undefined }
  const address = ref('')
  let opener: Partial<UniApp.EventChannel> | undefined
  let files: PostedFile[] = []

  onLoad((query) => {
    // Taken now: on the web a closing page would be given the channel of the page under it.
    opener = page.getOpenerEventChannel?.()
    address.value = limitedChooserAddress(readQuery(query))
  })
  onOwnerEnd(() => opener?.emit?.('complete', files))

  function keep(messages: unknown[]) {
    files = filesIn(messages[messages.length - 1])
  }

  return { address, keep }
}
