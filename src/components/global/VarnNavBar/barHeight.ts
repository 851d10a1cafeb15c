import { getPhoneProfile } from '#phone/profile'

/** In px. */
export function measureNavBar() {
  const { platform, statusBarHeight } = getPhoneProfile()
  const rowHeight = platform === 'android' ? 50 : 45
  return { statusBarHeight, rowHeight, navBarHeight: statusBarHeight + rowHeight }
}
