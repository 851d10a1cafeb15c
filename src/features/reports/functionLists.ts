import { isOwn } from '@/features/account/personOf'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'

const LISTS = ['health-monitor-view-type', 'intelligent-view-type'] as const

/** What the person's device measures, as the health tab has last heard: of the user himself, and of the one whom it shows. */
function typesOf(userId: number) {
  if (storage.get('view-type-person') === userId)
    return LISTS.flatMap(key => storage.get(key) ?? []).map(({ type }) => type)
  return isOwn(userId) ? LISTS.flatMap(key => appCache.get(key) || []) : []
}

/** The cards of what the person's device measures; all of them where that isn't known. */
export function keepMeasured<Card extends { sourceType: string }>(cards: Card[], userId: number) {
  const types = typesOf(userId)
  return types.length ? cards.filter(({ sourceType }) => types.includes(sourceType)) : cards
}
