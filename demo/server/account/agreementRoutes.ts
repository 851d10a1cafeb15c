/*
 * Serves agreement texts by their type number, from one list that joins the general and the
 * membership ones.
 */
import type { Routes } from '../endpoint'
import { open } from '../endpoint'
import { privacyPolicy, userAgreement } from '../hosted/agreements'
import { rightsAgreement, rightsPrivacy } from '../membership/agreements'

const filed = [{ type: 14, ...userAgreement }, { type: 15, ...privacyPolicy }, { type: 18, ...rightsPrivacy }, { type: 19, ...rightsAgreement }]

function agreementsOf(type: unknown) {
  // The type may come as text, so "14" finds 14. An unknown type gives an empty list, and the
  // single route then answers undefined.
  return filed.filter(agreement => agreement.type === Number(type)).map(({ type, title, body }) => ({ type, title, content: body }))
}

// Open, since they are read before signing in.
export const agreements: Routes = {
  'GET customer/operation/agreement': open(({ params }) => agreementsOf(params.type)),
  'GET customer/operation/miniProgramAgreement': open(({ params }) => agreementsOf(params.type)[0]),
}
