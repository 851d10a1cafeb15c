import type { Sex, UserProfile } from './user'
import dayjs from 'dayjs'
import { parseDateValue } from '@/utils/DateUtils'

/** What a watch's and a scale's figures depend on, as a form holds it. */
export interface BodyData {
  /** "1958-02-17", or empty. */
  birthday: string
  /** 1 lunar, 2 solar. */
  birthdayType: number
  sex: Sex
  /** In centimetres. */
  height: string
  /** In kilograms. */
  weight: string
}

export const BIRTHDAY_TYPE_OPTIONS = [{ value: 2, label: '公历' }, { value: 1, label: '农历' }]
export const EARLIEST_BIRTHDAY = '1900-01-01'

export const isWithin = (typed: string | number, min: number, max: number) => Number(typed) >= min && Number(typed) <= max

/** Whatever form stores a height or a weight holds it to these bounds, so that no height in metres gets through. */
export const HEIGHT_BOUNDS = { min: 50, max: 260 }
const WEIGHT_BOUNDS = { min: 3, max: 300 }
export const heightProblem = (height: string) => isWithin(height, HEIGHT_BOUNDS.min, HEIGHT_BOUNDS.max) ? '' : '请输入正确身高'
export const weightProblem = (weight: string) => isWithin(weight, WEIGHT_BOUNDS.min, WEIGHT_BOUNDS.max) ? '' : '请输入正确体重'
export const minimumAgeProblem = (age: number) => age < 14 ? '需要年满14岁才可使用' : ''

/** What to tell the user before a device is bound; empty when all is fine. A form with a weight goes on with `weightProblem`. */
export function bodyProblem({ birthday, sex, height }: Pick<BodyData, 'birthday' | 'sex' | 'height'>) {
  if (!birthday)
    return '请选择出生日期'
  return sex ? heightProblem(height) : '请选择性别'
}

/** Profiles hold birthdays as texts, seconds or milliseconds. Empty for what can't be anyone's birthday. */
export function normaliseBirthday(value: string | number | null | undefined) {
  const text = String(typeof value === 'number' ? Math.trunc(value) : value ?? '').trim()
  // Not left to `parseDateValue`: it takes the milliseconds of anyone born before 2001 for seconds.
  const digits = text.match(/^-?(\d+)$/)?.[1]
  const moment = dayjs(digits ? Number(text) * (digits.length <= 10 ? 1000 : 1) : parseDateValue(text))
  const day = moment.format('YYYY-MM-DD')
  return moment.isValid() && day >= EARLIEST_BIRTHDAY && !moment.isAfter(dayjs(), 'day') ? day : ''
}

export function bodyDataOf({ birthday, birthdayType, sex, height, weight }: Partial<UserProfile> = {}): BodyData {
  return {
    birthday: normaliseBirthday(birthday),
    birthdayType: Number(birthdayType) || 1,
    sex: String(sex || '1') as Sex,
    height: String(Number(height) || ''),
    weight: String(Number(weight) || ''),
  }
}
