// The records that an X3 is sent and gives back, and those of their layouts that are packed bit by bit.

export interface X3UserInfo {
  /** 0 female, 1 male. */
  gender: number
  age: number
  /** In cm. */
  height?: number
  /** In kg. */
  weight?: number
}

interface SedentaryFields {
  threshold: number
  startTime: number
  endTime: number
  /** One bit for each weekday: 127 is every day. */
  dayFlag: number
}

export interface X3SedentarySetting extends SedentaryFields {
  switchFlag: number
  /** In minutes. */
  sedentaryTime: number
}

/** The setting as it is read back: the switch and the minutes have other names. */
export interface X3SedentaryState extends SedentaryFields {
  reserve: number
  enable: number
  idleTime: number
}

export interface X3HeartRateWarning {
  warningSwitch: number
  /** In beats per minute. */
  threshold: number
  reserve?: number
}

export interface X3MedicineReminder {
  /** Since 2000. */
  year: number
  month: number
  day: number
  hour: number
  minute: number
  /** 1 to 7. */
  id: number
  dayFlags: number
  /** The watch holds only reminders that are on. */
  enabled: boolean
  /** "HH:mm" */
  time: string
}

/** What is left out means: from today, every day, numbered by its place in the list. */
export type X3MedicineReminderDraft = Partial<Omit<X3MedicineReminder, 'hour' | 'minute'>> & Record<'hour' | 'minute', number | string>

export const X3Login = { FAILED: 0, SUCCEEDED: 1, NEEDS_REBINDING: 2, UNKNOWN: 3 } as const

export interface X3LoginResult {
  loginResult: typeof X3Login[keyof typeof X3Login]
  message: string
}

// Each field with its width in bits, the highest first.
export const TIME_BITS = { year: 6, month: 4, day: 5, hour: 5, minute: 6, second: 6 }
export const PROFILE_BITS = { gender: 1, age: 7, halfCentimetres: 9, halfKilograms: 10, unused: 5 }
export const REMINDER_BITS = { year: 6, month: 4, day: 5, hour: 5, minute: 6, id: 3, unused: 4, dayFlags: 7 }
export const VERSION_BITS = { fourth: 5, third: 15, second: 8, first: 4 }

export const REMINDER_LENGTH = 5

/** Each field is masked to its width; one that is left out is 0. */
export function packBits<Field extends string>(widths: Record<Field, number>, fields: Partial<Record<NoInfer<Field>, number>>) {
  const bits = Object.entries<number>(widths).map(([field, width]) => ((fields[field as Field] ?? 0) & 2 ** width - 1).toString(2).padStart(width, '0'))
  return bits.join('').match(/.{8}/g)!.map(byte => Number.parseInt(byte, 2))
}

/** Throws when the bytes end before the last field does. */
export function unpackBits<Field extends string>(widths: Record<Field, number>, bytes: Uint8Array) {
  const bits = [...bytes].flatMap(byte => [...byte.toString(2).padStart(8, '0')])
  return Object.fromEntries(Object.entries<number>(widths).map(([field, width]) => {
    if (bits.length < width)
      throw new RangeError(`数据长度不足，缺少 ${field}`)
    return [field, Number.parseInt(bits.splice(0, width).join(''), 2)]
  })) as Record<Field, number>
}
