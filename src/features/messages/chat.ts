import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'

/** Opens the user's conversation with a member of the staff: a butler, or the shop's service. */
export function openStaffChat(staffId: number | string) {
  openPage('/chat/pages/index/index', { conversationID: `C2C${envConfig.adminIdStr}${staffId}` })
}
