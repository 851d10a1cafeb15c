// The watches' firmware. The simulated watches read this list too: they take nothing that is not on it.
import type { WatchFamily } from '@/domain/watch/watchModels'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { randomFor } from '../data/random'
import { table } from '../state'

export interface FirmwareRelease {
  models: readonly string[]
  version: string
  image: Uint8Array
}

const IMAGE_SIZE = 64 * 1024
const FIRST_VERSIONS: Partial<Record<WatchFamily, string>> = { t1: '1.0.3.12', x3: '01.08.26.00', veepoo: '01.02.08' }

const images = new Map<string, Uint8Array>()

/** Of any size, and always the same for one version. */
export function firmwareImage(version: string, size = IMAGE_SIZE) {
  const key = `${version} ${size}`
  if (!images.has(key)) {
    const { between } = randomFor('firmware', key)
    images.set(key, Uint8Array.from({ length: size }, () => between(0, 255)))
  }
  return images.get(key)!
}

function newest(family: WatchFamily, version: string): FirmwareRelease {
  // Made when it is asked for: few visits need one.
  return { models: WATCH_MODELS[family], version, get image() {
    return firmwareImage(version)
  } }
}

/** The back end offers a model's last one. */
export const firmwareReleases = table<FirmwareRelease>(() => [
  newest('t1', '1.0.4.2'),
  newest('x3', '01.09.02.00'),
  newest('veepoo', '01.03.01'),
])

/** What a watch has left the factory with. */
export function firstVersionOf(model: string) {
  const families = Object.keys(FIRST_VERSIONS) as WatchFamily[]
  return FIRST_VERSIONS[families.find(family => (WATCH_MODELS[family] as readonly string[]).includes(model))!] ?? ''
}

/** The release with exactly these bytes, of which `from` were left out at the start. */
export function releaseWith(bytes: Uint8Array, model: string, from = 0) {
  return firmwareReleases.find(({ models, image }) => models.includes(model) && image.length - from === bytes.length && image.subarray(from).every((byte, index) => byte === bytes[index]))
}
