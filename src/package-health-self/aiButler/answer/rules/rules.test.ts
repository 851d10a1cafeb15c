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
  ['breakBeforeInlineHeading', '好。## 标题 \\#1', '好。\n\n## 标题 \\#1'],
  ['joinSplitNumberedTitle', '二\n\n、饮食', '二、饮食'],
  ['joinHeadingWithOrdinal', '### 1\n. 饮食\n##\n\n2. 运动', '### 1. 饮食\n## 2. 运动'],
  ['joinHeadingContinuation', '##\n饮食\n\n建议\n正文', '## 饮食建议\n正文'],
  ['joinHeadingContinuation', '###\n饮食\n建议'],
  ['joinHeadingContinuation', '###\n1. 体重\nBMI偏高'],
  ['joinHeadingContinuation', '##\n结果\n| a | b |'],
  ['joinNumberedHeadingTail', '## 一、饮食\n建议\n\n少盐', '## 一、饮食建议\n\n少盐'],
  ['joinNumberedHeadingTail', '## 一、结果\n血压\n| a |'],
  ['joinOrdinalHeadingTail', '### 1. 保持\n规律作息\n早睡早起。', '### 1. 保持规律作息\n早睡早起。'],
  ['joinOrdinalHeadingTail', `### 1. ${'长'.repeat(19)}\n规律作息\n早睡早起。`],
  ['joinOrdinalHeadingTail', '### 1. 睡眠\n您的\n作息'],
  ['joinOrdinalHeadingTail', '### 1. 睡眠\n建议如下\n- 早睡'],
  ['spaceHeadingOrdinal', '### 1.饮食', '### 1. 饮食'],
  ['blankLineAfterHeading', '# 甲\n正文\n# 乙\n- 条目', '# 甲\n\n正文\n# 乙\n- 条目'],
  ['splitLongOrdinalHeading', '### 1. 血压总体平稳。 请继续每天测量', '### 1. 血压总体平稳。\n\n请继续每天测量'],
  ['splitLongOrdinalHeading', '### 2. 体重管理BMI略高于正常', '### 2. 体重管理\n\nBMI略高于正常'],
  ['splitLongOrdinalHeading', '### 2. 血压高于140mmHg时请休息后再测'],
  ['splitLongOrdinalHeading', '### 3. 请多留意夜间的睡眠睡眠不足会让血压升高不少', '### 3. 请多留意夜间的睡眠\n\n睡眠不足会让血压升高不少'],
  ['splitLongOrdinalHeading', '### 4. 每天的三餐都要定时定量，早餐吃好午餐吃饱晚餐少吃一些并且睡前两个小时之内不要再吃任何东西了', '### 4. 每天的三餐都要定时定量，\n\n早餐吃好午餐吃饱晚餐少吃一些并且睡前两个小时之内不要再吃任何东西了'],
  ['splitLongOrdinalHeading', '### 1. **血压总体平稳**。请继续每天测量'],
  ['promoteNumberedTitles', '**二、饮食建议**', '## 二、饮食建议'],
  ['promoteNumberedTitles', `**二、${'长'.repeat(47)}**\n* 三、运动`],
]))

describe('ordinals and dashes', () => check([
  ['spaceOrdinalDots', '1.少盐\n**2.多动**\n3.5克', '1. 少盐\n**2. 多动**\n3.5克'],
  ['breakBeforeGluedOrdinal', '建议如下1. 少盐', '建议如下\n\n1. 少盐'],
  ['expandNumeralDotOrdinal', '二.1-少盐', '二、\n\n1. \n- 少盐'],
  ['breakAfterSentenceEnd', '好。-少盐；- 多动。2. 早睡！三、复查', '好。\n- 少盐；\n- 多动。\n\n2. 早睡！\n\n三、复查'],
  ['breakAfterSentenceEnd', '💡 130 - 📌 90%-✅达标', '💡 130\n- 📌 90%\n- ✅达标'],
  ['breakAfterSentenceEnd', '| 好。-少盐 | a |'],
  ['breakBeforeInlineOrdinal', '低于6% 2. 运动。**3. 睡眠**', '低于6% \n\n2. 运动。\n\n**3. 睡眠**'],
  ['breakBeforeInlineOrdinal', '1. 饮食-少盐', '1. 饮食\n\n- 少盐'],
  ['splitOrdinalTitleFromBody', '1. 坚持适量运动每周快走五次，每次半小时', '1. 坚持适量运动\n\n每周快走五次，每次半小时'],
  ['splitOrdinalTitleFromBody', '1. 空腹血糖超过7.8时请尽快就医，不要自行停药'],
  ['splitOrdinalBeforeLatin', '1. 体重管理 BMI偏高', '1. 体重管理\n\nBMI偏高'],
  ['splitOrdinalBeforeLatin', '1. 血压高于140 mmHg时请休息后再测'],
  ['spaceListDashes', '-5克盐。-多动 -😴早睡\n---', '- 5克盐。\n- 多动\n- 😴早睡\n---'],
  ['spaceListDashes', '甲 -😀'],
  ['spaceListDashes', '-1.0以上为正常；-2.5以下为骨质疏松'],
  ['splitDashItems', '上\n-\n\n少盐\n--多动（快走）-早睡早起- 戒烟', '上\n- 少盐\n- 多动（快走）\n- 早睡早起\n- 戒烟'],
  ['splitDashItems', '范围（60-100）内- 心率', '范围（60-100）内\n- 心率'],
  ['splitDashBeforeBold', '如下：-**少盐**清淡-**多动**', '如下：\n- **少盐**清淡\n- **多动**'],
  ['splitDashItemsInLine', '少盐-多动-早睡', '少盐\n- 多动\n- 早睡'],
  ['splitDashItemsInLine', '3天-五天，60-100次'],
  ['splitDashItemsInLine', '结果：-✅-心率 • 1 2 - BMI', '结果：\n- ✅\n- 心率 • 1 2\n- BMI'],
  ['splitDashAfterColon', '如下： - 少盐 - 8点睡', '如下：\n\n- 少盐\n- 8点睡'],
  ['breakListAfterAdvice', '建议：-少盐', '建议：\n\n- 少盐'],
]))
