/*
 * Answers for a user's own butler, for a butler's public business card and for joining a butler.
 * The card is `open`, so it needs no signed-in user.
 */
import type { ButlerCard } from '@/domain/membership/businessCard'
import type { Steward } from '@/domain/membership/butler'
import type { Routes } from '~demo/server/endpoint'
import { open, refuse } from '~demo/server/endpoint'
import { butlerById, butlerOf } from './butlers'

export const butlerRoutes: Routes = {
  'GET customer/steward/list/:type': ({ user }): Steward[] => {
    const butler = butlerOf(user)
    if (!butler)
      return []
    // Takes the card and the address out, so the answer carries neither.
    const { card, homeAddr, ...steward } = butler
    return [steward]
  },

  'POST marketing/mobile/user/card/findButlerCardDetail': open(({ params }): ButlerCard => {
    const { card, realname, gender, avatar } = butlerById(params.id) ?? refuse('名片不存在或已停用')
    return { ...card, butlerName: realname, gender: String(gender), avatarUrl: avatar }
  }),

  'POST v2/user/marketing/userbutler/add': ({ user, params }) => {
    const butler = butlerById(params.butlerId) ?? refuse('该管家暂不接受新用户')
    // `userId` on a person holds the id of their butler. One who has a butler keeps him, because
    // the refusal throws before the assignment.
    if (user.userId)
      refuse('您已有专属管家')
    user.userId = butler.id
  },
}
