export interface SseEvent {
  event: string
  data: string[]
  id: string
  /** Read, but not used: nothing reconnects. */
  retry?: number
}

/** What a text holds when it is a JSON record or list; else nothing. */
export function readJson(text: string): object | undefined {
  try {
    return /^\s*[{[]/.test(text) ? JSON.parse(text.trim()) : undefined
  }
  catch {
    return undefined
  }
}

/** Splits the text of one server-sent-events stream into events, however it is cut into pieces. */
export class EventStreamParser {
  /** The incomplete line. */
  private buffer = ''
  private endedInCarriageReturn = false
  private currentEvent?: SseEvent
  private lastStreamDataWire = ''

  constructor(private readonly onMessage: (data: object | string, event: string, id: string) => void) {}

  feed(piece: string) {
    if (!piece)
      return
    const text = this.endedInCarriageReturn ? piece.replace(/^\n/, '') : piece
    this.endedInCarriageReturn = piece.endsWith('\r')
    const lines = text.split(/\r\n|\r|\n/)
    lines[0] = this.buffer + lines[0]
    this.buffer = lines.pop()!
    lines.forEach(line => this.readLine(line))
  }

  /** The last event needs neither its line end nor its blank line. */
  finish() {
    this.readLine(this.buffer)
    this.buffer = ''
    this.dispatch()
  }

  /** The data of the current event so far, when it has changed since the last call. */
  takeProgress() {
    const current = this.currentEvent
    if (!current || current.event === 'end')
      return
    const lines = [...current.data]
    if (/^data:/i.test(this.buffer))
      lines.push(this.buffer.replace(/^data:\s?/i, ''))
    else if (lines.length)
      lines[lines.length - 1] += this.buffer
    else if (!/^(?:event|id|retry):/i.test(this.buffer))
      lines.push(this.buffer)

    const text = lines.join('\n')
    if (!text || text === this.lastStreamDataWire)
      return
    this.lastStreamDataWire = text
    return { text, event: current.event }
  }

  private readLine(line: string) {
    if (!line.trim())
      return this.dispatch()
    const current = this.currentEvent ??= { event: 'message', data: [], id: '' }
    const [name] = line.split(':', 1)
    const value = line.slice(name.length + 1).replace(/^ /, '')

    switch (name) {
      case 'data':
        current.data.push(value)
        break
      case 'event':
        current.event = value
        break
      case 'id':
        if (!value.includes('\0'))
          current.id = value
        break
      case 'retry':
        if (!Number.isNaN(Number.parseInt(value, 10)))
          current.retry = Number.parseInt(value, 10)
        break
      default:
        // The back end passes the model's line feeds on unescaped, so any other line is text, a comment line too.
        current.data.push(line)
    }
  }

  private dispatch() {
    const current = this.currentEvent
    if (!current)
      return
    this.currentEvent = undefined
    this.lastStreamDataWire = ''
    const text = current.data.join('\n')
    this.onMessage(readJson(text) ?? text, current.event, current.id)
  }
}
