/*
 * Describes the four blood fats as plain data: the key of their values, the code of their type,
 * and the texts shown with them.
 */
import type { BloodFatKey } from '@/domain/vitals/vitalSigns'
import { BloodFatType } from '@/domain/vitals/metricCodes'

export interface BloodFat {
  key: BloodFatKey
  name: string
  bloodFatType: BloodFatType
  abnormalLabel: string
  /** What "重点提示" says. */
  hint: string
}

/**
 * `abnormalLabel` names the side that counts as abnormal: too high for three of them, but too low
 * for HDL, where a low value is the risk.
 */
export const bloodFats: BloodFat[] = [
  {
    key: 'tc',
    name: '总胆固醇(TC)',
    bloodFatType: BloodFatType.Tc,
    abnormalLabel: '偏高',
    hint: '胆固醇(TC)可作为动脉粥样硬化。冠心病等疾病的患病风险评估指标依据。',
  },
  {
    key: 'tg',
    name: '甘油三酯(TG)',
    bloodFatType: BloodFatType.Tg,
    abnormalLabel: '偏高',
    hint: '甘油三酯(TG)可作为冠心病、脑血栓、胰腺炎等疾病的风险评估指标依据。',
  },
  {
    key: 'hdl',
    name: '高密度脂蛋白(HDL)',
    bloodFatType: BloodFatType.Hdl,
    abnormalLabel: '偏低',
    hint: '高密度脂蛋白胆固醇（HDL-C）水平降低是公认的主要心血管危险因素之一，是评估未来粥样硬化心血管疾病风险的重要指标依据。',
  },
  {
    key: 'ldl',
    name: '低密度脂蛋白(LDL)',
    bloodFatType: BloodFatType.Ldl,
    abnormalLabel: '偏高',
    hint: '低密度脂蛋白胆固醇(LDL-C)是公认的动脉粥样硬化致病性危险因素，同时也是防治此类疾病的主要降脂靶点，LDL-C水平是否达标是动脉粥样硬化性心血管疾病防治的关键环节。',
  },
]
