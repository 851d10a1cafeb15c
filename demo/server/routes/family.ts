/*
 * Lists the family applications a user has sent or received, and lets the person who was asked
 * accept or decline one, which changes the stored link itself.
 */
import type { Routes } from '../endpoint'
import type { FamilyApplication } from '@/domain/family'
import { linksOf, otherEnd } from '../data/family'
import { refuse } from '../endpoint'

export const family: Routes = {
  'POST customer/family/applyList': ({ user }) => linksOf(user).reverse().map((link): FamilyApplication => {
    // The same link reads differently from each side: name and avatar are the other person's, and
    // isMy is 1 only for the applicant.
    const { name, avatarUrl } = otherEnd(link, user)
    return { id: link.id, name, avatarUrl, isMy: link.applicant === user.id ? 1 : 0, status: link.status }
  }),

  'POST customer/family/handlerApply': ({ user, params }) => {
    // Three conditions must hold: the link is the user's, he is the one asked, and it is still
    // pending (0). An applicant cannot accept his own request, and an answered one cannot be
    // answered again.
    const link = linksOf(user).find(link => link.id === params.id && link.asked === user.id && link.status === 0) ?? refuse('该申请不存在或已处理')
    // Only the number 1 accepts. Anything else, even the text "1", is stored as 2.
    link.status = params.status === 1 ? 1 : 2
  },
}
