import { defaultAvatar } from '@/features/account/avatar'
import { buildInviteLink, InviteType } from '@/features/account/inviteLink'
import { buildUrl } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'

/** The signed-in user's invitation, from his stored record. A guest has none. */
export function readInvitation() {
  const user = readUserInfoBean()?.user
  if (!user?.phone)
    return undefined
  const { name, phone, sex, avatarUrl } = user
  return {
    name,
    avatarUrl: avatarUrl || defaultAvatar(sex),
    shownPhone: phone.length === 11 ? `${phone.slice(0, 3)}****${phone.slice(7)}` : phone,
    link: buildInviteLink(phone, InviteType.person),
    shareCard: { title: `${name}邀请您注册，快去注册吧`, path: buildUrl('/pages/start/start', { sharePhone: phone, type: 1, formType: 2 }) },
  }
}
