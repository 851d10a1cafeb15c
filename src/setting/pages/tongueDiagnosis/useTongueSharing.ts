import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { imgUrl } from '@/utils/envConfig'
import { toImageDataUrl } from '@/utils/imageDataUrl'
import { buildUrl } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'

const TITLE = '中医AI舌诊'
const PICTURE = `${imgUrl}/WeChat/newImage/bg_tongue_share_img.png`

/** The card and the poster invite with the phone number of whoever is signed in. */
export function useTongueSharing() {
  const path = ref('')
  const { data: code, load } = useLoaded(async () => {
    const hasCode = hasLoginSession() && (await ApiModel.main.checkWxShareQrcode()).data === true
    return hasCode ? ApiModel.main.getWxShareQRCode({ path: path.value }) : { data: '' }
  }, '')

  function prepare() {
    path.value = buildUrl('/setting/pages/tongueDiagnosis/tongueDiagnosis', { sharePhone: readUserInfoBean()?.user?.phone ?? '' })
    load()
  }

  return {
    prepare,
    card: computed(() => ({ title: TITLE, path: path.value, imageUrl: PICTURE })),
    poster: computed(() => ({
      bgUrl: `${imgUrl}/WeChat/newImage/bg_post_tongue_temp.png`,
      qrcodeBase64: code.value && toImageDataUrl(code.value),
      text: '中医舌诊',
      // The poster has a white card in its middle, which would be empty.
      goodsInfo: { imgUrl: PICTURE, goodsName: TITLE },
    })),
  }
}
