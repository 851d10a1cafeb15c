import { onWorldReset } from '../state'

const usualPace = () => new Promise<void>(resolve => setTimeout(resolve, 50))

/** `beforePiece` is awaited before each piece is sent. A test replaces it to hurry an answer, or to hold it at a piece. */
export const pace: { beforePiece: (sent: string) => Promise<unknown> | void } = { beforePiece: usualPace }
onWorldReset(() => pace.beforePiece = usualPace)

/** Between two Chinese characters, but not before a numeral or in a heading: at other joints the app may put in a line feed. */
function isSeamless(before: string, next: string) {
  return /[\u4E00-\u9FFF]$/.test(before) && /[\u4E00-\u9FFF]/.test(next) && !'一二三四五六七八九十百千'.includes(next) && !/#.*$/.test(before)
}

function piecesOf(answer: string) {
  const pieces = ['']
  let before = ''
  for (const character of answer) {
    if (pieces.at(-1)!.length >= 3 && isSeamless(before, character))
      pieces.push('')
    pieces[pieces.length - 1] += character
    before += character
  }
  return pieces
}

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
