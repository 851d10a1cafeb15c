/*
 * Shares or saves a finished poster. Sharing closes the preview first, while saving closes it only
 * after success, so a failed save can be tried again. Both use the same words for a refused
 * permission.
 */
import { toast } from '@/utils/toast'
import { saveMediaToAlbum } from '@/utils/tools/album'
import { getAuthorizeSettings } from '#phone/permissions'
import { shareImage } from '#phone/share'

interface Failure {
  errno?: number
  errMsg?: string
  message?: string
}

const NO_PERMISSION = 103
const PERMISSION_TEXT = '保存海报失败，请检查是否授权'

export function usePosterPreview(props: { posterImage: string }, close: () => void) {
  async function send() {
    close()
    await shareImage(props.posterImage, { needShowEntrance: false }).catch((failure: Failure) => {
      // Other failures of sharing pass without a message.
      if (failure?.errno === NO_PERMISSION)
        toast(PERMISSION_TEXT)
    })
  }

  async function save() {
    if (!props.posterImage)
      return toast('海报绘制中，请稍等')
    try {
      await saveMediaToAlbum(props.posterImage)
      toast('已保存', { icon: 'success' })
      close()
    }
    catch (failure) {
      const { errno, message = '' } = failure as Failure
      // A refusal may show in the code, in the message or only in the system's album setting.
      const isRefused = errno === NO_PERMISSION || /auth den/.test(message) || getAuthorizeSettings().albumAuthorized === 'denied'
      toast(isRefused ? PERMISSION_TEXT : '保存海报失败')
    }
  }

  return { send, save }
}
