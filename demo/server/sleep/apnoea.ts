import type { Night } from '../data/readings'

/** Where each level begins, from level 0, in pauses of breath in an hour. */
export const APNOEA_LEVELS = [0, 5, 15, 30]
export const APNOEA_NAMES = ['未见异常', '疑似轻度', '疑似中度', '疑似重度']

export const apnoeaLevelOf = ({ apnoeaIndex }: Night) => APNOEA_LEVELS.filter(start => apnoeaIndex >= start).length - 1
