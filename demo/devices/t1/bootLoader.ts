// The boot loader of the T1, J2203 and Q2, which takes a new firmware. Like the rest of the watch it shares no code with the app.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Watch } from '../watches'
import { ecb } from '@noble/ciphers/aes'
import { firmwareReleases, releaseWith } from '../../server/watch/firmware'
import { upgradeReached } from '../switches'
import { lowFirst, zeros } from './wire'

/** The bytes 00 to 1F. */
const KEY = Uint8Array.from({ length: 32 }, (_, index) => index)
const [SERVICE, DATA, CONTROL] = [0x6287, 0x6387, 0x6487].map(id => `0000${id.toString(16)}-3C17-D293-8E48-14FE2E4DA212`)
/** An image's first bytes are never sent. */
const UNSENT_SIZE = 512
const HEADER_SIZE = 12
const ACCEPTED = [0x10, 0x03, 0x01]
const REFUSED = [0x10, 0x03, 0x05]

interface Transfer {
  /** The control packets before the first data. */
  setup: number[][]
  body: number[]
  /** Since the last check value. */
  batch: number[]
  isSound: boolean
}

const newTransfer = (): Transfer => ({ setup: [], body: [], batch: [], isSound: true })

function decrypt(bytes: number[]) {
  const wholeLength = bytes.length - bytes.length % 16
  return [...wholeLength ? ecb(KEY, { disablePadding: true }).decrypt(Uint8Array.from(bytes.slice(0, wholeLength))) : [], ...bytes.slice(wholeLength)]
}

/** Two bytes, low first. */
function checkValueOf(bytes: number[]) {
  const sum = [0, 0]
  if (bytes.length % 2 === 0)
    bytes.forEach((byte, index) => sum[index % 2] ^= byte)
  return sum
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** The release that has arrived, if every packet was right. */
function releaseIn({ setup, body, batch, isSound }: Transfer, finish: number[], model: string) {
  const challenge = decrypt(setup[3]?.slice(1) ?? [])
  const id = challenge.slice(4, 6)
  const expected = [[0x09], [0x07, ...lowFirst(6), ...lowFirst(17), ...lowFirst(0), ...lowFirst(500)], [0x06, ...id], setup[3], [0x02, ...id, HEADER_SIZE, 0, 0, 0]]
  const isSetUp = isSame(setup, expected) && setup[3][0] === 0x01 && isSame(challenge.slice(HEADER_SIZE), zeros(4))
  if (!isSound || batch.length || !isSetUp || !isSame(finish, [0x03, ...id]))
    return undefined
  return releaseWith(Uint8Array.from([...challenge.slice(0, HEADER_SIZE), ...decrypt(body)]), model, UNSENT_SIZE)
}

export function bootLoaderOf(watch: Watch): SimulatedDevice {
  let transfer = newTransfer()
  let accepted: ReturnType<typeof releaseIn>

  function take(packet: number[]) {
    transfer.batch.push(...packet)
    transfer.body.push(...packet)
    const size = firmwareReleases.filter(({ models }) => models.includes(watch.model)).slice(-1)[0].image.length - UNSENT_SIZE - HEADER_SIZE
    upgradeReached(100 * transfer.body.length / size)
  }

  /** A wrong check value has no answer: the app learns of it at the end. */
  function obey(packet: number[], link: DeviceLink) {
    if (packet[0] === 0x09)
      transfer = newTransfer()
    if (packet[0] === 0x0A) {
      const [low, high] = checkValueOf(transfer.batch)
      transfer.isSound &&= isSame(packet, [0x0A, 0x00, 0x08, high, low])
      transfer.batch = []
    }
    else if (packet[0] === 0x03) {
      accepted = releaseIn(transfer, packet, watch.model)
      link.notify(CONTROL, accepted ? ACCEPTED : REFUSED)
    }
    else {
      transfer.isSound &&= !transfer.body.length
      transfer.setup.push(packet)
    }
  }

  return {
    mac: watch.mac.replace(/^../, 'BE'),
    advertisement: { name: 'BeeTgt', RSSI: -52 },
    services: { [SERVICE]: { [DATA]: ['write', 'writeNoResponse'], [CONTROL]: ['write', 'notify'] } },
    onWrite: (id, bytes, link) => id === DATA ? take([...bytes]) : obey([...bytes], link),
    onDisconnect() {
      if (accepted)
        Object.assign(watch, { version: accepted.version, isInBootLoader: false })
      accepted = undefined
      transfer = newTransfer()
    },
  }
}
