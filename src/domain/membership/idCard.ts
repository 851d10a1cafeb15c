import dayjs from 'dayjs'

const WITH_BIRTH_DATE = /^\d{17}[\dX]$/i
const SHOWN_AT_END = 4
const OF_AGE = 18

/** An identity-card number with a star for each character between the first `keepFirst` and the last 4. */
export function maskIdCard(idCard: string, keepFirst: 3 | 6 = 3) {
  const hidden = Math.max(0, idCard.length - keepFirst - SHOWN_AT_END)
  // Of a number that is too short for both ends, nothing is shown.
  return hidden ? idCard.slice(0, keepFirst) + '*'.repeat(hidden) + idCard.slice(-SHOWN_AT_END) : '*'.repeat(idCard.length)
}

/** "138****0001" */
export const maskPhone = (phone: string) => `${phone.slice(0, 3)}****${phone.slice(7)}`

/** Only a number of 18 characters tells the birthday: any other makes an adult. */
export function isMinor(idCard: string, now: Date | number = Date.now()) {
  if (!WITH_BIRTH_DATE.test(idCard))
    return false
  const [year, month, date] = [idCard.slice(6, 10), idCard.slice(10, 12), idCard.slice(12, 14)].map(Number)
  // In a year without a 29 February, that birthday is on 1 March.
  return dayjs(now).isBefore(new Date(year + OF_AGE, month - 1, date))
}
