import type { PosterConfig, PreviewPosterConfig, ShareAppConfig } from '..'
import { nextTick, ref } from 'vue'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { toast } from '@/utils/toast'
import { isMiniProgram } from '@/utils/tools/system'
import { ShareUtil } from '..'

interface Content {
  onlyButton: boolean
  appConfig?: ShareAppConfig
  posterConfig?: PosterConfig
}

/** `scope` is the component that holds the canvases. */
export function useShareButton(props: Content, scope: object) {
  const showsSheet = ref(false)
  const showsLoginTip = ref(false)
  const showsPoster = ref(false)
  // Outside WeChat a canvas's id counts for the whole page, so a button has the preview's canvas only while it draws.
  const previewsUnderWay = ref(0)
  let lastPreview: Promise<unknown> = Promise.resolve()
  let isDrawingPoster = false

  async function shareCard() {
    // In the mini-programme the tap itself opens WeChat's chooser, with the card of the page's `onShareAppMessage`.
    if (!isMiniProgram())
      await ShareUtil.shareCard(props.appConfig ?? {})
  }

  async function tap() {
    if (!props.onlyButton) {
      showsSheet.value = true
      return
    }
    // A page may fill in its card in answer to this very tap.
    await nextTick()
    await shareCard()
  }

  async function makePoster() {
    showsLoginTip.value = false
    const config = props.posterConfig
    if (!config?.bgUrl || !config.qrcodeBase64)
      return toast('海报参数缺失')
    showsPoster.value = true
    if (isDrawingPoster)
      return

    isDrawingPoster = true
    uni.showLoading({ title: '生成海报中...', mask: true })
    await nextTick()
    const path = await ShareUtil.generatePoster(config, scope)
    uni.hideLoading()
    isDrawingPoster = false
    if (path)
      showsSheet.value = false
    else
      toast('海报生成失败', { icon: 'error' })
  }

  async function choosePoster() {
    if (isLogin())
      await makePoster()
    else
      showsLoginTip.value = true
  }

  function goToLogin() {
    // The button can still be hit while the dialog fades.
    if (showsLoginTip.value)
      openPage('/package-login/pages/login/index')
    showsLoginTip.value = false
  }

  /** Draws the picture for a page's own share card, and resolves with its path. */
  async function getPosterUrl(config: PreviewPosterConfig) {
    previewsUnderWay.value++
    // One after the other: they share a canvas.
    const preview = lastPreview.then(() => nextTick()).then(() => ShareUtil.previewPoster(config, scope))
    lastPreview = preview
    const path = await preview
    previewsUnderWay.value--
    showsPoster.value = false
    if (!path)
      throw new Error('生成失败')
    return path
  }

  return {
    showsSheet,
    showsLoginTip,
    showsPoster,
    previewsUnderWay,
    tap,
    shareCard,
    choosePoster,
    makePoster,
    goToLogin,
    getPosterUrl,
    sendPoster: () => ShareUtil.sharePosterToFriend(scope),
    savePoster: () => ShareUtil.savePosterToAlbum(scope),
  }
}
