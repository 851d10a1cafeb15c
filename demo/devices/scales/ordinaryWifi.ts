import { textOf } from './wire'

/** In what it is written and answers: where a text begins, and its pieces. */
const ITEMS = [
  { item: 'name', begin: 0x60, piece: 0x62 },
  { item: 'password', begin: 0x64, piece: 0x66 },
] as const

/** Any network but a nameless one lets it in. */
const JOINING = 0x68
const JOINED = 0x69
const SERVER_REACHED = 0x6A
const DONE = 0x6B

/** How an ordinary scale is told its network. Other families have an exchange of their own. */
export class OrdinaryWifi {
  /** Once both have arrived. */
  network?: { name: string, password: string }
  isRunning = false
  private readonly texts = { name: [] as number[], password: [] as number[] }
  private awaited = { code: 0x60, pieces: 0, received: 0 }

  /** The code and content of the answers, or nothing for a frame that is out of turn. */
  take(code: number, [first, ...rest]: number[]): [code: number, content: number][] | undefined {
    if (code === DONE || code === JOINED)
      return this.network && (code === DONE ? [] : [[SERVER_REACHED, 1]])
    const begun = ITEMS.find(({ begin }) => begin === code)
    if (begun && (code === 0x60 || this.texts.name.length)) {
      this.isRunning = true
      this.texts[begun.item] = []
      this.awaited = { code: begun.piece, pieces: first, received: 0 }
      return [[code + 1, 1]]
    }
    const { awaited } = this
    const item = ITEMS.find(({ piece }) => piece === code)?.item
    if (!item || code !== awaited.code || first !== awaited.received + 1 || first > awaited.pieces)
      return undefined
    awaited.received++
    this.texts[item].push(...rest)
    const isComplete = item === 'password' && awaited.received === awaited.pieces
    if (isComplete)
      this.network = { name: textOf(this.texts.name), password: textOf(this.texts.password) }
    return [[code + 1, 1], ...isComplete ? [[JOINING, 1] as [number, number]] : []]
  }
}
