/*
 * Supplies the words of the three-step glucose sensor guide; `longGuide` does the drawing.
 */
import { longGuide } from './calibrationGuides'

export function glucoseMonitorGuide() {
  return longGuide(['动态血糖仪', '不扎手指，全天了解血糖'], 'drop-of-blood', [
    ['佩戴传感器', '贴在上臂外侧，', '一枚可以连续使用14天。'],
    ['在爱看中激活', '注册爱看账号，按提示连接传感器。'],
    ['授权同步数据', '点击下方按钮，同意授权后，', '就能在这里查看血糖和报告。'],
  ], ['读数与身体感受不符时，', '请用指尖血糖仪复测。'])
}
