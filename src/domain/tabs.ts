/**
 * Builds the list of tabs, whose icons are named after the page unless, as for `find`, another
 * name is given.
 */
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
