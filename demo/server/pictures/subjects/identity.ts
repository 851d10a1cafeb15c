// What a volunteer has uploaded with his application. The card belongs to nobody.
import { icon } from '../icons'
import { BOLD, box, CENTRED, circle, svg, text, WHITE } from '../svg'
import { amber, blue, coral } from '../tones'

function card(...content: string[]) {
  return svg(860, 540, box(0, 0, 860, 540, 36, blue.soft), ...content, text('演示样本', 430, 500, 32, blue.deep, CENTRED))
}

/** By the words of their file names. */
export const identityPictures: [words: string, draw: () => string][] = [
  ['card face side', () => card(
    ...['姓名  陈建国', '性别  男', '住址  杭州市西湖区', '号码  ****'].map((line, index) => text(line, 60, 120 + index * 90, 40, blue.deep)),
    box(560, 70, 240, 320, 12, WHITE),
    icon('old-man-light', [680, 240, 220]),
  )],
  ['card emblem side', () => card(circle(170, 170, 90, coral.soft), circle(170, 170, 64, amber.mid), text('居民身份证', 520, 200, 64, blue.deep, { ...BOLD, ...CENTRED }), text('签发机关  演示公安局', 430, 380, 36, blue.deep, CENTRED))],
  ['one inch photo', () => svg(295, 413, box(0, 0, 295, 413, 0, WHITE), icon('old-man-light', [147, 226, 260]))],
]
