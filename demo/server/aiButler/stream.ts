import { onWorldReset } from '../state'

const usualPace = () => new Promise<void>(resolve => setTimeout(resolve, 50))

/** `beforePiece` is awaited before each piece is sent. A test replaces it to hurry an answer, or to hold it at a piece. */
export const pace: { beforePiece: (sent: string) => Promise<unknown> | void } = { beforePiece: usualPace }
onWorldReset(() => pace.beforePiece = usualPace)

const piecesOf = (answer: string) => answer.match(/[\s\S]{1,4}/gu) ?? []

/** Many small events. */
export const asSmallEvents = (answer: string) => piecesOf(answer).map(piece => `data: ${JSON.stringify({ answer: piece })}\n\n`)

/** One event of plain text, whose data lines grow. It names itself, since the app shows nothing of an event before its first whole line. */
export const asGrowingEvent = (answer: string) => ['event: message\ndata: ', ...piecesOf(answer).map(piece => piece.replaceAll('\n', '\ndata: ')), '\n\n']

export const endEvent = (conversationId: string) => `event: end\ndata: ${JSON.stringify({ conversationId })}\n\n`

/** Sends the pieces one by one. Then it ends, or loses its connection. */
export function streamOf(pieces: string[], ending: 'close' | 'cut' = 'close') {
  const rest = [...pieces]
  let sent = ''
  let isCancelled = false
  const body = new ReadableStream({
    async pull(controller) {
      await pace.beforePiece(sent)
      if (isCancelled)
        return
      const piece = rest.shift()
      if (piece === undefined)
        return ending === 'cut' ? controller.error(new Error('演示：连接中断')) : controller.close()
      sent += piece
      controller.enqueue(new TextEncoder().encode(piece))
    },
    cancel: () => void (isCancelled = true),
  })
  return new Response(body, { headers: { 'content-type': 'text/event-stream; charset=utf-8', 'cache-control': 'no-cache' } })
}
