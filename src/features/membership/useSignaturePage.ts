import { onShow } from '@dcloudio/uni-app'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

/**
 * For a page whose user signs on the signature page. `signed` gets the path of the picture on the way back from there.
 * What another page has left behind is someone else's signature, and is dropped.
 */
export function useSignaturePage(signed: (path: string) => void) {
  let isAwaited = false

  onShow(() => {
    const path = storage.get('hasSig') && storage.get('sigUrl')
    storage.remove('hasSig')
    storage.remove('sigUrl')
    if (isAwaited && path)
      signed(path)
    isAwaited = false
  })

  function openSignaturePage() {
    isAwaited = true
    openPage('/setting/pages/activeSign/activeSign')
  }

  return { openSignaturePage }
}
