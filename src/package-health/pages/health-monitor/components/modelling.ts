/*
 * Builds a notice with only a confirm button that explains when the chosen sign, uric acid or
 * blood lipids, gets its values.
 */
import type { ShowModalOptions } from '@/hooks/useModalPromise'

/** The dialog behind "建模说明". */
export function modellingNotice(sign: '尿酸' | '血脂'): ShowModalOptions {
  const lines = [
    '1、建模期间，累计有效佩戴满72小时；',
    `2、建模完成后，每天18:00至第二天6:00期间，佩戴时长累计满6小时，APP出具${sign}值；`,
    `3、${sign}值每天7：00出值。本次值为前一天18:00到当天早上6:00${sign}平均值。`,
  ]
  return { content: lines.join('\n'), showCancel: false, alignStyle: 'left' }
}
