// The two screens of an iPhone's Bluetooth settings on which a watch is forgotten, with a ring around what to tap.
import { colors } from '@/theme'
import { icon } from '../icons'
import { BOLD, box, CENTRED, svg, tag, text, WHITE } from '../svg'

const { ink, low, danger } = colors

const ring = (x: number, width: number) => tag('rect', { x, 'y': 92, width, 'height': 72, 'rx': 36, 'fill': 'none', 'stroke': danger.deep, 'stroke-width': 5 })

function screen(title: string, ...row: string[]) {
  return svg(620, 196, box(0, 0, 620, 196, 0, colors.ground), text(title, 310, 54, 30, ink.DEFAULT, { ...BOLD, ...CENTRED }), box(20, 82, 580, 92, 18, WHITE), ...row)
}

export function forgetStep(words: string) {
  const name = words.includes('huawei') ? 'HUAWEI xx xx xx' : '我的手表'
  return words.endsWith('1')
    ? screen('蓝牙', text(name, 48, 139, 30, ink.DEFAULT), text('已连接', 410, 138, 28, ink.soft), icon('tabler:info-circle', [552, 128, 44], low.deep), ring(516, 72))
    : screen(name, text('忽略此设备', 60, 139, 30, low.deep), ring(32, 206))
}
