/*
 * Answers two requests about health programmes, the paged list of one person and the detail of one
 * programme, both passing through personShown.
 */
import type { Routes } from '../endpoint'
import { pageOf } from '../endpoint'
import { personShown } from '../family/family'
import { programmeShown, programmesOf } from './programmes'

export const programmeRoutes: Routes = {
  'POST customer/programme/findProgrammeList': ({ user, params }) => pageOf(programmesOf(personShown(user, params.toUser)), params),
  'GET customer/programme/findUserProgrammeDetail': ({ user, params, origin }) => programmeShown(user, params.id, origin),
}
