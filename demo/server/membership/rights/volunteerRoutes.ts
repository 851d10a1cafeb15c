/*
 * Serves volunteer applications, the agreements to sign and requests for mutual aid. The
 * applications live in the volunteers module, which checks and stores them; the aid requests are
 * checked here and kept in a table of their own. The two meet in isApprovedVolunteer: an account
 * needs an approved application before it can ask for aid.
 */
import type { MutualAidApplication } from '@/domain/membership/kin'
import type { VolunteerIntroduction } from '@/domain/membership/volunteers'
import type { Routes } from '~demo/server/endpoint'
import { pageOf, refuse } from '~demo/server/endpoint'
import { table } from '~demo/server/state'
import { requireOwnNumber } from './equity'
import { applicationShown, applicationsOf, apply, isApprovedVolunteer, volunteerAgreements } from './volunteers'

export const aidApplications = table<Partial<MutualAidApplication> & { accountId: number }>()

const AID_FIELDS = ['realName', 'phone', 'idCard', 'relation', 'province', 'city', 'district', 'area', 'thingHappened', 'cooperationReason', 'amount', 'fileList'] as const
/**
 * City, district, area and files may be missing. The amount is required too, but is tested as a
 * number.
 */
const NEEDED = ['realName', 'phone', 'idCard', 'relation', 'province', 'thingHappened', 'cooperationReason'] as const

export const volunteerRoutes: Routes = {
  'POST customer/equity/volunteer/findApplyList': ({ user, params }) => pageOf(applicationsOf(user).map(applicationShown), params).records,

  'POST customer/equity/volunteer/findApplyInfo': ({ user, params }) => {
    const application = applicationsOf(user).find(({ idCard }) => idCard === params.idCard)
    // Ownership matters only when the account has no application under the number: a stranger's
    // number is refused, an own one gives null.
    if (!application)
      requireOwnNumber(user, params.idCard)
    return application ? applicationShown(application) : null
  },

  'POST customer/equity/volunteer/applyVolunteer': ({ user, params }) => apply(user, params),
  'POST customer/equity/volunteer/getAgreementV2': () => volunteerAgreements,
  'GET customer/equity/volunteer/getAgreement': () => volunteerAgreements,
  'GET customer/equity/volunteer/getVolunteerInfo': (): VolunteerIntroduction => ({
    help_url: '/mobile/static/products/volunteer_guide.png',
    info: '每月抽出半天，陪独居老人说说话、量量血压。年满十八周岁、身体健康即可申请；未成年人由监护人签字后，可以和家人一起参加。',
  }),

  'POST customer/equity/cooperation/apply': ({ user, params }) => {
    if (!isApprovedVolunteer(user))
      refuse('只有志愿者可以申请救助')
    // Written as not greater than zero so that NaN is caught as well: 'abc' is refused just like 0
    // or -5.
    if (NEEDED.some(field => !String(params[field] ?? '').trim()) || !(Number(params.amount) > 0))
      refuse('请填写完整的救助信息')
    // Only the listed fields are copied, as they were sent: text is not trimmed and the amount
    // isn't converted.
    aidApplications.push({ accountId: user.id, ...Object.fromEntries(AID_FIELDS.map(field => [field, params[field]])) })
  },
}
