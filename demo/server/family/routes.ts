/*
 * Keeps the family of the demo: members, their details, and the applications by which they join.
 * An application is a row of familyLinks with status 0, and the one who was asked turns it into 1
 * or 2. Each row holds an address for both people, so either side reads and renames only its own
 * view. Handlers that touch a member go through acceptedLink, which refuses ids of links that are
 * not the user's or not accepted.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { FamilyApplication, FamilyMember, FamilyMemberInfo } from '@/domain/family/family'
import { FAMILY_RELATIONS } from '@/domain/family/family'
import { personByPhone, profileOf } from '../data/people'
import { refuse } from '../endpoint'
import { nextId } from '../state'
import { acceptedLinksOf, familyLinks, linksOf, otherEnd } from './family'

type Relation = typeof FAMILY_RELATIONS[number]

/** What the applicant is to the one whom he named by this relation. */
function counterpart(relation: Relation, applicant: Person): Relation {
  // Sex '1' takes the first relation, any other value the second.
  const bySex = (man: Relation, woman: Relation) => applicant.sex === '1' ? man : woman
  // The relation names the one who is asked, so a woman who adds her '父亲' is his '女儿'.
  if (['父亲', '母亲'].includes(relation))
    return bySex('儿子', '女儿')
  if (['儿子', '女儿'].includes(relation))
    return bySex('父亲', '母亲')
  if (['兄弟', '姐妹'].includes(relation))
    return bySex('兄弟', '姐妹')
  // These three read the same from both sides. Whatever is left becomes the general '亲属'.
  return ['配偶', '朋友', '其他'].includes(relation) ? relation : '亲属'
}

const acceptedLink = (user: Person, id: unknown) => acceptedLinksOf(user).find(link => link.id === Number(id)) ?? refuse('该家人不存在或已解绑')
/**
 * Applications that the user sent himself are not among these, so he cannot accept his own.
 */
const linksAwaiting = (user: Person) => familyLinks.filter(link => link.asked === user.id && link.status === 0)

export const family: Routes = {
  'POST customer/family/list': ({ user }) => acceptedLinksOf(user).map((link): FamilyMember => {
    // The row's id is that of the link, which the other calls take. The member's own id goes out
    // as userJointId.
    const { id, name, avatarUrl, sex, deviceId } = otherEnd(link, user)
    return { id: link.id, userJointId: id, ...link.address[user.id], name, avatarUrl, sex, deviceId }
  }),

  'POST customer/family/familyInfo': ({ user, params }): FamilyMemberInfo => {
    const link = acceptedLink(user, params.id)
    const profile = profileOf(otherEnd(link, user))
    const { name, avatarUrl, sex, height, weight, age, watchType, deviceType, watchName, deviceId, historyName, urgent, urgentPhone, urgentRelation } = profile
    // join writes a missing part as nothing, so an incomplete address still reads well.
    const area = [profile.province, profile.city, profile.district, profile.area].join('')
    const { fCall, type } = link.address[user.id]
    return {
      fcall: fCall,
      type: FAMILY_RELATIONS[type],
      ...{ name, avatarUrl, sex, height, weight, age, area },
      ...{ watchType, deviceType, watchName, deviceId, adornState: deviceId && '佩戴中' },
      ...{ historyName, urgent, urgentPhone, urgentRelation },
    }
  },

  'POST customer/family/update': ({ user, params }) => {
    // refuse throws before the assignment, so an empty name leaves the old address in place.
    acceptedLink(user, params.id).address[user.id] = { fCall: params.fCall || refuse('备注名不能为空'), type: params.type }
  },

  'DELETE customer/family/:id': ({ user, params }) => void familyLinks.splice(familyLinks.indexOf(acceptedLink(user, params.id)), 1),

  'POST customer/family/addFamily': ({ user, params }) => {
    const relation = FAMILY_RELATIONS.find(relation => relation === params.relationship) ?? refuse('请选择关系')
    const asked = personByPhone(params.phone) ?? refuse('该手机号尚未注册')
    if (asked.id === user.id)
      refuse('不能添加自己为家人')
    // Looks at links in both directions. One with status 2 does not count, so a person who
    // declined can be asked again.
    const earlier = linksOf(user).find(link => link.status !== 2 && otherEnd(link, user).id === asked.id)
    if (earlier)
      refuse(earlier.status === 1 ? '对方已是您的家人' : '已有待处理的申请，请查看申请记录')

    // Both sides are written now, so accepting has only the status to change. The type is an index
    // into FAMILY_RELATIONS, by which familyInfo finds the word again.
    const address = {
      [user.id]: { fCall: params.name, type: FAMILY_RELATIONS.indexOf(relation) },
      [asked.id]: { fCall: user.name, type: FAMILY_RELATIONS.indexOf(counterpart(relation, user)) },
    }
    familyLinks.push({ id: nextId(familyLinks), status: 0, applicant: user.id, asked: asked.id, address })
  },

  'GET customer/family/applyCount': ({ user }) => linksAwaiting(user).length,

  'POST customer/family/applyList': ({ user }) => linksOf(user).reverse().map((link): FamilyApplication => {
    const { name, avatarUrl } = otherEnd(link, user)
    return { id: link.id, name, avatarUrl, isMy: link.applicant === user.id ? 1 : 0, status: link.status }
  }),

  'POST customer/family/handlerApply': ({ user, params }) => {
    // An application that was answered has left status 0 and is no longer found, so an answer is
    // given once.
    const link = linksAwaiting(user).find(link => link.id === params.id) ?? refuse('该申请不存在或已处理')
    // Only the number 1 accepts; anything else declines.
    link.status = params.status === 1 ? 1 : 2
  },
}
