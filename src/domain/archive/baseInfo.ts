import type { UserProfile } from '@/domain/account/user'
import { bodyDataOf, heightProblem, minimumAgeProblem, weightProblem } from '@/domain/account/body'
import { getAge } from '@/utils/DateUtils'

const ASKED = ['name', 'birthday', 'nation', 'height', 'weight', 'waistline', 'hobby', 'religion'] as const
const REGION = ['province', 'city', 'district'] as const

const isGiven = (value: unknown) => value !== null && value !== undefined && value !== ''

/** The archive's first page. Sex and kind of birthday don't count: everyone has them. */
export function isBaseInfoComplete(user: Partial<UserProfile>) {
  return ASKED.every(field => isGiven(user[field])) && user.waistline !== 0 && REGION.some(field => isGiven(user[field]))
}

/** What its form holds: a text for every field that is typed. */
export function baseInfoOf(user: Partial<UserProfile> = {}) {
  const { province, provinceCode, city, cityCode, district, districtCode } = user
  return {
    ...bodyDataOf({ ...user, sex: user.sex || '2', birthdayType: user.birthdayType || 2 }),
    name: user.name ?? '',
    nation: user.nation ?? '',
    waistline: String(user.waistline || ''),
    area: user.area ?? '',
    hobby: user.hobby ?? '',
    religion: user.religion ?? '',
    province,
    provinceCode,
    city,
    cityCode,
    district,
    districtCode,
  }
}

export type BaseInfo = ReturnType<typeof baseInfoOf>

/** The first thing that is missing or wrong; empty when the form can be saved. */
export function baseInfoProblem({ name, birthday, height, weight }: BaseInfo) {
  if (!name.trim())
    return '请输入姓名'
  if (!birthday)
    return '请选择出生日期'
  if (!height.trim())
    return '请输入身高'
  if (!weight.trim())
    return '请输入体重'
  return heightProblem(height) || weightProblem(weight) || minimumAgeProblem(getAge(birthday))
}
