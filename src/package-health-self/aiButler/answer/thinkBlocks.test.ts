/*
 * Checks how an answer is split into finished thinking, reply and thinking still open, and how
 * HTML in thinking text becomes plain text.
 */
import { expect, it } from 'vitest'
import { flattenThinkText, splitThinkBlocks } from './thinkBlocks'

it.each([
  [null, [], '', undefined],
  ['##血压正常</think>', [], '## 血压正常', undefined],
  ['前言<think> 看数', [], '', '看数'],
  ['<think>', [], '', ''],
  ['前言<think>甲</think>中间<think><p>乙</p></think> 结论', ['甲', '乙'], '结论', undefined],
  ['<think>甲</think>结论<think>再想<br>想', ['甲'], '结论', '再想\n想'],
  ['< Redacted_Thinking>甲<think>乙</ redacted_thinking >结论', ['甲乙'], '结论', undefined],
])('splits %j into blocks, reply and open thinking', (answer, blocks, replyContent, open) => {
  // An open value of undefined means that no block is open, while an empty string means that one
  // has just begun, as after a bare opening tag.
  expect(splitThinkBlocks(answer)).toEqual({
    thinkingBlocks: blocks.map(content => ({ content, isExpanded: false, isFinished: true })),
    replyContent,
    thinkingInProgress: open !== undefined,
    thinkingStreamContent: open ?? '',
    thinkingStreamExpanded: true,
  })
})

// In the third row &amp;lt; must end as &lt; and not as a bracket, which holds only while &amp; is
// decoded last.
it.each([
  ['<P class="a">甲</p ><div>乙</div><div>丙</div>', '甲\n\n乙\n丙'],
  ['<ul><li>甲</li><li>乙</li></ul>', '• 甲\n\n• 乙'],
  ['甲&nbsp;&#160;&#x00A0;乙<!-- 注 -->&lt;b&gt;&amp;lt;', '甲   乙\n<b>&lt;'],
  ['收缩压<140，舒张压>90', '收缩压<140，舒张压>90'],
])('flattens %j', (html, text) => {
  expect(flattenThinkText(html)).toBe(text)
})
