import type { OsaDayRecord } from '@/domain/sleep/sleepAnswers'
import { colors } from '@/theme'

/** `turn` points to the middle of the level's arc, in degrees clockwise from straight up. Caption and range are worded apart on purpose. */
export const apnoeaLevels = [
  { name: '未见异常', range: 'AHI＜5', caption: 'AHI＜5', color: colors.good.DEFAULT, turn: 260.5 },
  { name: '疑似轻度', range: '5≤AHI≤15', caption: '5≤AHI＜15', color: colors.accent.DEFAULT, turn: 326.5 },
  { name: '疑似中度', range: '15≤AHI≤30', caption: '15≤AHI＜30', color: colors.caution.DEFAULT, turn: 32.5 },
  { name: '疑似重度', range: 'AHI＞30', caption: 'AHI＞30', color: colors.danger.DEFAULT, turn: 99.5 },
]

/** Where the pointer stands, and what the middle of the dial says. A level in between counts as the next one up. */
export function apnoeaReadingOf({ osaRiskLevel, osaRiskDesc }: OsaDayRecord) {
  const given = Number.parseFloat(String(osaRiskLevel))
  const isKnown = Number.isFinite(given)
  const { turn, caption } = apnoeaLevels[isKnown ? Math.min(3, Math.max(0, Math.ceil(given))) : 0]
  return { turn, caption: isKnown ? caption : '—', description: osaRiskDesc ?? '' }
}
