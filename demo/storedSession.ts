import { loginAnswerOf, personById, switchesOf } from './server/data/people'

/** What the phone's storage holds after a person has signed in, for tests and tools that don't start at the login page. */
export function storedSession(personId: number): Record<string, unknown> {
  const person = personById(personId)
  const answer = loginAnswerOf(person)
  const { storeStatus, isOpenOneCardSolution, jfStatus, jfRuleStatus, aiButler, showBed, type } = switchesOf(person)
  const cached = (data: unknown) => ({ data, cacheTime: 0, expires: 0 })
  return {
    'token': answer.authorization,
    'tokenId': answer.tokenId,
    'user-id': personId,
    'userId': personId,
    'butlerId': answer.userId,
    'sex': Number(person.sex),
    'userInfoBean': JSON.stringify({ ...answer, user: answer.userInfo }),
    '__cache__tag__': personId,
    [`user-info__${personId}`]: cached(answer.userInfo),
    [`auth-id__${personId}`]: cached(answer.authId),
    ...{ storeStatus, isOpenOneCardSolution, jfStatus, jfRuleStatus, aiButler, showBed, goodsType: type },
  }
}
