/*
 * Supplies the words of the three-step blood lipid guide and leaves layout and numbering to
 * `longGuide`.
 */
import { longGuide } from './calibrationGuides'

export function bloodFatGuide() {
  return longGuide(['高血脂健康管理', '三分钟，看清四项血脂'], 'anatomical-heart', [
    ['填写化验结果', '准备好最近一次血脂化验单，', '照着填写四个数值。'],
    ['得到评估报告', '马上知道哪一项偏高，', '以及风险有多大。'],
    ['按方案调整', '报告附有饮食和运动建议，', '三个月后再来复查。'],
  ], ['评估结果不能代替诊断。', '正在服药的，请遵医嘱。'])
}
