import { envConfig } from './envConfig'

// A web view would run "javascript:" and open "file:" or "_doc/…" with the app's rights.
const WEB_ADDRESS = /^https?:\/\/[^\s/\\?#@]+(?:[/?#].*)?$/i

/**
 * The text as an address that a web view or a picture may load, or nothing: only http(s), and no
 * "trusted.host@" before the real host. Every address from a query or a rich text goes through here.
 */
export function webAddressOf(text: string | null | undefined) {
  const address = text?.trim()
  return address && WEB_ADDRESS.test(address) ? address : undefined
}

/** Served by this edition's own back end. */
export const isOwnPage = (address: string | undefined) => !!address?.startsWith(`${envConfig.getMarketingHost()}/`)
