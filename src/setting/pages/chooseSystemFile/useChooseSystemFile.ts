import type { PostedFile } from '@/features/files/hostedChooser'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { filesIn, limitedChooserAddress } from '@/features/files/hostedChooser'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useOpener } from '@/hooks/useOpener'
import { readQuery } from '@/utils/route'

export function useChooseSystemFile() {
  const opener = useOpener()
  const address = ref('')
  let files: PostedFile[] = []

  onLoad(query => address.value = limitedChooserAddress(readQuery(query)))
  onOwnerEnd(() => opener.tell('complete', files))

  function keep(messages: unknown[]) {
    files = filesIn(messages[messages.length - 1])
  }

  return { address, keep }
}
