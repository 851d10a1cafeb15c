import type { Person } from '../data/people'
import type { ApplicationStatus } from '@/domain/family/family'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { refuse } from '../endpoint'
import { table } from '../state'

/** How one person stands to another: what he calls them, and the relation's code. */
interface Address {
  fCall: string
  type: number
}

/** An application; once accepted it links both people. */
interface FamilyLink {
  id: number
  status: ApplicationStatus
  applicant: number
  asked: number
  /** Keyed by the id of the one who speaks. */
  address: Record<number, Address>
}

export const familyLinks = table((): FamilyLink[] => [
  { id: 1, status: 1, applicant: FATHER, asked: MOTHER, address: { [FATHER]: { fCall: '老伴', type: 6 }, [MOTHER]: { fCall: '老陈', type: 6 } } },
  { id: 2, status: 1, applicant: DAUGHTER, asked: FATHER, address: { [DAUGHTER]: { fCall: '爸爸', type: 0 }, [FATHER]: { fCall: '女儿', type: 8 } } },
  { id: 3, status: 1, applicant: DAUGHTER, asked: MOTHER, address: { [DAUGHTER]: { fCall: '妈妈', type: 1 }, [MOTHER]: { fCall: '女儿', type: 8 } } },
  { id: 4, status: 0, applicant: FATHER, asked: UNCLE, address: { [FATHER]: { fCall: '二弟', type: 9 }, [UNCLE]: { fCall: '大哥', type: 9 } } },
])

export const linksOf = (user: Person) => familyLinks.filter(link => [link.applicant, link.asked].includes(user.id))
export const acceptedLinksOf = (user: Person) => linksOf(user).filter(link => link.status === 1)
export const otherEnd = (link: FamilyLink, user: Person) => personById(link.applicant === user.id ? link.asked : link.applicant)

/** The person whom a call asks about: the user himself, or a member who has accepted. Anyone else is refused. */
export function personShown(user: Person, id: unknown) {
  if (!id || Number(id) === user.id)
    return user
  const members = acceptedLinksOf(user).map(link => otherEnd(link, user))
  return members.find(member => member.id === Number(id)) ?? refuse('无权查看该用户的数据')
}

/** For what not even the family may see. */
export function requireSelf(user: Person, id: unknown) {
  if (id && Number(id) !== user.id)
    refuse('无权查看该用户的数据')
}
