import { describe, expect, it } from 'vitest'
import * as brokenHeadings from './brokenHeadings'
import * as brokenRows from './brokenRows'
import * as brokenTables from './brokenTables'
import * as dashes from './dashes'
import * as dividers from './dividers'
import * as gluedRows from './gluedRows'
import * as headings from './headings'
import * as lonePipes from './lonePipes'
import * as markup from './markup'
import * as ordinals from './ordinals'
import * as textAfterTables from './textAfterTables'
import * as textBeforeTables from './textBeforeTables'

const rules = { ...brokenHeadings, ...brokenRows, ...brokenTables, ...dashes, ...dividers, ...gluedRows, ...headings, ...lonePipes, ...markup, ...ordinals, ...textAfterTables, ...textBeforeTables }

/** Without a mended text, the rule must leave the text alone. */
type Case = [rule: Exclude<keyof typeof rules, 'BOLD_LABEL'>, text: string, mended?: string]

function check(cases: Case[]) {
  it.each(cases)('%s: %j', (rule, text, mended = text) => {
    expect(rules[rule](text)).toBe(mended)
  })
}

describe('markup and dividers', () => check([
  ['brTagsToLineBreaks', '甲<BR />乙&lt; br/ &gt;丙', '甲\n乙\n丙'],
  ['stripStyleAttributes', '血压 Style = "color:red" 偏高', '血压 偏高'],
  ['repairBoldLabels', '**\n饮食\n 建议\n：**少盐', '\n**饮食建议：** 少盐'],
  ['repairBoldLabels', `**\n${'长'.repeat(121)}\n：**`],
  ['repairBoldLabels', '＊＊建议： ＊＊多喝水', '**建议:** 多喝水'],
  ['collapseBoldLineBreaks', '** 按时 \n 服药 **和** a|\nb **', '**按时服药**和**a|\nb**'],
  ['collapseBoldLineBreaks', `**${'长'.repeat(160)}\n文**`],
  ['separateRuleFromHeading', '正文\n\n\n---## 标题', '正文\n\n---\n\n## 标题'],
  ['separateRuleFromHeading', '正文。--- ## 标题', '正文。\n\n---\n\n## 标题'],
  ['isolateGluedRule', '正文---下文', '正文\n\n---\n\n下文'],
  ['isolateGluedRule', '|:---|'],
  ['separateDisclaimer', '多休息。---本建议仅供健康参考', '多休息。\n\n---\n\n本建议仅供健康参考'],
  ['separateDisclaimer', '多休息。--\n- 本建议仅供健康参考', '多休息。\n\n---\n\n本建议仅供健康参考'],
  ['separateDisclaimer', '试试冥想 本建议仅供健康参考', '试试冥想\n\n---\n\n本建议仅供健康参考'],
  ['tidyBlankLines', '好。\n## 标题\n\n\n\n\n正文', '好。\n\n## 标题\n\n\n正文'],
]))

const HEAD = '| 日期 | 血压 | 评价 |\n|---|---|---|\n'
const DATED = `${HEAD}| 2026-06-12 | 130/80 | 正常 |\n| 06-13 | 150/95 | 偏高 |`

describe('broken tables', () => check([
  ['dropLonePipeLines', '| a | b |\r\n ｜\r\n| c | d |', '| a | b |\n| c | d |'],
  ['dropLonePipeLines', '|\n 血压 | 130 |', '| 血压 | 130 |'],
  ['dropLonePipeLines', '一、结果\n|\n项目 | 值 |', '一、结果\n项目 | 值 |'],
  ['dropLonePipeLines', '正文\n|\n正文'],
  ['collapseDoublePipeLine', 'a||b\n||', 'a||b\n|'],
  ['collapseDoublePipes', '| a || b |\n |---||---|\n| a | b || c | d |', '| a | b |\n|---|---|\n| a | b || c | d |'],
  ['spacePipeBeforeFirstNumeral', '|一般|', '| 一般|'],
  ['mergeBrokenTableRows', `${HEAD}  | 06-12 | 130/80 |\n| 正常 |`, `${HEAD}  | 06-12 | 130/80 | 正常 |`],
  ['mergeBrokenTableRows', `${HEAD}| 晚上 |\n128/82 |\n偏低 |`, `${HEAD}| 晚上 | 128/82 | 偏低 |`],
  ['mergeBrokenTableRows', '| 空腹\n血糖\n| 5.6 |', '| 空腹 血糖 | 5.6 |'],
  ['mergeBrokenTableRows', `${HEAD}| 早晨 | 130/80 | 正常 |\n| 晚上 | 150/95 | 偏高 |\n请继续测量`],
  ['mergeBrokenTableRows', `${HEAD}| 06-12 | 130/80 |\n| 06-13 |`],
  ['mergeSplitSeparatorRows', ' ---|--\n-|---|', ' |---|---|---|'],
  ['joinSeparatorAcrossLonePipe', '|---\n|\n---|---|', '|---|---|---|'],
  ['restoreLeadingPipe', '|---|---|\n血压 | 130 |\n心率 | 70 |\n二、建议 | a |', '|---|---|\n| 血压 | 130 |\n| 心率 | 70 |\n二、建议 | a |'],
  ['mergeThreeLineRow', '|项目|\n结果\n|参考|\n\n|---|---|---|', '| 项目 | 结果 | 参考 |\n\n|---|---|---|'],
  ['closeHeaderRowBeforeSeparator', '| 项目 | 结果\n|---|---|', '| 项目 | 结果 |\n|---|---|'],
]))

