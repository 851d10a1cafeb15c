import { nativePlugin } from './nativePlugin'

interface RandomPlugin { randomBytes: (count: number) => string }

/** That many bytes from the phone's secure source, as Base64. */
export function secureRandomBase64(count: number) {
  const plugin = nativePlugin<RandomPlugin>('kestova-random')
  if (plugin)
    return plugin.randomBytes(count)
  return uni.arrayBufferToBase64(crypto.getRandomValues(new Uint8Array(count)).buffer)
}
