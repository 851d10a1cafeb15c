import type * as Real from '@/platform/splash'
import { offerControls, phoneState } from './controls'
// No module of the app asks for these, so they come with the one that is loaded first.
import './membership'
import './seller'
import './shareMenu'

const splash = phoneState('splash', () => ({ showing: true }))

export const closeNativeSplash: typeof Real.closeNativeSplash = () => {
  splash.showing = false
}

/** Nothing is drawn: a test asks whether a real phone would still be covered. */
export const isSplashShowing = () => splash.showing

offerControls({ isSplashShowing })
