import type { SignInDay } from './tasks'
import { IntegralTaskType } from './tasks'

export interface SignInRecord {
  /** 1 once the user has signed in today. */
  hasFinish?: number | null
  ruleInfoVos?: SignInDay[] | null
}

export interface UserIntegralInfo {
  balance?: number | null
  sign?: SignInRecord | null
}

export interface IntegralTab {
  name: string
  modelType: number
}

/** The `modelType` of the tab that lists the ways to use points. Every other tab lists tasks. */
export const USES_TAB = 4

export interface IntegralUseEntry {
  /** 1 for points, 2 for points and cash, 3 for cash. */
  type: number
  name: string
  info: string
}

export interface IntegralTrans {
  /** Numbered like the tasks. */
  type: number
  typeName: string
  /** Below 0 when points were spent. */
  num: number
  createTime: string
  /** JSON text. */
  extParam?: string | null
}

/** The points that were earned last. The back end tells of them once. */
export interface LastIntegral {
  num: number
  /** The days signed in without a gap. */
  dayIndex: number
  /** What tomorrow's sign-in brings. */
  nextNum: number
}

export function transactionLabel({ type, typeName, extParam }: IntegralTrans) {
  if (type !== IntegralTaskType.InviteToRegister || !extParam)
    return typeName
  try {
    const { inviteUserName } = JSON.parse(extParam)
    return inviteUserName ? `邀请${inviteUserName}注册用户` : typeName
  }
  catch (failure) {
    console.warn('解析邀请信息失败:', failure)
    return typeName
  }
}
