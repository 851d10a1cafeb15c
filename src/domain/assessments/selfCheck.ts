import type { Sex } from '@/domain/account/user'

export interface SelfCheckRecord {
  id: number
  symptomCount: number
  createTime: string
}

interface Named {
  name: string
}

/** One tab of a self-check's result, compared with the check before it. */
export interface SymptomGroup {
  name: string
  count: number
  /** New, still there and gone. */
  addList: Named[]
  hasList: Named[]
  delList: Named[]
}

/** A direction of conditioning: a bar, and the causes that were found. */
export interface AdviceItem {
  name: string
  count: number
  allCount: number
  optionList: string[]
}

export interface SelfCheckResult {
  userInfo: {
    /** Null when the result belongs to nobody yet. */
    userId: number | null
    avatarUrl: string | null
    sex: Sex
    userName: string | null
    age: number | null
    height: number | null
    weight: number | null
  }
  typeList: SymptomGroup[]
  symptomList: AdviceItem[]
}

/** The back end may send null for a list without entries. */
export function withLists(result: SelfCheckResult): SelfCheckResult {
  const typeList = (result.typeList ?? []).map(group => ({ ...group, addList: group.addList ?? [], hasList: group.hasList ?? [], delList: group.delList ?? [] }))
  const symptomList = (result.symptomList ?? []).map(item => ({ ...item, optionList: item.optionList ?? [] }))
  return { ...result, typeList, symptomList }
}
