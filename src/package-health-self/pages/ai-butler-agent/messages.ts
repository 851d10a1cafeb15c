import type { AiStoredMessage } from '@/domain/aiButler/conversations'
import type { SplitAnswer } from '@/package-health-self/aiButler/answer/thinkBlocks'
import { splitThinkBlocks } from '@/package-health-self/aiButler/answer/thinkBlocks'
import { finishAnswer } from './liveAnswer'

export interface QuestionEntry {
  listKey: string
  isSend: true
  type: 'mixed' | 'text'
  msg: string
  /** Local paths for a question that was sent here, addresses for a stored one. */
  filePaths: string[]
}

export interface AnswerEntry extends SplitAnswer {
  listKey: string
  isSend: false
  type: 'ai'
  /** Keeps the thinking area while the answer is unfinished. */
  thinkingShellVisible?: boolean
  /** The waiting line. */
  thinkingWorkingVisible?: boolean
  /** The number of dots, less one. */
  thinkingPulseStep?: number
  /** The disclaimer, which only a whole answer gets. */
  isShowTips: boolean
  isFinish: boolean
}

export type AiChatMessage = QuestionEntry | AnswerEntry

export function questionEntry(key: string, msg: string, filePaths: string[]): QuestionEntry {
  return { listKey: `${key}-send`, isSend: true, type: filePaths.length ? 'mixed' : 'text', msg, filePaths: [...filePaths] }
}

function answerEntry(key: string, text: string): AnswerEntry {
  return { listKey: `${key}-ai`, isSend: false, type: 'ai', ...splitThinkBlocks(text), isShowTips: false, isFinish: false }
}

/** One that was cut off may hold nothing but thoughts, or nothing at all. */
function storedAnswerEntry(key: string, text: string) {
  const entry = answerEntry(key, text)
  finishAnswer(entry, { isWhole: !entry.thinkingInProgress && !!entry.replyContent })
  return entry
}

export function awaitedAnswerEntry(key: string): AnswerEntry {
  return { ...answerEntry(key, ''), thinkingShellVisible: true, thinkingWorkingVisible: true, thinkingPulseStep: 0 }
}

const timeOf = (message: AiStoredMessage) => Number(message.createdAt) || 0

/** A question and an answer for each message, oldest first. */
export function storedEntries(stored: AiStoredMessage[]): AiChatMessage[] {
  return [...stored].sort((a, b) => timeOf(a) - timeOf(b)).flatMap((message, index) => {
    const key = String(message.id ?? message.messageId ?? message.msgId ?? message.chatMessageId ?? '').trim() || `na-${timeOf(message)}-${index + 1}`
    const images = listIn(message.messageFiles).flatMap(file => file?.url || file?.fileUrl || file?.path || [])
    return [questionEntry(key, message.query ?? '', images), storedAnswerEntry(key, message.answer ?? '')]
  })
}

/** The back end leaves a list out, or sends something else, when it has none. */
export function listIn<Item>(value: Item[] | null | undefined): Item[] {
  return Array.isArray(value) ? value : []
}

/** Opens or closes a finished block, or the one that is still being thought. */
export function toggleThinking(answer: AnswerEntry, block: number | 'open') {
  if (block === 'open')
    answer.thinkingStreamExpanded = !answer.thinkingStreamExpanded
  else
    answer.thinkingBlocks[block].isExpanded = !answer.thinkingBlocks[block].isExpanded
}
