import { BloodFatIndex } from '@/domain/vitals/metricCodes'

/** By their index. `suffix` follows "avg", "max" and "min" in the statistics. */
export const comparedFats = [
  { index: BloodFatIndex.Tc, key: 'tc', suffix: 'Tc', name: '总胆固醇' },
  { index: BloodFatIndex.Tg, key: 'tg', suffix: 'Tg', name: '甘油三酯' },
  { index: BloodFatIndex.Hdl, key: 'hdl', suffix: 'Hdl', name: '高密度脂蛋白' },
  { index: BloodFatIndex.Ldl, key: 'ldl', suffix: 'Ldl', name: '低密度脂蛋白' },
] as const
