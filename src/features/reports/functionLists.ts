import { isOwn } from '@/features/account/personOf'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'

const LISTS = ['health-monitor-view-type', 'intelligent-view-type'] as const

/** What the person's device measures, as the health tab has last heard. Of the family it keeps only the one whom it shows. */
function typesOf(userId: number) {
  if (isOwn(userId))
    return LISTS.flatMap(key => appCache.get(key) || [])
  return storage.get('view-type-person') === userId ? LISTS.flatMap(key => storage.get(key) ?? []).map(({ type }) => type) : []
}

/** The cards of what the person's device measures; all of them where that isn't known. */
export function keepMeasured<Card extends { sourceType: string }>(cards: Card[], userId: number) {
  const types = typesOf(userId)
  return types.length ? cards.filter(({ sourceType }) => types.includes(sourceType)) : cards
}
