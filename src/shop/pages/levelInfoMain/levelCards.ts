import type { MembershipLevelList } from '@/domain/membership/membership'
import { levelImage } from '@/domain/membership/membership'
import { toPercent } from '@/utils/numbers'

const BY_SERVICE = 1
const BY_POINTS = 2
const BY_AMOUNT = 3

/** What each level asks for, and how far the user is on his own. */
export function levelCards({ list, current, currentValue }: MembershipLevelList) {
  const value = Number.parseFloat(String(currentValue)) || 0
  const last = list.length - 1
  return list.map(({ level, levelName, type, signServiceName, conditionValue }, index) => {
    const isCurrent = level === current.level
    const isLast = index === last
    const next = isLast ? '' : current.nextText ?? ''
    const isByService = type === BY_SERVICE
    return {
      level,
      levelName,
      picture: levelImage(level),
      isCurrent,
      condition: type === BY_POINTS ? `${value}分` : type === BY_AMOUNT ? `达成金额${conditionValue}元` : '',
      text: level < current.level
        ? '当前我已高于该等级'
        : isCurrent ? isByService && isLast ? signServiceName ?? '' : next : isByService ? signServiceName ?? '' : '',
      /** Towards the next level, in percent. */
      progress: isCurrent && !isByService && !isLast ? toPercent(value / Number(current.nextValue) * 100) : undefined,
    }
  })
}

export type LevelCard = ReturnType<typeof levelCards>[number]
