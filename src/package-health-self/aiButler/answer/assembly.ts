import { repairMisdecodedUtf8 } from '../stream/utf8'
import { extractAnswerText } from './answerText'
import { lineFeedsBefore, spaceAfterBoldLabel, splitLabelFromTable } from './joints'
import { isBlank, isTableLine } from './terms'
import { rewriteThinkingTags } from './thinkBlocks'

/** Joins one event's piece to the answer so far. White space counts as it is in a record, while plain text has lost its line feed. */
export function appendAnswerChunk(buffer: string, data: unknown) {
  const text = repairMisdecodedUtf8(extractAnswerText(data))
  if (isBlank(text))
    return buffer && buffer + (typeof data === 'string' ? '\n' : text)
  const piece = spaceAfterBoldLabel(buffer, splitLabelFromTable(buffer, text))
  return rewriteThinkingTags(buffer + lineFeedsBefore(buffer, piece) + piece)
}

/** The text of an event that is still growing. */
export function applyStreamData(streamData: string) {
  let text = extractAnswerText(streamData)
  if (isBlank(text))
    text = extractAnswerText(streamData.split('\n').filter(Boolean).pop())
  return isBlank(text) ? '' : rewriteThinkingTags(repairMisdecodedUtf8(text))
}

const countRows = (text: string) => text.split('\n').filter(isTableLine).length

/** The text of an event that has ended. What was shown of it stays if the whole has clearly lost something. */
export function applyFullMessage(buffer: string, data: unknown) {
  const full = extractAnswerText(data)
  const lostRows = countRows(buffer) >= 4 && countRows(full) < countRows(buffer)
  const lostText = buffer.length > 120 && buffer.length - full.length > 48
  return full.trim() === buffer.trim() || lostRows || lostText ? buffer : rewriteThinkingTags(full)
}
