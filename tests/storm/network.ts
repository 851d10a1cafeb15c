/*
 * Gives requests a random fate on their way to the back end, and watches over the uploads among
 * them. Creating a Network takes over host.intercept; from then on the current state decides which
 * fates can be drawn, and carry() plays the one drawn. Uploads pass through upload() first, which
 * checks their content and remembers whether each was confirmed to the app.
 */
import type { World } from './world'
import type { BluetoothDataUpload } from '@/domain/watch/uploads'
import type { SentRequest } from '~tests/unit/host'
import { sleep } from '@/utils/tools/timing'
import { randomFor } from '~demo/server/data/random'
import { deliver, host } from '~tests/unit/host'
import { checkUpload } from './readings'

/**
 * Repeats are weights: under 'patchy' a request is answered promptly in 2 of 7 cases.
 */
const FATES = {
  'good': ['answered'],
  'slow': ['arrives late', 'answered late'],
  'down': ['never arrives', 'server error'],
  'losing answers': ['answer lost'],
  'patchy': ['answered', 'answered', 'arrives late', 'answered late', 'never arrives', 'server error', 'answer lost'],
} as const

export type NetworkState = keyof typeof FATES
export const NETWORK_STATES = Object.keys(FATES) as NetworkState[]

const TIMED_OUT = { errMsg: 'request:fail timeout' }

/** Stands between the app and the back end. It judges an upload as it leaves the phone, before the back end can refuse it or drop a repeat. */
export class Network {
  state: NetworkState = 'good'
  /** Otherwise every request suffers. */
  troublesOnlyUploads = false
  uploadCount = 0

  private readonly random
  /** For each upload, its latest sending. */
  private readonly sendings = new Map<string, { isConfirmed: boolean }>()

  constructor(private readonly world: World) {
    this.random = randomFor('network', world.seed)
    host.intercept = (request) => {
      if (request.url.endsWith('/data/upload'))
        return this.upload(request)
      return this.carry(this.troublesOnlyUploads ? 'answered' : this.nextFate(), request)
    }
  }

  private nextFate() {
    return this.random.pick(FATES[this.state])
  }

  private async carry(fate: ReturnType<Network['nextFate']>, request: SentRequest) {
    const [short, long] = [this.random.between(10, 150), this.random.between(500, 20_000)]
    await sleep(fate === 'arrives late' ? long : short)
    if (fate === 'never arrives')
      return TIMED_OUT
    if (fate === 'server error')
      return { statusCode: 502, data: 'Bad Gateway' }
    // The two fates above return before this, so the back end never sees those requests. With
    // 'answer lost' it does, yet the app gets the same timeout as for 'never arrives'.
    const answer = await deliver(request)
    await sleep(fate === 'answered late' ? long : short)
    return fate === 'answer lost' ? TIMED_OUT : answer
  }

  private async upload(request: SentRequest) {
    const upload: BluetoothDataUpload = request.data
    const { world } = this
    const fate = this.nextFate()
    this.uploadCount++
    world.tell(`  upload of ${upload.dataType} from ${upload.deviceType} for ${upload.userId}: ${fate}`)
    checkUpload(world, upload, request.header.Authorization)

    // An upload holds the time of its reading from the watch: the same text is the same upload.
    const text = JSON.stringify(upload)
    // Must be read before the new sending replaces the old one. Repeating an unconfirmed upload is
    // allowed.
    if (this.sendings.get(text)?.isConfirmed)
      world.fault(`an upload of ${upload.dataType} was sent again after the back end had confirmed it`)
    const sending = { isConfirmed: false }
    this.sendings.set(text, sending)

    const answer = await this.carry(fate, request)
    const { code, msg } = (answer as { data?: { code?: number, msg?: string } }).data ?? {}
    // Judged by what the app hears: a timeout or a 502 has no code, so the upload stays
    // unconfirmed even if it was stored.
    sending.isConfirmed = code === 0
    if (code && code !== 401)
      world.fault(`the back end refused an upload: ${msg}`)
    return answer
  }
}
