/**
 * Builds, when the module loads, a table of settings by app id, and `editionOf` looks an id up in
 * it. The hosts come from the build's environment settings, and `addresses` and the two page
 * functions append the paths. What both editions share is spread into each entry, so a change
 * there reaches both.
 */
export interface PerEnvironment {
  development: string
  test: string
  production: string
}

export interface EditionConfig {
  appName: string
  httpRequest: PerEnvironment
  marketingRequest: PerEnvironment
  h5UrlArr: PerEnvironment
  documentUrl: PerEnvironment
  userAgreement: string
  privacyAgreement: string
  electronicProtocol: string
  appPermissionList: string
  hotUpdateUrl: string
  imConfig: { userIdStr: string, adminIdStr: string }
  /** What the video doctor's page calls the edition. */
  videoDoctorApiName: string
}

const PRIVACY_POLICY = 77
const USER_AGREEMENT = 293
const SIGNATURE_AGREEMENT = 294

/**
 * An unset host falls back to the origin of the web page, or to an empty text where there is no
 * `location`; the addresses then begin with their path.
 */
const host = (setting: string) => setting || (typeof location === 'undefined' ? '' : location.origin)

const defaultAppId = import.meta.env.VITE_DEFAULT_APP_ID
const partnerAppId = import.meta.env.VITE_PARTNER_APP_ID
export const makerHost = host(import.meta.env.VITE_HOST_PRODUCTION)
const partnerHost = host(import.meta.env.VITE_HOST_PARTNER)
export const documentPreviewHost = host(import.meta.env.VITE_HOST_DOCUMENT_PREVIEW)
export const storageHost = host(import.meta.env.VITE_HOST_STORAGE)
export const glucoseMonitorHost = host(import.meta.env.VITE_HOST_GLUCOSE_MONITOR)
export const bodyCompositionHost = host(import.meta.env.VITE_HOST_BODY_COMPOSITION)
export const scaleCloudHost = host(import.meta.env.VITE_HOST_SCALE_CLOUD)
export const makerUserAgreement = `${makerHost}/api/static/app/userAgreement.html`

function addresses(development: string, test: string, production: string) {
  // With hosts D, T and P, `httpRequest` becomes "D/mobile", "T/mobile" and "P/mobile", while
  // `marketingRequest` keeps the bare hosts.
  const under = (path: string) => ({ development: development + path, test: test + path, production: production + path })
  return { httpRequest: under('/mobile'), marketingRequest: under(''), h5UrlArr: under('/h5/'), documentUrl: under('/api/') }
}

const protocolPage = (host: string, appId: string, type: number) => `${host}/api/mobile/shareApi/protocol?wxappid=${appId}&type=${type}`
/**
 * Always on the maker's host, whichever app id is asked for; only the id in the query differs.
 */
const signaturePage = (appId: string) => `${makerHost}/app/shareApi/protocol?wxappid=${appId}&type=${SIGNATURE_AGREEMENT}`

/**
 * The signature agreement is filed under the maker's app id here, not under the id of the edition
 * that takes it over.
 */
const ofTheMaker = {
  electronicProtocol: signaturePage(import.meta.env.VITE_MAKER_APP_ID),
  appPermissionList: `${makerHost}/api/static/app/permission.html`,
  hotUpdateUrl: `${storageHost}/mobile/update/config.json`,
}

/**
 * The partner passes one host for all three environments, whereas the default edition has a host
 * for each.
 */
const editionTable: Record<string, EditionConfig> = {
  [defaultAppId]: {
    appName: '数字Kestova',
    ...addresses(host(import.meta.env.VITE_HOST_DEVELOPMENT), host(import.meta.env.VITE_HOST_TEST), makerHost),
    userAgreement: makerUserAgreement,
    privacyAgreement: protocolPage(makerHost, defaultAppId, PRIVACY_POLICY),
    ...ofTheMaker,
    imConfig: { userIdStr: 'user_', adminIdStr: 'man_' },
    videoDoctorApiName: import.meta.env.VITE_VIDEO_DOCTOR_API_NAME,
  },
  [partnerAppId]: {
    appName: 'Lumora',
    ...addresses(partnerHost, partnerHost, partnerHost),
    userAgreement: protocolPage(partnerHost, partnerAppId, USER_AGREEMENT),
    privacyAgreement: protocolPage(partnerHost, partnerAppId, PRIVACY_POLICY),
    ...ofTheMaker,
    imConfig: { userIdStr: 'lumora_user_', adminIdStr: 'lumora_man_' },
    videoDoctorApiName: import.meta.env.VITE_VIDEO_DOCTOR_PARTNER_API_NAME,
  },
}

/** An id that is not in the table gets the default edition, with the agreements filed under that id. */
export function editionOf(appId: string): EditionConfig {
  // The two agreements must follow the spread to replace the default ones. The privacy agreement
  // is not among them and keeps the default app id in its address.
  return editionTable[appId] ?? {
    ...editionTable[defaultAppId],
    userAgreement: protocolPage(makerHost, appId, USER_AGREEMENT),
    electronicProtocol: signaturePage(appId),
  }
}
