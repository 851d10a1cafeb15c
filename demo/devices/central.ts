// The air between the phone and the simulated devices. The app reaches it through demo/phone/ble.ts.
import type { Fates, PacketFate } from './switches'
import type { Bytes } from '@/bluetooth/hex'
import type { CharacteristicProperty, LinkChange, ValueChange } from '@/platform/ble'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { createListeners } from '@/utils/listeners'
import { onPhoneReset } from '../phone/controls'
import { getPhoneProfile } from '../phone/profile'
import { randomFor } from '../server/data/random'
import { linkLosses, radio } from './switches'

/** A device's end of one connection. Once that is gone, nothing sent through it arrives, not even over the next. */
export interface DeviceLink {
  readonly isOpen: boolean
  /** Arrives 20 to 50 ms later and in order, if the phone has subscribed to the characteristic. */
  notify: (characteristicId: string, bytes: Bytes) => void
  /** For what a device does by itself, such as the beat of an ECG. It ends with the link. */
  after: (delay: number, run: () => void) => void
  drop: () => void
}

/** UUIDs may be short ("FFF0"). The callbacks get a characteristic's id as it is written in `services`. */
export interface SimulatedDevice {
  /** Upper case, with colons. */
  mac: string
  /**
   * The app binds such a device by the id that the phone gives it. So that the demo's ready-made bindings hold
   * whichever system the phone claims to be, that id is its MAC address on all of them.
   */
  isBoundBySystemId?: boolean
  advertisement: { name: string, RSSI?: number, manufacturerData?: Bytes }
  /** `{ FFF0: { FFF6: ['write'], FFF7: ['notify'] } }` */
  services: Record<string, Record<string, CharacteristicProperty[]>>
  onConnect?: (link: DeviceLink) => void
  onDisconnect?: () => void
  /** The phone now hears what the characteristic notifies. */
  onSubscribe?: (characteristicId: string, link: DeviceLink) => void
  onWrite?: (characteristicId: string, bytes: Uint8Array, link: DeviceLink) => void
  onRead?: (characteristicId: string) => Bytes
}

export const linkChanges = createListeners<LinkChange>()
export const valueChanges = createListeners<ValueChange>()

const LATE_MS = 100

const placed = new Map<string, SimulatedDevice>()
const links = new Map<string, Link>()
const timers = new Set<ReturnType<typeof setTimeout>>()
let surroundings: () => SimulatedDevice[] = () => []
let draws = 0

/** A timer that `resetPhone` cancels. */
export function later(delay: number, run: () => void) {
  const timer = setTimeout(() => {
    timers.delete(timer)
    run()
  }, delay)
  timers.add(timer)
}

export const answerDelay = () => randomFor('radio', radio.seed, draws++).between(20, 50)

/** The open link to a device, by its MAC address or by the system's id. */
export const linkTo = (id: string) => links.get(id) ?? links.get(systemIdOf(id))

/** Until `resetPhone`. It takes the place of a device with the same address. */
export function putInAir<Device extends SimulatedDevice>(device: Device) {
  linkTo(device.mac)?.drop()
  placed.set(device.mac, device)
  return device
}

/** The devices that are there without being put there: asked for whenever the phone looks around, also after `resetPhone`. */
export function setSurroundings(devices: () => SimulatedDevice[]) {
  surroundings = devices
}

export const devicesInAir = () => [...placed.values(), ...surroundings().filter(({ mac }) => !placed.has(mac))]

/** Only Android shows an app the MAC address. */
export function systemIdOf(mac: string) {
  const { platform } = getPhoneProfile()
  if (platform === 'android' || devicesInAir().some(device => device.mac === mac && device.isBoundBySystemId))
    return mac
  const random = randomFor('system id', platform, mac)
  const digits = (count: number) => Array.from({ length: count }, () => random.between(0, 15).toString(16)).join('').toUpperCase()
  return platform === 'ios' ? [8, 4, 4, 4, 12].map(digits).join('-') : [2, 2, 2, 2, 2, 2].map(digits).join(':')
}

class Link implements DeviceLink {
  readonly deviceId: string
  readonly subscriptions = new Set<string>()
  mtu = 23
  private readonly onTheWay: ValueChange[] = []

  constructor(readonly device: SimulatedDevice) {
    this.deviceId = systemIdOf(device.mac)
  }

  get isOpen(): boolean {
    return links.get(this.deviceId) === this
  }

  notify = (characteristicId: string, bytes: Bytes) => {
    if (this.subscriptions.has(fullUuid(characteristicId)))
      this.send(characteristicId, bytes)
  }

  after = (delay: number, run: () => void) => later(delay, () => this.isOpen && run())

  drop = () => {
    if (!this.isOpen)
      return
    links.delete(this.deviceId)
    this.device.onDisconnect?.()
    later(0, () => linkChanges.tell({ deviceId: this.deviceId, connected: false }))
  }

  send(id: string, bytes: Bytes) {
    if (radio.isSilent)
      return
    const characteristicId = fullUuid(id)
    const [service] = Object.entries(this.device.services).find(([, own]) => Object.keys(own).map(fullUuid).includes(characteristicId))!
    carry(new Uint8Array(bytes as ArrayBuffer), this, ({ buffer }) => {
      this.onTheWay.push({ deviceId: this.deviceId, serviceId: fullUuid(service), characteristicId, value: buffer as ArrayBuffer })
      // Whichever timer fires delivers the oldest value, so that unequal delays never change the order.
      this.after(answerDelay(), () => valueChanges.tell(this.onTheWay.shift()!))
    }, radio.answerFates)
  }
}

function packetAfter(fate: PacketFate | undefined, bytes: Uint8Array) {
  if (fate === 'cut short')
    return bytes.slice(0, randomFor('cut', radio.seed, draws++).between(1, bytes.length - 1))
  return fate === 'damaged' ? bytes.map((byte, index) => index ? byte : byte ^ 0x10) : bytes.slice()
}

/** A packet on its way. It arrives at once and whole, unless the next of the fates says otherwise. */
export function carry(bytes: Uint8Array, { after }: DeviceLink, arrive: (packet: Uint8Array) => void, fates: Fates = radio.packetFates) {
  const fate = fates.shift()
  const packet = packetAfter(fate, bytes)
  if (fate === 'late')
    after(LATE_MS, () => arrive(packet))
  else if (fate !== 'lost')
    arrive(packet)
  if (fate === 'doubled')
    arrive(packet.slice())
}

export function openLink(device: SimulatedDevice) {
  const link = new Link(device)
  links.set(link.deviceId, link)
  linkChanges.tell({ deviceId: link.deviceId, connected: true })
  device.onConnect?.(link)
}

export const openLinks = () => [...links.values()]

export const dropAllLinks = () => openLinks().forEach(link => link.drop())

linkLosses.add(dropAllLinks)

onPhoneReset(() => {
  timers.forEach(clearTimeout)
  for (const collection of [timers, placed, links, linkChanges, valueChanges])
    collection.clear()
  draws = 0
})
