/*
 * Joins the content of the home tab with what its taps do, in one object for the page. Taps that
 * need an account go through `loginPrompt.whenSignedIn`; tools and banners also share one guard,
 * which stays locked until the opening has ended. The lock is taken inside the sign-in callback,
 * so a tap that only brings up the prompt does not hold it.
 */
import type { HealthTile } from './healthTiles'
import type { AppMenuItem, HomeBanner } from '@/domain/home/home'
import type { SignServiceOffer } from '@/domain/services/signService'
import { onShow } from '@dcloudio/uni-app'
import { useLoginPrompt } from '@/components/frame/LoginPrompt/useLoginPrompt'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { openPendingPushPage } from '@/services/push'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { needsAccount, openBanner } from './bannerActions'
import { openTool } from './toolActions'
import { useHomeContent } from './useHomeContent'

export function useHome() {
  onShow(openPendingPushPage)

  const loginPrompt = useLoginPrompt()
  const openSignedIn = (path: string, query?: object) => loginPrompt.whenSignedIn(() => openPage(path, query))

  // Some tools and banners ask the server first: a second tap meanwhile must not open a second page.
  const { trigger: follow } = useSubmitGuard(async ({ lock, unlock }, open: () => Promise<void>) => {
    lock()
    // `finally` unlocks after a failure too, or one failed request would block every later tool
    // and banner.
    await open().finally(unlock)
  })

  function tapBanner(banner: HomeBanner) {
    const open = () => follow(() => openBanner(banner))
    return needsAccount(banner) ? loginPrompt.whenSignedIn(open) : open()
  }

  return {
    ...useHomeContent(),
    loginPrompt,
    tapBanner,
    tapTool: (tool: AppMenuItem) => loginPrompt.whenSignedIn(() => follow(() => openTool(tool))),
    editTools: () => openPage('/health/pages/healthToolsMain/healthToolsMain'),
    consultButler: () => openSignedIn('/setting/pages/majordom/majordom'),
    openService: ({ id }: SignServiceOffer) => openPage('/setting/pages/signProjectDetail/signProjectDetail', { id }),
    openAllServices: () => openSignedIn('/setting/pages/chooseSignProject/chooseSignProject'),
    askAiButler: (msg?: string) => openSignedIn('/package-health-self/pages/ai-butler-agent/index', { msg }),
    // The id is read at each tap, because the user may have signed in since the tab was set up.
    openTile: ({ page, isPersonal }: HealthTile) => openSignedIn(page, isPersonal ? { userId: storage.get('userId') } : {}),
  }
}
