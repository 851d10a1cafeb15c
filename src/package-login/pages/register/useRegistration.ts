/*
 * Holds the registration form and sends it together with the inviter's fields. On load the query
 * sets the number, says whether it is already verified and starts the invitation. Submitting runs
 * `problem`, then the agreement, then `register`, and a successful registration leads to the
 * activity that invited the user or else to the home tab.
 */
import type { RegisterForm } from '@/domain/account/user'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { returnAfterSignIn } from '@/package-login/returnAfterSignIn'
import { codeProblem, passwordProblem, useSignInCode, useSignInForm } from '@/package-login/signInForm'
import { useUserStore } from '@/store/modules/user'
import { phoneProblem } from '@/utils/form'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useInvitation } from './useInvitation'

const AFTER_ONE_TAP_LOGIN = 2

/**
 * The four fields left out belong to the invitation and join only in `register`. `Required` makes
 * sure that each of the others has a starting value.
 */
type OwnFields = Required<Omit<RegisterForm, 'authCode' | 'invitePhone' | 'inviteType' | 'organizationsId'>>

export function useRegistration() {
  const form = reactive<OwnFields>({ phone: '', name: '', code: '', password: '', sex: '1', birthdayType: '1', birthday: '1970-01-01' })
  /** The carrier has vouched for the number: it is fixed, and needs neither code nor password. */
  const isPhoneVerified = ref(false)
  const invitation = useInvitation()

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    isPhoneVerified.value = Number.parseInt(query.registerType ?? '') === AFTER_ONE_TAP_LOGIN
    form.phone = query.phone ?? ''
    invitation.begin(query)
  })

  // The first non-empty text wins, so the order here is the order in which the user is told. A
  // name of spaces alone counts as none.
  function problem() {
    return phoneProblem(form.phone)
      || (form.name.trim() ? '' : '请输入姓名')
      || (isPhoneVerified.value ? '' : codeProblem(form.code) || passwordProblem(form.password))
      || (form.birthday ? '' : '请选择出生日期')
  }

  async function register() {
    // If this rejects, neither the toast nor the navigation follows.
    await useUserStore().registerAccount({ ...form, ...invitation.formFields() })
    toast('注册成功', { icon: 'success' })
    returnAfterSignIn(() => uni.switchTab({ url: '/pages/home/index' }))
  }

  // `gate` holds the refs for the agreement's tip and popup. The page must bind both: with no tip
  // nobody counts as agreed, and with no popup the question is answered with no.
  const { submit: submitRegistration, ...gate } = useSignInForm(problem, register)
  return { form, isPhoneVerified, invitation, sms: useSignInCode(form, '发送成功'), submitRegistration, ...gate }
}
