/*
 * Checks which addresses, agreements and login keys an app id and a system lead to. The expected
 * addresses are put together from the same environment settings that the editions read, so other
 * hosts need no change here.
 */
import { expect, it } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { editionOf } from './editions'
import { envConfig } from './envConfig'

const { VITE_DEFAULT_APP_ID, VITE_PARTNER_APP_ID, VITE_HOST_PRODUCTION: maker, VITE_HOST_PARTNER: partner } = import.meta.env
const defaultEdition = editionOf(VITE_DEFAULT_APP_ID)

it('reaches the production host for everything', () => {
  expect([envConfig.getHost(), envConfig.getMarketingHost(), envConfig.getWebHost(), envConfig.getDocumentUrl()])
    .toEqual([`${maker}/mobile`, maker, `${maker}/h5/`, `${maker}/api/`])
})

it('gives the partner its own host and agreements, but the signature agreement of the maker', () => {
  // Compares only the listed fields; the other fields of the partner's edition are not checked.
  expect(editionOf(VITE_PARTNER_APP_ID)).toMatchObject({
    httpRequest: { production: `${partner}/mobile` },
    privacyAgreement: `${partner}/api/mobile/shareApi/protocol?wxappid=${VITE_PARTNER_APP_ID}&type=77`,
    electronicProtocol: defaultEdition.electronicProtocol,
  })
})

it('gives an unknown app id the default edition, with two agreements under that id', () => {
  // The spread stands first, so everything but the two agreements must equal the default edition.
  expect(editionOf('wx9')).toEqual({
    ...defaultEdition,
    userAgreement: `${maker}/api/mobile/shareApi/protocol?wxappid=wx9&type=293`,
    electronicProtocol: `${maker}/app/shareApi/protocol?wxappid=wx9&type=294`,
  })
})

it.each([['ios', 'demo-ios'], ['android', 'demo-android'], ['harmony', '']] as const)('picks the one-tap login key of %s', (system, key) => {
  // Works after the import because the key is picked at each call, not when the module loads.
  setSystem(system)
  expect(envConfig.getOneKeyLoginKey()).toBe(key)
})
