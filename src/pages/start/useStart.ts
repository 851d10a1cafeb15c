import type { WelcomeInfo } from '@/domain/account/user'
import type { PageQuery } from '@/utils/route'
import { onHide, onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { usePageTimer } from '@/hooks/usePageTimer'
import { imgUrl } from '@/utils/envConfig'
import { readQuery } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { leadOn } from './leadOn'

const WELCOME_SECONDS = 5

interface Welcome {
  background: string
  logo?: string | null
  words?: string | null
}

function welcomeOf({ adImgUrl, logUrl: logo, welcomeWords: words }: WelcomeInfo): Welcome {
  if (adImgUrl)
    return { background: adImgUrl }
  if (logo || words)
    return { background: `${imgUrl}/WeChat/images/bg_start_default.png`, logo, words }
  return { background: `${imgUrl}/WeChat/images/bg_start.png` }
}

export function useStart() {
  const welcome = ref<Welcome>()
  const countdown = ref(WELCOME_SECONDS)
  const { after, cancelAll } = usePageTimer()
  let link: PageQuery = {}
  let isLeaving = false

  function loadWelcome() {
    ApiModel.user.GetWelcomeInfo({ id: storage.get('user-id')! })
      .then(({ data }) => welcome.value = welcomeOf(data ?? {}))
      // The request client has told the user, and the countdown goes on.
      .catch(() => {})
  }

  async function proceed() {
    cancelAll()
    if (isLeaving)
      return
    isLeaving = true
    await leadOn(link).finally(() => isLeaving = false)
  }

  function tick() {
    if (--countdown.value > 0)
      after(1000, tick)
    else
      proceed()
  }

  onLoad((query) => {
    link = readQuery(query)
    if (isLogin())
      loadWelcome()
  })

  onShow(() => {
    cancelAll()
    countdown.value = WELCOME_SECONDS
    after(1000, tick)
  })

  // A page that a tapped notification opens on top must not be swept away.
  onHide(cancelAll)

  return { welcome, countdown, skip: proceed }
}
