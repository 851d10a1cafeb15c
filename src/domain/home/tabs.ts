function tab(page: string, text: string, icon = page) {
  return {
    pagePath: `pages/${page}/index`,
    text,
    iconPath: `/static/tabbar/icon_${icon}_unselected.png`,
    selectedIconPath: `/static/tabbar/icon_${icon}_selected.png`,
  }
}

export const tabs = [
  tab('home', '健康服务'),
  tab('find', '健康发现', 'service'),
  tab('health', '健康管理'),
  tab('shop', '健康商城'),
  tab('mine', '个人中心'),
]

/** The shop tab stands while the shop or the points shop is switched on, which only the number 1 means. */
export function shownTabs(switches: { storeStatus?: unknown, jfStatus?: unknown }) {
  const hasShop = switches.storeStatus === 1 || switches.jfStatus === 1
  return tabs.filter(tab => hasShop || tab.pagePath !== 'pages/shop/index')
}
