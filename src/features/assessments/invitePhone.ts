import { globalData } from '@/store/globalData'
import { readUserInfoBean } from '@/utils/session'

/**
 * Whose phone the cards of a test's pages carry from here on: that of the link that led here, or else the user's own.
 * `sharePhone` counts only for a visitor, and only where the page passes it on.
 */
export function takeInvitePhone({ invitePhone, sharePhone }: { invitePhone?: string, sharePhone?: string } = {}) {
  globalData.invitePhone = invitePhone || readUserInfoBean()?.user?.phone || sharePhone || ''
  return globalData.invitePhone
}
