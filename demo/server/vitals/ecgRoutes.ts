/*
 * Stores an ECG under the signed-in user, lists those of a person the user may see, and explains a
 * finding in HTML. The list is cut into pages, but only the records of the page are sent, without
 * the wrapper that pageOf returns.
 */
import type { Routes } from '../endpoint'
import type { EcgMeasurement, EcgRecord } from '@/domain/vitals/ecg'
import { ECG_FINDINGS } from '@/domain/vitals/ecg'
import { prose } from '../data/prose'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { hostedPage } from '../hosted/address'
import { ecgsOf, saveEcg } from './ecg'
import { ecgExplanations } from './ecgExplanations'

export const ecg: Routes = {
  'POST v2/user/manager/healthMonitor/saveEcgInfo': ({ user, body }) => saveEcg(user, body as EcgMeasurement),
  'POST customer/watchEcg/list': ({ user, params }): EcgRecord[] => pageOf(ecgsOf(personShown(user, params.userId)), params).records,

  'GET customer/watchEcg/listName/:type': ({ params, origin }) => {
    // Types count from 1, so type 1 is the first finding. Type 0 or a word finds nothing and is
    // refused.
    const finding = ECG_FINDINGS[Number(params.type) - 1] ?? refuse('没有这项心电说明')
    const furtherReading = `<p>手表记录的是单导联心电，仅供参考，不能代替医生的诊断。去医院之前，可以先看看<a href="${hostedPage(origin, 'checkup-guide')}">体检指南</a>。</p>`
    return { content: prose(ecgExplanations[finding]) + furtherReading }
  },
}
