const operations = {
  navigateTo: (url: string) => uni.navigateTo({ url }),
  redirectTo: (url: string) => uni.redirectTo({ url }),
  reLaunch: (url: string) => uni.reLaunch({ url }),
  switchTab: (url: string) => uni.switchTab({ url }),
}

export type StackOperation = keyof typeof operations

interface WaysBack {
  backPage: string
  backNavigateType: StackOperation
  backHomePage: string
  backHomeNavigate: StackOperation
}

/** A page that was opened from a link has nothing under it: its way back leads home. */
export function goBack(isOnlyPage: boolean, ways: WaysBack) {
  const route = isOnlyPage ? ways.backHomePage : ways.backPage
  const operation = isOnlyPage ? ways.backHomeNavigate : ways.backNavigateType
  if (route)
    operations[operation](`/${route}`)
  else
    uni.navigateBack()
}
