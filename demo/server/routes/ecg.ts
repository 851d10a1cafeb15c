/*
 * Saves an ECG measurement for the requesting user, and lists those of the person that personShown
 * yields for userId, answering with the page's bare records and no total.
 */
import type { Routes } from '../endpoint'
import type { EcgMeasurement, EcgRecord } from '@/domain/ecg'
import { ecgsOf, saveEcg } from '../data/ecg'
import { personShown } from '../data/family'
import { pageOf } from '../endpoint'

export const ecg: Routes = {
  'POST v2/user/manager/healthMonitor/saveEcgInfo': ({ user, body }) => saveEcg(user, body as EcgMeasurement),
  'POST customer/watchEcg/list': ({ user, params }): EcgRecord[] => pageOf(ecgsOf(personShown(user, params.userId)), params).records,
}
