/** The model codes of the Bluetooth watches, by the family that speaks one protocol. */
export const WATCH_MODELS = {
  t1: ['J2203', '2203', 'T1', 'Q2', 'Q3', 'Q5'],
  x3: ['X3'],
  veepoo: ['X5', 'ET620'],
  huawei: ['HUAWEI_10', 'HUAWEI-H9D20'],
} as const

export type WatchFamily = keyof typeof WATCH_MODELS
