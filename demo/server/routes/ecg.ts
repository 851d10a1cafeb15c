import type { Routes } from '../endpoint'
import type { EcgRecord } from '@/domain/ecg'
import { ecgsOf } from '../data/ecg'
import { personShown } from '../data/family'
import { pageOf } from '../endpoint'

export const ecg: Routes = {
  'POST customer/watchEcg/list': ({ user, params }): EcgRecord[] => pageOf(ecgsOf(personShown(user, params.userId)), params).records,
}
