import type { PerEnvironment } from './editions'
import { editionOf, storageHost } from './editions'
import { isAndroid, isIOS } from './tools/system'

const wxAppId = import.meta.env.VITE_WX_APP_ID
const { imConfig, ...edition } = editionOf(wxAppId)

// Every build is a production build: to reach another back end, set it as the production host.
const getEnvUrl = (addresses: Partial<PerEnvironment> = {}) => addresses.production ?? ''
const getHost = () => getEnvUrl(edition.httpRequest)

export const envConfig = {
  env: 2,
  isProdEnv: () => true,
  ...edition,
  ...imConfig,
  wxAppId,
  timeout: 30_000,
  oneKeyLoginIOSKey: import.meta.env.VITE_ONE_KEY_LOGIN_IOS_KEY,
  oneKeyLoginAndroidKey: import.meta.env.VITE_ONE_KEY_LOGIN_ANDROID_KEY,
  getHttpHeader: (): Record<string, string> => ({ 'content-type': 'application/json' }),
  getEnvUrl,
  getHost,
  getMarketingHost: () => getEnvUrl(edition.marketingRequest) || getHost(),
  getWebHost: () => getEnvUrl(edition.h5UrlArr),
  getDocumentUrl: () => getEnvUrl(edition.documentUrl),
  getOneKeyLoginKey(): string {
    if (isIOS())
      return envConfig.oneKeyLoginIOSKey
    return isAndroid() ? envConfig.oneKeyLoginAndroidKey : ''
  },
}

/** The static image base. Templates know it as `$imgUrl`. */
export const imgUrl = `${storageHost}/mobile/static`
