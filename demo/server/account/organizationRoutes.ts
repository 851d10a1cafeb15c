/*
 * Tells a user his organisation, lets him join one by its code, and lists those he invited, a page
 * at a time.
 */
import type { Routes } from '../endpoint'
import type { InviteRecordQuery, OrganizationInfo } from '@/domain/account/organization'
import { pageOf, refuse } from '../endpoint'
import { invitedBy } from './invitations'
import { joinOrganization, organizationByCode, organizationOf } from './organizations'

export const organization: Routes = {
  'GET customer/user/getUserAuthCode': ({ user }): OrganizationInfo => {
    // Without an organisation both fields are null.
    const { name = null, authCode = null } = organizationOf(user.id) ?? {}
    return { name, authCode }
  },

  'GET customer/user/bindAuthCode': ({ user, params }) =>
    joinOrganization(user.id, organizationByCode(params.authCode ?? '') ?? refuse('机构授权码不存在，请核对后重试')),

  // Orders 1 and 2 begin with the newest. Who has no such time comes last in both directions.
  'POST customer/user/getInviteRecord': ({ user, params }) => {
    const { orderSort, year, month } = params as InviteRecordQuery
    // Odd orders go by registration, even ones by activation, so 3 means `createTime` with the
    // oldest first.
    const field = orderSort % 2 ? 'createTime' : 'actTime'
    const direction = orderSort <= 2 ? -1 : 1
    // The month needs two digits, since "2026-03" is compared with the beginning of the time.
    const records = invitedBy(user)
      .filter(record => !year || record.createTime?.startsWith(`${year}-${month}`))
      .sort(({ [field]: a }, { [field]: b }) => a && b ? direction * a.localeCompare(b) : Number(!a) - Number(!b))
    return pageOf(records, params)
  },
}
