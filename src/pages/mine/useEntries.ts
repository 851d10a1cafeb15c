/*
 * Turns taps on the mine tab into navigation, and hands the page what it needs to show the
 * entries. Most taps pass through one login prompt, which holds a guest back. Entries without a
 * path run an action found by their key. The device ref decides whether 'wear' is listed, and
 * supplies the user for the ranking page.
 */
import type { Ref } from 'vue'
import type { Entry } from './entries'
import type { HealthMainInfo } from '@/domain/vitals/healthIndex'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoginPrompt } from '@/components/frame/LoginPrompt/useLoginPrompt'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { functionEntries } from './entries'
import { useScan } from './useScan'

/** Where the taps of the mine tab lead. */
export function useEntries(device: Ref<HealthMainInfo | undefined>) {
  const loginPrompt = useLoginPrompt()
  const openSignedIn = (path: string, query?: object) => loginPrompt.whenSignedIn(() => openPage(path, query))

  const { trigger: openOrganization } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    // Taken before the request, so that an answer arriving after the user has left does not open a
    // page over another one.
    const page = watchTopPage()
    try {
      const { data } = await ApiModel.main.getMyOrganizationInfo()
      if (!page.isStillThere())
        return
      // An empty or absent authCode means no organisation yet, and leads to the page where one is
      // chosen.
      if (data?.authCode)
        openPage('/setting/pages/organization/organization', { isBind: false })
      else
        openPage('/setting/pages/changeOrganization/changeOrganization', { isChange: 1 })
    }
    catch (failure) {
      console.warn('获取所属机构失败', failure)
    }
    finally {
      // Runs after the early return and after a failure too; otherwise the entry would stay dead.
      unlock()
    }
  })

  const actions: Record<string, () => unknown> = {
    // The id is read at the tap, not at setup, so it is the one stored by then.
    record: () => openSignedIn('/package-health-self/pages/healthRecordMain/healthRecordMain', { userId: storage.get('userId') }),
    // A guest gets a toast here instead of the login prompt.
    wear: () => isLogin() ? openPage('/package-mine/pages/wear-mgmt/index') : toast('请先登录'),
    organization: () => loginPrompt.whenSignedIn(openOrganization),
    scanQr: useScan(),
  }

  return {
    loginPrompt,
    functions: computed(() => functionEntries.filter(({ key }) => key !== 'wear' || device.value?.deviceType !== 'U32')),
    open: {
      // The path wins: an action under the key of an entry with a path would never run.
      entry: ({ key, path }: Entry) => path ? openSignedIn(path) : actions[key](),
      profile: () => openSignedIn('/package-health-self/pages/improve-user-info/index'),
      rights: () => openSignedIn('/setting/pages/mineRights/mineRights'),
      points: () => openSignedIn('/setting/pages/myIntegral/myIntegral'),
      ranking: () => openSignedIn('/program/pages/healthRank/healthRank', { userInfo: device.value?.user }),
      /** Signing out clears what is left of a session, and ends on the login page. */
      login: () => useUserStore().logout(),
    },
  }
}