describe('glued rows', () => check([
  ['splitHeaderAndSeparatorLine', '| a | b | |---|---|', '| a | b |\n|---|---|'],
  ['splitSpacedPipesBeforeSeparator', '| a | | -- |', '| a |\n| -- |'],
  ['splitDoublePipeSeparator', '| a | b ||---|---|', '| a | b \n|---|---|'],
  ['splitAdjacentPipes', '| a | b ||---|---|', '| a | b |\n|---|---|'],
  ['splitAdjacentPipes', '| a | | c |\n\n| d |', '| a |\n| c |\n| d |'],
  ['splitSeparatorFromRow', ' | a | b |---|---|', ' | a | b |\n |---|---|'],
  ['splitAfterSeparatorRow', '|---|---| | a | b |', '|---|---|\n| a | b |'],
  ['splitAfterSeparatorRow', '|---|---| 血压 | 130 |', '|---|---|\n| 血压 | 130 |'],
  ['splitAfterSeparatorRow', '|---|---|6/12 | 130 |', '|---|---|\n| 6/12 | 130 |'],
  ['splitGluedRowAfterThreeCells', '| a | b | c | 正常 | e |', '| a | b | c \n| 正常 | e |'],
  ['splitGluedRowAfterThreeCells', '| a | b | c | 130 | e |'],
  ['splitBeforeDateCell', '|06-12|130||06-13|128||6/14|126|', '|06-12|130|\n|06-13|128|\n|6/14|126|'],
  ['splitBeforeDateRow', '|a|1| |06-13|2||2026-06-14|3|', '|a|1|\n| 06-13|2|\n|2026-06-14|3|'],
  ['splitBeforeDateRow', DATED],
  ['splitDoublePipeBeforeDate', '|---|||6/12|1||2026-06-14|3|', '|---|\n|6/12|1|\n|2026-06-14|3|'],
  ['splitGluedRowsInLine', ' |a|b| |---|---||1|2||3|4|', ' |a|b|\n |---|---|\n |1|2|\n |3|4|'],
  ['splitGluedRowsInLine', DATED],
]))

describe('text around tables', () => check([
  ['splitTitleBeforeTableRow', '**一、结果** | 项目 | 值 |', '**一、结果**\n| 项目 | 值 |'],
  ['splitTitleBeforeTableRow', '结果 | 项目 | 值 |'],
  ['splitCaptionBeforeTableRow', '本周血压|日期|高压|低压|', '本周血压\n|日期|高压|低压|'],
  ['splitCaptionBeforeTableRow', '第2周|日期', '第2周\n|日期'],
  ['splitCaptionBeforeTableRow', '06-12|130|80|70|'],
  ['splitLabelBeforeTableRow', '血压（mmHg）| 130 |', '血压（mmHg）\n| 130 |'],
  ['splitTitleGluedToTable', '**一、结果**| a | b |', '一、结果\n\n| a | b |'],
  ['splitTitleGluedToTable', '1. 血压（本周） | a |', '1. 血压（本周）\n\n| a |'],
  ['splitTitleGluedToTable', '## 血压| a | b | c |', '## 血压\n\n| a | b | c |'],
  ['separateBoldFromTable', '**结果**| a | b |', '**结果**\n\n| a | b |'],
  ['dropEmptyHeadingBeforeTable', '###\n| a |', '| a |'],
  ['splitTextGluedAfterRow', '| a | b | **建议：** 少盐', '| a | b |\n\n**建议：** 少盐'],
  ['splitTextGluedAfterRow', '| a | b |📊 小结：', '| a | b |\n\n📊 小结：'],
  ['splitTextGluedAfterRow', '| a |二、建议', '| a |\n\n二、建议'],
  ['unwrapNumberedTitleRow', '| 一、饮食建议 | | |', '\n\n一、饮食建议\n\n'],
  ['unwrapNumberedTitleRow', '| 一、饮食 | 少盐 |'],
  ['separateNumberedTitleAfterTable', '| a |\n二、建议', '| a |\n\n二、建议'],
  ['separateTableFromFollowingTitle', '| a |## 建议\n| b |\n### 小结', '| a |\n\n## 建议\n| b |\n\n### 小结'],
]))

