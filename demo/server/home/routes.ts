/*
 * Answers the home page's requests: the tool menu and its settings, banners, the service list, the
 * popup about friends who joined, and two tokens. Each entry pairs a method and path with a
 * handler that reads what it needs from the call, such as `user`, `origin`, `body` or `params`.
 * The only state changed here is `toolChoices`, to which saving a menu appends a new entry.
 */
import type { Routes } from '../endpoint'
import type { AppMenuGroup, AppMenuSetting, InvitePopupInfo } from '@/domain/home/home'
import { open, refuse } from '../endpoint'
import { newsOfFriends } from '../points/points'
import { signServices } from '../services/signServices'
import { homeBanners } from './banners'
import { allTools, homeToolsOf, toolChoices } from './homeMenu'

export const home: Routes = {
  'POST appMenu/getAppMenuListV2': open(({ user, origin }): AppMenuGroup[] => [{ title: '健康工具', appMenuList: homeToolsOf(user, origin) }]),

  'POST appMenu/getUserAppMenuSetting': open(({ user, origin }): AppMenuSetting => {
    // Worked out first, because `otherMenu` is whatever remains of all tools once these ids are
    // taken out. No id appears in both lists.
    const userMenu = homeToolsOf(user, origin)
    return { userMenu, otherMenu: allTools(origin).filter(tool => !userMenu.some(({ id }) => id === tool.id)) }
  }),

  'POST appMenu/saveAppMenuSetting': ({ user, body }) => {
    // An empty array passes and records a choice of no tools.
    const rows: { menuId: number }[] = Array.isArray(body) ? body : refuse('参数错误')
    toolChoices.push({ personId: user.id, toolIds: rows.map(row => row.menuId) })
  },

  'GET customer/bannerImg/listNew': open(({ origin }) => homeBanners(origin)),
  'POST customer/bannerImg/checkBannerJump': ({ params, origin }) => homeBanners(origin).some(banner => banner.id === params.id),
  'GET partner/rights/token': open(() => ({ equity: 'pages/rights/index', userToken: 'demo-rights-token' })),

  'POST customer/sign/service/pushList': () => signServices,

  'POST customer/index/getInvitePopupInfo': ({ user }): InvitePopupInfo => {
    // Every piece of news must carry JSON in `extParam`, since parsing a missing one throws. Only
    // the avatar may be absent.
    const list = newsOfFriends(user).map(({ type, num, extParam }) => {
      const { inviteUserName, avatar } = JSON.parse(extParam!)
      return { userName: inviteUserName, avatar: avatar ?? '', type, integral: num }
    })
    // Starting from 0 lets an empty list give 0. Entries of 50 and 20 give 70.
    return { obtainIntegral: list.reduce((sum, { integral }) => sum + integral, 0), list }
  },

  'GET vis/getVisToken': ({ user }) => `demo-body-token-${user.id}`,
}
