import { imgUrl } from '@/utils/envConfig'

export interface UserLevelInfo {
  /** 1 to 8. */
  level: number
  levelName: string
  /** What counts towards the level: 1 a signed service, 2 points, 3 yuan spent. */
  type: number
  /** The values may arrive as texts. */
  currentValue?: number | string | null
  nextValue?: number | string | null
  /** The signed service that was bought. */
  currentBuy?: string | null
  nextText?: string | null
  nextLevel?: number | null
}

const BY_POINTS = 2
const BY_AMOUNT = 3
const LEVEL_WORDS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight']

/** Empty for a level that has no picture. */
export function levelImage(level: number) {
  const word = LEVEL_WORDS[level - 1]
  return word ? `${imgUrl}/WeChat/images/icon_mine_level_${word}.png` : ''
}

/** What the member has reached, as a figure and the words around it. */
export function levelStanding({ type: sentType, currentValue, currentBuy }: UserLevelInfo) {
  const type = Number(sentType)
  if (type === BY_POINTS)
    return { before: '', figure: currentValue ?? 0, after: '累计积分' }
  if (type === BY_AMOUNT)
    return { before: '达成金额', figure: currentValue ?? 0, after: '元' }
  return { before: '已购', figure: currentBuy ?? '', after: '' }
}

/** The way to the next level in percent; nothing at the top, or where no figure leads there. */
export function levelProgress({ type, level, nextLevel, currentValue, nextValue }: UserLevelInfo) {
  if (![BY_POINTS, BY_AMOUNT].includes(Number(type)) || (nextLevel ?? level) === level)
    return undefined
  const percent = Number(nextValue) ? Number(currentValue) / Number(nextValue) * 100 : 0
  return Math.min(100, Math.max(0, percent || 0))
}

/** How many codes of one service (`codeType`) or of one article (`goodsId`, `name`) the user holds. */
export interface RightsCountRow {
  codeType?: number
  goodsId?: number
  name?: string
  unUse: number
  total: number
}

export interface RightsSummary {
  count: number
  serviceProd: RightsCountRow[] | null
  otherProd: RightsCountRow[] | null
}

export const SERVICE_NAMES: Record<number, string | undefined> = { 1: '尿酸', 2: '血脂', 3: 'AI舌诊', 5: 'AI防癌', 6: '三甲一卡通', 7: '血糖', 8: 'Vantor' }

/** Up to four services for the level block. A single one makes no row of cards. */
export function rightsCards(summary?: RightsSummary) {
  const services = summary?.serviceProd ?? []
  return (services.length > 1 ? services.slice(0, 4) : [])
    .map(({ codeType = 0, unUse, total }) => ({ name: SERVICE_NAMES[codeType] ?? '', unUse, total }))
}

export interface MembershipLevel {
  level: number
  levelName: string
  /** See `UserLevelInfo`. */
  type: number
  signServiceName?: string | null
  conditionValue?: number | string | null
}

export interface MembershipLevelList {
  list: MembershipLevel[]
  current: Pick<UserLevelInfo, 'level' | 'type' | 'nextText' | 'nextValue'>
  currentValue?: number | string | null
}
