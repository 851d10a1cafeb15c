import { storage } from '@/utils/storage'

/** The cards of what the person's device measures; all of them before the health tab has stored that. */
export function keepMeasured<Card extends { sourceType: string }>(cards: Card[]) {
  const types = (['health-monitor-view-type', 'intelligent-view-type'] as const).flatMap(key => storage.get(key) ?? []).map(({ type }) => type)
  return types.length ? cards.filter(({ sourceType }) => types.includes(sourceType)) : cards
}
