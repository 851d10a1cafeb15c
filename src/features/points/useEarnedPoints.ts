import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'

const SHOWN_MS = 2000
const LAYOUTS = { plain: 0, signIn: 1 }

/** The state of `integral-get-tips`: `announce` shows the points earned last, if the user has not been told yet, and says whether it did. */
export function useEarnedPoints() {
  const popup = reactive({ isShown: false, score: 0, dayIndex: 0, nextIntegral: 0, showType: LAYOUTS.plain })
  const timer = usePageTimer()
  const isPageShown = usePageShown()

  const close = () => void (popup.isShown = false)

  function show(content: Partial<typeof popup>, staysOpen = false) {
    Object.assign(popup, content, { isShown: true })
    timer.cancelAll()
    if (!staysOpen)
      timer.after(SHOWN_MS, close)
  }

  /** For points that the page knows of without asking. */
  const showScore = (score: number) => show({ score, showType: LAYOUTS.plain })

  async function announce(layout: keyof typeof LAYOUTS, { staysOpen = false } = {}) {
    // The back end tells of them once. Whoever has gone on sees them where he is next told.
    if (!isPageShown.value)
      return false
    try {
      const { data } = await ApiModel.main.getLastIntegral()
      if (!data || !(data.num > 0))
        return false
      show({ score: data.num, dayIndex: data.dayIndex, nextIntegral: data.nextNum, showType: LAYOUTS[layout] }, staysOpen)
      return true
    }
    catch (failure) {
      console.warn('获取积分记录失败', failure)
      return false
    }
  }

  return { popup, announce, showScore, close }
}
