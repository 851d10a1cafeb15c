import { Buffer } from 'node:buffer'
import { expect, it } from 'vitest'
import { extractAnswerText } from './answerText'
import { appendAnswerChunk, applyFullMessage, applyStreamData } from './assembly'

it.each([
  [' 好 ', ' 好 '],
  [{ choices: [{ delta: { content: '好' } }] }, '好'],
  [{ choices: { 0: { delta: { content: '好' } } } }, ''],
  [{ answer: '', content: '好', text: '不' }, '好'],
  [' {"result":{"text":"好"}} ', '好'],
  [{ data: '{"data":{"delta":"好"}}' }, '好'],
  ['{"answer":好}', '{"answer":好}'],
  [{ answer: 5 }, ''],
  [null, ''],
])('finds the text of %j', (data, text) => {
  expect(extractAnswerText(data)).toBe(text)
})

it.each([
  ['血压', '正常', '血压正常'],
  ['一、测量结果', '血压|收缩压|', '一、测量结果\n血压\n|收缩压|'],
  ['| 项目 | 收缩', '压|', '| 项目 | 收缩压|'],
  ['好\n**建议：**', '多喝水', '好\n**建议：** 多喝水'],
  ['### 指标', '| a | b |', '### 指标\n\n| a | b |'],
  ['### 1', '项目：| a |', '### 1\n项目：| a |'],
  ['如下：', '| 项目 |', '如下：\n| 项目 |'],
  ['| a |', '| --- |', '| a |\n| --- |'],
  ['| a | 130', '| b |', '| a | 130| b |'],
  ['您的', 'BMI', '您的BMI'],
  ['高血压', '二、三级', '高血压二、三级'],
  ['血压正常。', '1. 多运动', '血压正常。\n1. 多运动'],
  ['**好。**', '1. 多运动', '**好。**1. 多运动'],
  ['如下：', '• 少盐', '如下：\n• 少盐'],
  ['尿蛋白：', '- 尿糖', '尿蛋白：- 尿糖'],
  ['好。', '二、饮食', '好。\n二、饮食'],
  ['好\n', '二、饮食', '好\n二、饮食'],
  ['好', '##', '好\n##'],
  ['好\n\n#', '## 饮食', '好\n\n### 饮食'],
  ['| **项目**', '| 结果 |', '| **项目**| 结果 |'],
  ['', '## 标题', '## 标题'],
  ['维生素', ' ', '维生素 '],
  ['好。', '\n\n', '好。\n\n'],
  ['好', '', '好'],
  ['', ' ', ''],
  ['<Redacted_Thinking>想</ redacted_', 'thinking >', '<think>想</think>'],
  ['血压', Buffer.from('正常').toString('latin1'), '血压正常'],
])('joins %j and %j', (buffer, piece, joined) => {
  expect(appendAnswerChunk(buffer, { answer: piece })).toBe(joined)
})

it('takes white space of plain text for the line feed that was lost', () => {
  expect([' ', ''].map(piece => appendAnswerChunk('好', piece))).toEqual(['好\n', '好\n'])
})

it.each([
  ['<redacted_thinking>想\n\n再想', '<think>想\n\n再想'],
  ['{"answer":"好"}', '好'],
  [' \n ', ''],
])('reads the stream data %j', (data, text) => {
  expect(applyStreamData(data)).toBe(text)
})

const rows = (count: number) => '|1|\n'.repeat(count)
const characters = (count: number) => '字'.repeat(count)

it.each([
  ['only white space differs', '好\n', '好', true],
  ['it has lost rows', rows(5), rows(2), true],
  ['it has lost rows of a small table', rows(3), rows(2), false],
  ['it is 49 characters shorter', characters(130), characters(81), true],
  ['it is 48 characters shorter', characters(130), characters(82), false],
  ['little was shown', characters(120), '好', false],
])('chooses between what was shown and the whole message when %s', (_, shown, whole, keepsShown) => {
  expect(applyFullMessage(shown, whole)).toBe(keepsShown ? shown : whole)
})
