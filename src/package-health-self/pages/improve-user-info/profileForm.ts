import type { UserProfile } from '@/domain/account/user'
import { bodyDataOf, heightProblem, minimumAgeProblem, weightProblem } from '@/domain/account/body'
import { getAge } from '@/utils/DateUtils'

const TYPED_FIELDS = ['name', 'height', 'weight', 'area', 'urgent', 'urgentPhone', 'urgentRelation'] as const

/** The whole record, since all of it is sent back, with a text for every field that is typed. */
export function profileFormOf(user: Partial<UserProfile> = {}) {
  return {
    ...user,
    id: user.id,
    ...bodyDataOf({ ...user, sex: user.sex || '2', birthdayType: user.birthdayType || 2 }),
    name: user.name ?? '',
    phone: user.phone ?? '',
    area: user.area ?? '',
    urgent: user.urgent ?? '',
    urgentPhone: user.urgentPhone ?? '',
    urgentRelation: user.urgentRelation ?? '',
    diseaseList: (user.diseaseList ?? []).map(({ name, type, time, userId }) => ({ name, type, time, userId })),
  }
}

type ProfileForm = ReturnType<typeof profileFormOf>

export function trimmed(form: ProfileForm): ProfileForm {
  return { ...form, ...Object.fromEntries(TYPED_FIELDS.map(field => [field, form[field].trim()])) }
}

function contactProblem({ urgent, urgentPhone, urgentRelation, phone }: ProfileForm) {
  if (!urgent)
    return '请输入紧急联系人姓名'
  if (!urgentPhone)
    return '请输入紧急联系人联系方式'
  // Wider than `isMobilePhone`: any second digit will do.
  if (!/^1\d{10}$/.test(urgentPhone))
    return '请输入正确的紧急联系人手机号'
  if (urgentPhone === phone.trim())
    return '紧急联系人电话不能与本人电话一致'
  return urgentRelation ? '' : '请输入关系'
}

/** The first thing that is missing or wrong in a trimmed form; empty when it is complete. */
export function profileProblem(form: ProfileForm) {
  return [
    form.name ? '' : '请输入姓名',
    form.birthday ? minimumAgeProblem(getAge(form.birthday)) : '请选择出生日期',
    form.height ? heightProblem(form.height) : '请输入身高',
    form.weight ? weightProblem(form.weight) : '请输入体重',
    form.provinceCode && form.cityCode && form.districtCode ? '' : '请选择所属地区',
    form.area ? '' : '请输入详细住址',
    String(form.historyId ?? '') ? '' : '请选择病史',
  ].find(Boolean) ?? contactProblem(form)
}
