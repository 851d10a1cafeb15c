// Where the app goes from the start page. Every road ends on some page: the home tab, when nothing else opens.
import type { PageQuery } from '@/utils/route'
import { reasonOf } from '@/api/failure'
import { HEALTH_CARD_PRODUCT_PAGE, ONE_CARD_PRODUCT_PAGE, openHealthServiceCard, openOneCard } from '@/features/membership/serviceCards'
import { useUserStore } from '@/store/modules/user'
import { buildUrl } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'

/** Links that are out in the world still use the tabs' former routes. */
const TAB_ROUTES = {
  find: ['pages/service/service', 'pages/find/index'],
  health: ['pages/health/health', 'pages/health/index'],
  mine: ['pages/mine/mine', 'pages/mine/index'],
  shop: ['pages/shop/shop', 'pages/shop/index'],
}

const switchTab = (tab: string) => uni.switchTab({ url: `/pages/${tab}/index` })

/** A request that failed may have ended the session: the login page is then on its way. */
function fallBackToHome() {
  if (isLogin())
    switchTab('home')
}

const replacePage = (url: string) => uni.redirectTo({ url, fail: fallBackToHome })
const replaceAllPages = (url: string) => uni.reLaunch({ url, fail: fallBackToHome })

async function openJumpTarget(jumpUrl: string, open: (url: string) => unknown) {
  const url = `/${jumpUrl.replace(/^\/+/, '')}`
  const [tab] = Object.entries(TAB_ROUTES).find(([, routes]) => routes.some(route => url.includes(route))) ?? []
  let isOpened = true
  if (tab)
    switchTab(tab)
  else if (url.includes(ONE_CARD_PRODUCT_PAGE))
    isOpened = await openOneCard({ open, productPage: url })
  else if (url.includes(HEALTH_CARD_PRODUCT_PAGE))
    isOpened = await openHealthServiceCard({ open })
  else
    open(url)
  if (!isOpened)
    fallBackToHome()
}

async function signInWithLink(handedOver: { authId: string, authToken: string }, jumpUrl?: string) {
  const user = useUserStore()
  const formerId = storage.get('user-id')
  try {
    const answer = await user.tokenLogin(handedOver)
    if (!answer)
      return continueSession()
    storage.set('butler-id', answer.data.userId)
  }
  catch (failure) {
    if (!isLogin())
      return user.logout()
    // A toast is gone before the next page has loaded.
    await uni.showModal({ title: '温馨提示', content: `未能通过链接登录：${reasonOf(failure) || '请稍后重试'}`, showCancel: false })
    return continueSession()
  }
  // The tabs that are open still show the former user.
  if (formerId && formerId !== storage.get('user-id'))
    await uni.reLaunch({ url: '/pages/home/index' })
  return jumpUrl ? openJumpTarget(jumpUrl, replacePage) : switchTab('home')
}

async function continueSession(jumpUrl?: string) {
  const user = useUserStore()
  try {
    await user.getUserConfigAndLimit()
  }
  catch {
    return fallBackToHome()
  }
  if (jumpUrl)
    return openJumpTarget(jumpUrl, replaceAllPages)
  const hasNoHealthData = user.userInfo.watchType === -1 && user.signRecodeCount === 0
  return switchTab(hasNoHealthData ? 'home' : 'health')
}

export async function leadOn({ token, authId, jumpUrl, sharePhone, formType = '', inviteType }: PageQuery) {
  const user = useUserStore()
  if (token && authId) {
    await signInWithLink({ authId, authToken: token }, jumpUrl)
  }
  else if (user.token && user.authId && user.userId) {
    await continueSession(jumpUrl)
  }
  else if (sharePhone) {
    const invitation = { type: Number.parseInt(formType) || 0, invitePhone: sharePhone, sharePhone, inviteType: inviteType || '1' }
    uni.reLaunch({ url: buildUrl('/package-login/pages/login/index', invitation) })
  }
  else {
    switchTab('home')
  }
}
