/*
 * Tells the app which ways of streaming the phone has, from one state object that `streamWithout`
 * changes in place.
 */
import type * as Real from '@/platform/streams'
import { offerControls, phoneState } from './controls'

const ALL_MEANS: Real.StreamMeans = { renderLayer: true, webViewRequest: true, chunkedRequest: true, fetchStream: true, nativeRequest: true }

const means = phoneState('streams', () => ({ ...ALL_MEANS }))

export const streamMeans: typeof Real.streamMeans = () => means

export const createNativeRequest: typeof Real.createNativeRequest = () => new XMLHttpRequest()

/** `demo.streamWithout('renderLayer', 'webViewRequest')`, then reload. Without arguments the phone has all means again. */
export function streamWithout(...missing: (keyof Real.StreamMeans)[]) {
  // Later sources win: the full set first undoes earlier calls, then each named means becomes
  // false.
  Object.assign(means, ALL_MEANS, Object.fromEntries(missing.map(name => [name, false])))
}

offerControls({ streamWithout })
