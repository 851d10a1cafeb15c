import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, MOTHER, personById } from '~demo/server/data/people'

/** No region has this code, so nobody has such a number. */
const NOWHERE = '990106'
const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** The last digit of an identity-card number follows from the others. */
function lastDigit(text: string) {
  return '10X98765432'[WEIGHTS.reduce((sum, weight, index) => sum + weight * Number(text[index]), 0) % 11]
}

export const isIdCard = (text: string) => /^\d{17}[\dX]$/i.test(text) && lastDigit(text) === text[17].toUpperCase()

/** The third digit from the end is odd for men. */
function invent(birthday: string, sex: string) {
  const digits = `${NOWHERE}${birthday.replaceAll('-', '')}01${sex === '1' ? 7 : 6}`
  return digits + lastDigit(digits)
}

interface Holder { realName: string, phone: string, idCard: string, birthday: string, sex: string }

const ofPerson = ({ name, phone, birthday, sex }: Person): Holder => ({ realName: name, phone, birthday, sex, idCard: invent(birthday, sex) })

const CHILDS_BIRTHDAY = dayjs().subtract(12, 'year').subtract(4, 'month').format('YYYY-MM-DD')

/** The brother has none, and neither has whoever registers. The child has no account. */
export const father = ofPerson(personById(FATHER))
export const mother = ofPerson(personById(MOTHER))
export const daughter = ofPerson(personById(DAUGHTER))
export const child: Holder = { realName: '周乐乐', phone: daughter.phone, birthday: CHILDS_BIRTHDAY, sex: '1', idCard: invent(CHILDS_BIRTHDAY, '1') }

const numbers: Record<number, string | undefined> = { [FATHER]: father.idCard, [MOTHER]: mother.idCard, [DAUGHTER]: daughter.idCard }

export const idCardOf = ({ id }: Person) => numbers[id]

/** What a number tells of its holder. One of 15 characters tells it in two digits less. */
export function factsIn(idCard: string) {
  const isLong = idCard.length === 18
  const birthday = dayjs(isLong ? idCard.slice(6, 14) : `19${idCard.slice(6, 12)}`, 'YYYYMMDD')
  return { age: Math.max(0, dayjs().diff(birthday, 'year')) || 0, sex: Number(isLong ? idCard[16] : idCard[14]) % 2 ? '1' : '2' }
}
