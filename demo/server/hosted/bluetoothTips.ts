/*
 * Holds the fixed help page for a watch that will not connect, four steps in the order to try
 * them.
 */
import type { Document } from './layout'
import { prose } from '../data/prose'

export const bluetoothTips: Document = {
  title: '手表连不上怎么办',
  banner: { icon: 'watch', subtitle: '按顺序试一试' },
  body: prose(`
    # 1. 看看手表
    确认手表有电、已开机，并把它放在手机旁边。
    # 2. 看看手机
    打开手机蓝牙，并允许本应用使用蓝牙。安卓手机还需要打开定位。
    # 3. 断开其他手机
    手表同一时间只能连接一部手机。苹果手机请在“设置”的“蓝牙”中找到手表，选择“忽略此设备”。
    # 4. 重新连接
    关闭手机蓝牙再打开，回到“健康物联”，点击手表下方的“蓝牙已断开”。
    > 仍然连不上？请重启手表和手机，或联系您的健康管家。`),
}
