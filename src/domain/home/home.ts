/** The built-in tools, and `link` for one that an operator has made. */
export const AppMenuType = {
  tongueDiagnosis: 1,
  cancerScreening: 2,
  selfTest: 3,
  oneCard: 4,
  professionalProgram: 5,
  link: 6,
  bodyComposition: 7,
  healthRights: 8,
  serviceActivities: 9,
  homeServiceOrders: 10,
  volunteers: 11,
  butlerAppointment: 14,
  healthServiceCard: 15,
} as const

export const MenuLinkType = { webPage: 1, miniProgram: 2, appPage: 3 } as const

export interface AppMenuItem {
  id: number
  name: string
  imgUrl: string
  type: number
  /** 1 built in, 0 made by an operator. Only those have the three fields below. */
  isDef: number
  linkType?: number
  linkAddress?: string | null
  originalId?: string | null
}

export interface AppMenuGroup {
  title: string
  appMenuList?: AppMenuItem[] | null
}

export interface AppMenuSetting {
  /** The tools on the home grid, in their order. */
  userMenu: AppMenuItem[] | null
  otherMenu: AppMenuItem[] | null
}

export const MOST_HOME_TOOLS = 8
const GUEST_TOOLS: number[] = [AppMenuType.butlerAppointment, AppMenuType.selfTest, AppMenuType.serviceActivities]

export function visibleTools(tools: AppMenuItem[], isSignedIn: boolean) {
  return isSignedIn ? tools.slice(0, MOST_HOME_TOOLS) : tools.filter(tool => GUEST_TOOLS.includes(Number(tool.type)))
}

export const BannerType = { article: 1, webPage: 5, product: 6, secondPage: 7, pointsShopOrWebPage: 10, miniProgram: 20, partnerRights: 30 } as const

export interface HomeBanner {
  id: number
  imgUrl: string
  bannerType: number
  title: string
  /** An article's rich text, a mini-programme's page, or the path that hands out a partner's token. */
  content?: string | null
  linkAddress?: string | null
  originalId?: string | null
  /** 1 shop goods, 2 points goods, 3 a signed service. */
  prodType?: number
  prodId?: number
  pageId?: number | null
}

export interface InvitedFriend {
  userName: string
  avatar: string
  /** 33: he has registered. Any other: he has begun to wear a watch. */
  type: number
  integral: number
}

export interface InvitePopupInfo {
  obtainIntegral: number
  list: InvitedFriend[] | null
}
