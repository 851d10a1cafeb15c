import type { AnswerEntry } from './messages'
import { splitThinkBlocks } from '@/package-health-self/aiButler/answer/thinkBlocks'

/** After the thinking, "正在处理" stays until the reply has this many characters. */
const SHORTEST_REPLY = 24
const DOT_MS = 480

const collapseBlocks = (entry: AnswerEntry) => entry.thinkingBlocks.forEach(block => block.isExpanded = false)

/** Shows the text so far in an entry that is still being answered. The blocks on the screen keep their records. */
export function applyAnswerText(text: string, entry: AnswerEntry) {
  const { thinkingBlocks, thinkingInProgress, thinkingStreamContent, replyContent } = splitThinkBlocks(text)
  Object.assign(entry, { thinkingInProgress, thinkingStreamContent, replyContent })
  for (const [index, block] of thinkingBlocks.entries()) {
    if (entry.thinkingBlocks[index])
      entry.thinkingBlocks[index].content = block.content
    else
      entry.thinkingBlocks.push({ ...block, isExpanded: true })
  }
  if (!thinkingInProgress)
    collapseBlocks(entry)
  entry.thinkingWorkingVisible = !thinkingInProgress && (!entry.thinkingBlocks.length || replyContent.trim().length < SHORTEST_REPLY)
}

export function finishAnswer(entry: AnswerEntry, { isWhole }: { isWhole: boolean }) {
  Object.assign(entry, { isFinish: true, isShowTips: isWhole, thinkingInProgress: false, thinkingShellVisible: false, thinkingWorkingVisible: false })
  collapseBlocks(entry)
}

/** Every piece of text starts the dots anew, so they move only while nothing arrives. */
export function createDots() {
  let timer: ReturnType<typeof setInterval> | undefined
  const stopDots = () => clearInterval(timer)

  function restartDots(entry: AnswerEntry) {
    stopDots()
    entry.thinkingPulseStep = 0
    timer = setInterval(() => entry.thinkingPulseStep = (entry.thinkingPulseStep! + 1) % 3, DOT_MS)
  }

  return { restartDots, stopDots }
}
