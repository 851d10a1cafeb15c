// How a scale that measures over Wi-Fi too is told its network and servers. Only the ordinary scale has another way.
import { endsWithSum, framed, isFramed, sumOf, textOf } from './wire'

/** In the order in which they must come: what announces an item, and what brings a piece of it. */
const ITEMS = [
  { item: 'name', begin: 0x60, piece: 0x62 },
  { item: 'password', begin: 0x64, piece: 0x66 },
  { item: 'dataServer', begin: 0x68, piece: 0x6A },
  { item: 'firmwareServer', begin: 0x6E, piece: 0x70 },
] as const
const PIECE_SIZE = 16

export interface WifiSettings {
  name: string
  password: string
  dataServer: string
  firmwareServer: string
  key: string
}

interface Habits {
  /** A report is acknowledged with its own number; otherwise always with 1. */
  wantsReportNumber?: boolean
  /** It joins the network as soon as it knows the password, and says so, before it hears of the servers. */
  joinsBeforeServers?: boolean
}

const NETWORKS = [{ name: '家里的无线网', rssi: -52 }, { name: 'kestova-guest', rssi: -88 }]

function reportsOf({ name, rssi }: typeof NETWORKS[number]) {
  const text = btoa(String.fromCharCode(...new TextEncoder().encode(name)))
  const pieces = text.match(new RegExp(`.{1,${PIECE_SIZE}}`, 'g'))!
  return pieces.map((piece, index) => {
    const report = [0x56, rssi + 256, pieces.length * 16 + index + 1, ...new TextEncoder().encode(piece)]
    return [...report, sumOf(report)]
  })
}

/** Hand it each frame of the Wi-Fi channel, and notify what it gives. It gives nothing for a frame that is wrong or out of turn. */
export class WifiReceiver {
  /** Once everything has arrived. */
  settings?: WifiSettings
  private readonly received = { name: [] as number[], password: [] as number[], dataServer: [] as number[], firmwareServer: [] as number[] }
  private reports: number[][] = []
  /** The item that is arriving, and how much of it. */
  private item = -1
  private pieces = { expected: 0, received: 0 }

  constructor(private readonly habits: Habits = {}) {}

  take(frame: number[]): number[][] | undefined {
    if (!endsWithSum(frame) || !isFramed(frame))
      return undefined
    const [code, , first, ...rest] = frame.slice(0, -1)
    switch (code) {
      case 0x55:
        this.reports = NETWORKS.flatMap(reportsOf)
        return this.reports.slice(0, 1)
      case 0x57:
        return this.nextReport(first)
      case 0x59:
      case 0x75:
        return []
      case 0x72:
        return this.takeKey(rest)
      case 0x76:
        return [framed(0x77, this.settings ? 1 : 0)]
      default:
        return this.begin(code, first) ?? this.takePiece(code, first, rest)
    }
  }

  private nextReport(acknowledged: number) {
    const [report, ...others] = this.reports
    if (!report || acknowledged !== (this.habits.wantsReportNumber ? report[2] : 1))
      return undefined
    this.reports = others
    return others.length ? others.slice(0, 1) : [framed(0x58, 1)]
  }

  private get isComplete() {
    return this.pieces.received === this.pieces.expected
  }

  private begin(code: number, pieces: number) {
    const index = ITEMS.findIndex(({ begin }) => begin === code)
    // The name may begin anew at any time.
    if (index < 0 || (index > 0 && (index !== this.item + 1 || !this.isComplete)))
      return undefined
    this.item = index
    this.received[ITEMS[index].item] = []
    this.pieces = { expected: pieces, received: 0 }
    return [framed(code + 1, 1)]
  }

  private takePiece(code: number, number: number, bytes: number[]) {
    const { pieces } = this
    const isLast = number === pieces.expected
    if (ITEMS[this.item]?.piece !== code || number !== pieces.received + 1 || number > pieces.expected || (!isLast && bytes.length !== PIECE_SIZE))
      return undefined
    pieces.received++
    this.received[ITEMS[this.item].item].push(...bytes)
    const hasJoined = this.habits.joinsBeforeServers && isLast && ITEMS[this.item].item === 'password'
    return [framed(code + 1, number), ...hasJoined ? [framed(0x74, 1)] : []]
  }

  private takeKey(key: number[]) {
    if (this.item !== ITEMS.length - 1 || !this.isComplete)
      return undefined
    const { name, password, dataServer, firmwareServer } = this.received
    const decodedName = Uint8Array.from(atob(textOf(name)), letter => letter.charCodeAt(0))
    this.settings = { name: textOf([...decodedName]), password: textOf(password), dataServer: textOf(dataServer), firmwareServer: textOf(firmwareServer), key: textOf(key) }
    return this.habits.joinsBeforeServers ? [framed(0x73, 1)] : [framed(0x73, 1), framed(0x74, 1)]
  }
}
