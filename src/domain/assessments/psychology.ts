import { isMale } from '@/domain/account/user'

export interface PsychTestRecord {
  id: number
  /** Its key: the back end deletes a result by this. */
  randomId: string
  userId: number
  /** 1 to 12. */
  type: number
  /** 1 man, 2 woman; 0 or none when it was not recorded. */
  sex?: number | null
  score: number
  level: string
  /** The findings, joined by ",", of a test that gives a woman no score. */
  info?: string | null
  createTime: string
}

/** The kinds of psychological self-tests by `type`, which counts from 1. */
export const PSYCH_TEST_NAMES = ['更年期', '抑郁情绪', '强迫症状', '人际敏感', '焦虑情绪', '偏执思维', '身体不适', '恐怖症状', '冲动情绪', '思维异常', '生活不适', '性商']

const CLIMACTERIC_TEST = 1
export const SEXUAL_TEST = 12
/** They have questions of their own for men and for women. */
const isTestBySex = (type: number) => type === CLIMACTERIC_TEST || type === SEXUAL_TEST

export function psychTestTitle({ type, sex }: Pick<PsychTestRecord, 'type' | 'sex'>) {
  const forWhom = isTestBySex(type) ? isMale(sex) ? '(男)' : '(女)' : ''
  return `${PSYCH_TEST_NAMES[type - 1] ?? ''}自测${forWhom}`
}

/** Line by line. */
export function psychTestResults({ type, sex, score, level, info }: Pick<PsychTestRecord, 'type' | 'sex' | 'score' | 'level' | 'info'>) {
  if (type !== SEXUAL_TEST || isMale(sex))
    return [`${score}分 | ${level}`]
  return Number(sex) === 2 && info ? info.split(',') : []
}
