/*
 * Takes reported tracking events through an open route and keeps each body, in order of arrival,
 * in `trackEvents`.
 */
import type { Routes } from '../endpoint'
import type { TrackEvent } from '@/domain/activities/tracking'
import { open } from '../endpoint'
import { table } from '../state'

export const trackEvents = table<TrackEvent>()

export const marketing: Routes = {
  'POST marketing/track/event/report': open(({ body }) => void trackEvents.push(body as TrackEvent)),
}
