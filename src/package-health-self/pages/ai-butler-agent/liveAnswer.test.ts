/*
 * Feeds texts of one answer to applyAnswerText on a single entry, much as the stream does, then
 * ends it, and checks apart from that how stored messages become list entries. In the first test
 * the order of the steps matters: each text meets the entry as the previous one left it, so blocks
 * and flags carry over.
 */
import { expect, it } from 'vitest'
import { applyAnswerText, finishAnswer } from './liveAnswer'
import { awaitedAnswerEntry, storedEntries } from './messages'

it('shows thinking, waiting and the reply in turn, and keeps the blocks it has', () => {
  const entry = awaitedAnswerEntry('live-1')
  const shown = (text: string) => {
    applyAnswerText(text, entry)
    return entry
  }

  expect(shown('前言')).toMatchObject({ replyContent: '前言', thinkingWorkingVisible: true })
  expect(shown('前言<think>看数')).toMatchObject({ replyContent: '', thinkingInProgress: true, thinkingStreamContent: '看数', thinkingWorkingVisible: false })
  const [block] = shown('<think>看数据</think><think>再').thinkingBlocks
  expect(block).toMatchObject({ content: '看数据', isExpanded: true })

  const thought = '<think>看数据</think><think>再想</think>'
  // The limit is 24 characters: 23 keep the waiting line and 24 take it away. Both blocks fold
  // because no thought is open any more.
  expect(shown(thought + '好'.repeat(23))).toMatchObject({ thinkingWorkingVisible: true, thinkingBlocks: [{ isExpanded: false }, { isExpanded: false }] })
  expect(shown(thought + '好'.repeat(24)).thinkingWorkingVisible).toBe(false)
  // Compares identity, not content: replacing the record would lose whether the user had opened
  // the block.
  expect(entry.thinkingBlocks[0]).toBe(block)

  finishAnswer(shown(`${thought}结论<think>没想完`), { isWhole: false })
  expect(entry).toMatchObject({ replyContent: '结论', thinkingInProgress: false, thinkingShellVisible: false, isFinish: true, isShowTips: false })
})

it('sorts stored messages, and finds their keys and pictures wherever they are', () => {
  // Times compare as numbers, so 10 comes before '20'. The message without an id gets its key from
  // its time and its place after sorting, na-10-1.
  expect(storedEntries([
    { msgId: ' m ', createdAt: '20', query: '后', answer: '<think>没想完' },
    { createdAt: 10, messageFiles: [{ url: '', fileUrl: 'a.png' }, null, {}, { path: 'b.png' }] },
  ])).toMatchObject([
    { listKey: 'na-10-1-send', type: 'mixed', msg: '', filePaths: ['a.png', 'b.png'] },
    { listKey: 'na-10-1-ai', replyContent: '' },
    { listKey: 'm-send', type: 'text', msg: '后' },
    { listKey: 'm-ai', thinkingInProgress: false, isShowTips: false, isFinish: true },
  ])
})
