// An elderly-care device that waits to be told the Wi-Fi network. It checks key and packets as its firmware would.
import type { DeviceLink, SimulatedDevice } from './central'

const WIFI_PASSWORD = 'kestova-wifi'
const SHORTEST_PASSWORD = 8
const JOINING_MS = 2500
const STATUS = { malformed: 1, failed: 2, joined: 3, joining: 4 }

const textOf = (bytes: ArrayLike<number>) => new TextDecoder().decode(Uint8Array.from(bytes))

export function simulateCareDevice(mac = 'C4:4F:33:71:3A:02') {
  const joined: { network?: string } = {}
  let hasKey = false
  let packets: Uint8Array[] = []

  function isNext(packet: Uint8Array) {
    // The upper half of the second byte holds the total, the lower half the packet's own number,
    // from 1. The total comes from the first stored packet, so a later one cannot change it: with
    // a total of 3 and one packet stored, only 0x32 fits.
    const count = (packets[0] ?? packet)[1] >> 4
    return hasKey && packet.length === 20 && packet[0] === 0xA7 && packet[1] === count * 16 + packets.length + 1
  }

  function join(link: DeviceLink) {
    // The bytes are put together before they are decoded, so that a character split between two
    // packets survives.
    const text = textOf(packets.flatMap(packet => [...packet.slice(2)])).replace(/\0+$/, '')
    // The split is at the last bar: `a|b|secret12` gives the name `a|b`. Without a match the
    // password stays empty, which counts as malformed.
    const [, name, password = ''] = text.match(/^(.+)\|([^|]*)$/) ?? []
    const status = password.length < SHORTEST_PASSWORD ? STATUS.malformed : password === WIFI_PASSWORD ? STATUS.joined : STATUS.failed
    link.notify('F301', [STATUS.joining])
    // This timer ends with the link, so `joined` stays as it was if the phone leaves early.
    link.after(JOINING_MS, () => {
      joined.network = status === STATUS.joined ? name : undefined
      link.notify('F301', [status])
    })
  }

  const device: SimulatedDevice = {
    mac,
    advertisement: { name: `ED713-${mac.slice(-5).replace(':', '')}`, RSSI: -52 },
    services: { '180A': { '2A29': ['read'] }, '00F4': { F401: ['write'], F402: ['write'], F301: ['notify'] } },
    onConnect() {
      hasKey = false
      packets = []
    },
    onWrite(characteristicId, bytes, link) {
      if (characteristicId === 'F402')
        hasKey = /^[a-z\d]{16}$/i.test(textOf(bytes))
      else if (!isNext(bytes))
        link.notify('F301', [STATUS.malformed])
      else if (packets.push(bytes) === bytes[1] >> 4)
        join(link)
    },
  }
  return { ...device, joined }
}

export const careDevice = simulateCareDevice()
