interface LevelLook {
  text: string
  pill: string
}

const GOOD = { text: 'text-good-deep', pill: 'border-good tint-good' }
const MEDIUM = { text: 'text-caution-deep', pill: 'border-caution tint-caution' }
const HIGH = { text: 'text-high-deep', pill: 'border-high bg-caution-soft text-high-deep' }
const VERY_HIGH = { text: 'text-danger-deep', pill: 'border-danger tint-danger' }

const looks: Record<string, LevelLook> = { 零风险: GOOD, 低风险: GOOD, 中风险: MEDIUM, 高风险: HIGH, 很高风险: VERY_HIGH, 超高风险: VERY_HIGH }

/** By the level's name, as the back end gives it. One that is not known has no colour. */
export const riskLook = (level: string): LevelLook => looks[level] ?? { text: 'text-ink', pill: 'border-line bg-ground text-ink' }
