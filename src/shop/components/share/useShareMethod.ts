import type { ShareAppConfig } from '@/features/share'
import { ref } from 'vue'
import { ShareUtil } from '@/features/share'
import { openPage } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { toast } from '@/utils/toast'
import { isMiniProgram } from '@/utils/tools/system'
import { sleep } from '@/utils/tools/timing'

export interface ShareMethods {
  posterGenerateFn?: () => Promise<string>
  posterKey: number
  loginUrl: string
  getShareCard?: () => ShareAppConfig | Promise<ShareAppConfig>
}

/** The sheet is on its way out before the poster comes. */
const SHEET_LEAVES_MS = 300

export function useShareMethod(props: ShareMethods, emit: (event: 'close' | 'create-poster') => void) {
  const showsLoginTip = ref(false)
  const showsPreview = ref(false)
  const posterImage = ref('')
  let madeFor: number | undefined
  let isUnderWay = false

  async function drawPoster() {
    // The data may change while the poster is drawn: it belongs to those it began with.
    const key = props.posterKey
    if (posterImage.value && key === madeFor)
      return
    uni.showLoading({ title: '', mask: true })
    try {
      posterImage.value = await props.posterGenerateFn!()
      madeFor = key
    }
    finally {
      uni.hideLoading()
    }
  }

  async function makePoster() {
    showsLoginTip.value = false
    if (isUnderWay)
      return
    isUnderWay = true
    try {
      await drawPoster()
      emit('close')
      await sleep(SHEET_LEAVES_MS)
      showsPreview.value = true
    }
    catch (failure) {
      console.error('生成海报失败', failure)
      toast((failure as Error)?.message || '生成海报失败')
    }
    finally {
      isUnderWay = false
    }
  }

  function choosePoster() {
    if (!props.posterGenerateFn)
      return emit('create-poster')
    if (hasLoginSession())
      return makePoster()
    showsLoginTip.value = true
  }

  function goToLogin() {
    // The button can still be hit while the dialog fades.
    if (showsLoginTip.value)
      openPage(props.loginUrl)
    showsLoginTip.value = false
  }

  async function shareWithFriend() {
    emit('close')
    // In the mini-programme the tap itself opens WeChat's chooser, with the card of the page's `onShareAppMessage`.
    if (!isMiniProgram() && props.getShareCard)
      await ShareUtil.shareCard(await props.getShareCard())
  }

  return { showsLoginTip, showsPreview, posterImage, choosePoster, makePoster, goToLogin, shareWithFriend }
}
