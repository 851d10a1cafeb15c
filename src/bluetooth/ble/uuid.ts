/** A UUID in its full upper-case form, also when it is given as the short "fff0". */
export function fullUuid(uuid: string) {
  const upper = uuid.toUpperCase()
  return upper.length <= 8 ? `${upper.padStart(8, '0')}-0000-1000-8000-00805F9B34FB` : upper
}
