import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { webAddressOf } from '@/utils/webAddress'
import { getPhoneProfile } from '#phone/profile'

/** The file at `hotUpdateUrl` is a list of these: the newest version in each system's store. */
export interface Release {
  /** "android", "ios" or "harmony". */
  platform: string
  version: string
  storeUrl: string
  notes?: string[]
}

const STORE_SCHEME = /^(?:https|market|appmarket|itms-apps|store):\/\//

let offered: Release | undefined

/** The prompt page takes its release from here and not from a query, so that no link can make one up. */
export const offeredRelease = () => offered

/** Part by part, as numbers: 1.10 is newer than 1.9. What can't be read is never newer. */
function isNewer(version: string, installed: string) {
  const [offer, own] = [version, installed].map(text => text.split('.').map(part => Number.parseInt(part)))
  const differences = Array.from({ length: Math.max(offer.length, own.length) }, (_, place) => (offer[place] ?? 0) - (own[place] ?? 0))
  return (differences.find(difference => difference !== 0) ?? 0) > 0
}

/** The system opens whatever it is handed, a phone call or another app included. */
function isStoreAddress(address: string) {
  return STORE_SCHEME.test(address) && !!webAddressOf(address.replace(STORE_SCHEME, 'https://'))
}

/** Leads to the store when it has a newer version, once in a run of the app. It downloads nothing and fails silently. */
export async function checkForUpdate(installedVersion: string, platform: string) {
  // WeChat and the web always run the newest version.
  if (!getPhoneProfile().uniPlatform.startsWith('app'))
    return
  try {
    // Not through the request client: the storage host must not get the session.
    const { data } = await uni.request({ url: envConfig.hotUpdateUrl, timeout: envConfig.timeout })
    const release = (data as Release[]).find(release => release.platform === platform)
    if (!release || release.version === offered?.version || !isNewer(release.version, installedVersion))
      return
    if (!isStoreAddress(release.storeUrl))
      return console.warn('应用商店地址无效', release.storeUrl)
    offered = release
    openPage('/pages/appUpdate/index')
  }
  catch (failure) {
    console.warn('检查更新失败', failure)
  }
}
