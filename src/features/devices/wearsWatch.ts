import { isOwn } from '@/features/account/personOf'
import { useUserStore } from '@/store/modules/user'
import { readUserInfoBean } from '@/utils/session'

/** Right after a sign-in the stored record does not say yet whether the user has a watch. Of a member it is always asked, and may fail. */
export async function wearsWatch(userId?: number | string) {
  const known = isOwn(userId) ? readUserInfoBean()?.demonstrate : undefined
  const demonstrate = known ?? (await useUserStore().getUserSettings(isOwn(userId) ? {} : { id: userId })).data?.demonstrate
  return String(demonstrate) === '0'
}
