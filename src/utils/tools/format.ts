/** A count, from ten thousand on in 万: 12345 is "1.2w". Empty for anything but a number. */
export function formatNumber(value: unknown) {
  if (typeof value !== 'number' || Number.isNaN(value))
    return ''
  return value >= 10_000 ? `${(value / 10_000).toFixed(1)}w` : String(value)
}

/** What a red badge says of a count; empty when there is nothing to count. */
export function badgeText(count: number) {
  return count > 99 ? '99+' : count > 0 ? String(count) : ''
}

/** Completed years of life; 0 for a date that can't be read or is yet to come. */
export function calAge(birthday: unknown) {
  if (typeof birthday !== 'string')
    return 0
  // With slashes every system reads the text, and as local time.
  const birth = new Date(birthday.replace(/-/g, '/'))
  if (Number.isNaN(birth.getTime()))
    return 0
  const today = new Date()
  const isBirthdayAhead = (today.getMonth() - birth.getMonth() || today.getDate() - birth.getDate()) < 0
  return Math.max(0, today.getFullYear() - birth.getFullYear() - (isBirthdayAhead ? 1 : 0))
}

/** The address of a file that only the app's package holds. */
export function loadStatic(path: string) {
  return path ? `/static/app-plus${path}` : ''
}
