// The long pictures that present the self-tests. They stand over the buttons that start them.
import type { Step } from './calibrationGuides'
import { longGuide } from './calibrationGuides'

/**
 * Three cards of two lines and one of a single line: 292 + 3 * 248 + 196 leaves the caution at
 * 1232 and makes the picture 1404 high.
 */
const SELF_CHECK: Step[] = [
  ['想想最近两周', '身体、睡眠和习惯，', '有哪些不舒服。'],
  ['点选症状', '有的打勾，没有就跳过，', '两分钟就能做完。'],
  ['看看变化', '和上一次相比，', '哪些是新增的，哪些已经改善。'],
  ['照着调理', '了解从哪里开始改进。'],
]

const SURVEY: Step[] = [
  ['回答几个问题', '照平时的情况选，', '没有对错。'],
  ['马上看结果', '哪些做得好，', '哪些可以改进。'],
  ['过些天再测', '记录都会留着，', '看看自己的进步。'],
]

const RISKS: Step[] = [
  ['三步问卷', '基础情况、生活方式、', '生活态度。'],
  ['四份报告', '高血压、糖尿病、', '冠心病和脑卒中的风险。'],
  ['对照建议', '每个回答都有解析，', '知道怎样降低风险。'],
]

/**
 * The second and fourth steps have one line each, so their cards are 52 shorter than the others;
 * `longGuide` closes up the space by itself.
 */
const CONSTITUTION: Step[] = [
  ['怕冷还是怕热', '每个人的体质不一样，', '吃什么、怎么动也不一样。'],
  ['回答十几道题', '照最近一年的感觉选。'],
  ['找到您的体质', '六种体质各得多少分，', '一看就明白。'],
  ['按体质调养', '饮食、运动和作息的建议。'],
]

/**
 * All four guides below end with this caution, so new wording must suit each of them. The caution
 * box has room for two lines.
 */
const NOT_A_DIAGNOSIS = ['结果仅供参考，不是诊断。', '身体不适请及时就医。']

/** By the words of their file names. */
export const testGuides: [words: string, draw: () => string][] = [
  ['^bg health self inspection$', () => longGuide(['健康自检', '常看看自己，早些知道'], 'clipboard', SELF_CHECK, NOT_A_DIAGNOSIS)],
  ['^bg health self test$', () => longGuide(['健康自测', '两分钟，了解自己的习惯'], 'memo', SURVEY, NOT_A_DIAGNOSIS)],
  ['^bg health risk$', () => longGuide(['健康风险评估', '预见风险，早做准备'], 'shield', RISKS, NOT_A_DIAGNOSIS)],
  ['^bg physique introduction$', () => longGuide(['体质测评', '问卷辨体，察质施养'], 'herb', CONSTITUTION, NOT_A_DIAGNOSIS)],
]
