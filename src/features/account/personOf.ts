import type { UserProfile } from '@/domain/account/user'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'

type PersonId = number | string | undefined

/** Whether a page that was opened for this person is the user's own, as one without an id is. */
export const isOwn = (userId: PersonId) => !Number(userId) || Number(userId) === storage.get('user-id')

/** Whose sex, watch and body say what a reading means: a member's own, never the user's. */
export async function profileOf(userId: PersonId): Promise<Partial<UserProfile>> {
  if (isOwn(userId))
    return appCache.get('user-info') || {}
  return (await useUserStore().getUserSettings({ id: userId, loading: false })).data?.user ?? {}
}