describe('headings', () => check([
  ['spaceHeadingMarks', '##标题\n####### 七', '## 标题\n####### 七'],
  ['dropEmptyHeadings', '上\n## \n\n\n下\n#######', '上\n\n下\n#######'],
  ['breakBeforeInlineHeading', '好。## 标题 \\#1。#小结 3#楼', '好。\n\n## 标题 \\#1。\n\n#小结 3#楼'],
  ['joinSplitNumberedTitle', '二\n\n、饮食', '二、饮食'],
  ['joinHeadingWithOrdinal', '### 1\n. 饮食\n##\n\n2. 运动', '### 1. 饮食\n## 2. 运动'],
  ['joinHeadingContinuation', '##\n饮食\n\n建议\n正文', '## 饮食建议\n正文'],
  ['joinHeadingContinuation', '###\n饮食\n建议'],
  ['joinHeadingContinuation', '###\n1. 体重\nBMI偏高'],
  ['joinHeadingContinuation', '##\n结果\n| a | b |'],
  ['spaceHeadingOrdinal', '### 1.饮食', '### 1. 饮食'],
  ['blankLineAfterHeading', '# 甲\n正文\n# 乙\n- 条目', '# 甲\n\n正文\n# 乙\n- 条目'],
  ['splitLongOrdinalHeading', '### 1. 血压总体平稳。 请继续每天测量', '### 1. 血压总体平稳。\n\n请继续每天测量'],
  ['splitLongOrdinalHeading', '### 2. 了解您的BMI指数和腰围'],
  ['splitLongOrdinalHeading', '### 3. 请多留意夜间的睡眠睡眠不足会让血压升高不少', '### 3. 请多留意夜间的睡眠\n\n睡眠不足会让血压升高不少'],
  ['splitLongOrdinalHeading', '### 4. 每天的三餐都要定时定量，早餐吃好午餐吃饱晚餐少吃一些并且睡前两个小时之内不要再吃任何东西了', '### 4. 每天的三餐都要定时定量，\n\n早餐吃好午餐吃饱晚餐少吃一些并且睡前两个小时之内不要再吃任何东西了'],
  ['splitLongOrdinalHeading', '### 1. **血压总体平稳**。请继续每天测量'],
  ['promoteNumberedTitles', '**二、饮食建议**', '## 二、饮食建议'],
  ['promoteNumberedTitles', `**二、${'长'.repeat(47)}**\n* 三、运动`],
]))

describe('ordinals and dashes', () => check([
  ['spaceOrdinalDots', '1.少盐\n**2.多动**\n3.5克', '1. 少盐\n**2. 多动**\n3.5克'],
  ['expandNumeralDotOrdinal', '二.1-少盐', '二、\n\n1. \n- 少盐'],
  ['breakAfterSentenceEnd', '好。2. 早睡！**3. 运动**；4. 戒烟。三、复查', '好。\n\n2. 早睡！\n\n**3. 运动**；\n\n4. 戒烟。\n\n三、复查'],
  ['breakAfterSentenceEnd', '家里有人患病吗？一、二级亲属'],
  ['breakAfterSentenceEnd', '| 好。2. 少盐 | a |'],
  ['breakBeforeInlineOrdinal', '建议如下1. 少盐 2. 血脂低于6% 3. 运动', '建议如下\n\n1. 少盐\n\n2. 血脂低于6%\n\n3. 运动'],
  ['breakBeforeInlineOrdinal', '### 6. 血糖\n应低于7. 请复查', '### 6. 血糖\n应低于\n\n7. 请复查'],
  ['breakBeforeInlineOrdinal', '血糖应低于7. 请复查'],
  ['spaceListDashes', '-少盐。-多动\n--😴早睡\n---', '- 少盐。\n- 多动\n- 😴早睡\n---'],
  ['spaceListDashes', '-10℃以下不要晨练；-2.5以下为骨质疏松'],
  ['splitDashItems', '上\n-\n\n少盐。- 多动- 戒烟', '上\n- 少盐。\n- 多动\n- 戒烟'],
  ['splitDashItems', '✅入睡快-⚠️夜里易醒-**建议：**早睡', '✅入睡快\n- ⚠️夜里易醒\n- **建议：**早睡'],
  ['splitDashItems', '肾素-血管紧张素，周一-周五，60- 100次，早餐 - 燕麦粥，血脂（<5.2）- 偏高'],
  ['splitDashAfterColon', '如下： - 少盐\n建议：-多动', '如下：\n\n- 少盐\n建议：\n\n- 多动'],
  ['splitDashAfterColon', '体温：-5℃，差值：- 10'],
]))
