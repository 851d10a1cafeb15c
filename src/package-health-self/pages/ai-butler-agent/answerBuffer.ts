import { appendAnswerChunk, applyFullMessage, applyStreamData } from '@/package-health-self/aiButler/answer/assembly'
import { readJson } from '@/package-health-self/aiButler/stream/EventStreamParser'

/** The text of one answer, as its events bring it. What is known of an unfinished event is kept apart, since each report replaces it. */
export function createAnswerBuffer() {
  let finished = ''
  /** Undefined unless stream data has come for the current event. */
  let current: string | undefined

  // As a record, so that a piece such as "[1]" is not read as JSON a second time.
  const joinedWith = (answer: string) => appendAnswerChunk(finished, { answer })

  return {
    text: () => current ? joinedWith(current) : finished,

    takeStreamData(text: string) {
      const isHalfRecord = text.trimStart().startsWith('{') && !readJson(text)
      current = isHalfRecord ? current ?? '' : applyStreamData(text)
    },

    takeMessage(data: object | string, event: string) {
      if (event === 'message' && current)
        finished = joinedWith(applyFullMessage(current, data))
      else if (event !== 'end')
        finished = appendAnswerChunk(finished, data)
      current = undefined
    },
  }
}
