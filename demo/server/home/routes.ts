import type { Routes } from '../endpoint'
import type { AppMenuGroup, AppMenuSetting, InvitePopupInfo } from '@/domain/home/home'
import { MOTHER } from '../data/people'
import { open, refuse } from '../endpoint'
import { picture } from '../pictures/address'
import { signServices } from '../services/signServices'
import { table } from '../state'
import { homeBanners } from './banners'
import { allTools, homeToolsOf, toolChoices } from './homeMenu'

/** Points for invitations. The inviter is told of each once. */
const inviteRewards = table(() => [
  { inviter: MOTHER, userName: '王桂芳', avatar: picture('avatar', 'woman-white-hair-light'), type: 33, integral: 50 },
  { inviter: MOTHER, userName: '赵德明', avatar: picture('avatar', 'old-man-medium-light'), type: 34, integral: 100 },
].map(reward => ({ ...reward, isTold: false })))

export const home: Routes = {
  'POST appMenu/getAppMenuListV2': open(({ user, origin }): AppMenuGroup[] => [{ title: '健康工具', appMenuList: homeToolsOf(user, origin) }]),

  'POST appMenu/getUserAppMenuSetting': open(({ user, origin }): AppMenuSetting => {
    const userMenu = homeToolsOf(user, origin)
    return { userMenu, otherMenu: allTools(origin).filter(tool => !userMenu.some(({ id }) => id === tool.id)) }
  }),

  'POST appMenu/saveAppMenuSetting': ({ user, body }) => {
    const rows: { menuId: number }[] = Array.isArray(body) ? body : refuse('参数错误')
    toolChoices.push({ personId: user.id, toolIds: rows.map(row => row.menuId) })
  },

  'GET customer/bannerImg/listNew': open(({ origin }) => homeBanners(origin)),
  'POST customer/bannerImg/checkBannerJump': ({ params, origin }) => homeBanners(origin).some(banner => banner.id === params.id),
  'GET partner/rights/token': open(() => ({ equity: 'pages/rights/index', userToken: 'demo-rights-token' })),

  'POST customer/sign/service/pushList': () => signServices,

  'POST customer/index/getInvitePopupInfo': ({ user }): InvitePopupInfo => {
    const list = inviteRewards.filter(reward => reward.inviter === user.id && !reward.isTold)
    list.forEach(reward => reward.isTold = true)
    return { obtainIntegral: list.reduce((sum, reward) => sum + reward.integral, 0), list }
  },

  'GET vis/getVisToken': ({ user }) => `demo-body-token-${user.id}`,
}
