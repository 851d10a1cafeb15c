/*
 * Provides the state and actions of the two login forms, one by password and one by text-message
 * code. Each hands a check and a sign-in call to `useSignInForm`, which runs the check, then the
 * agreement, then the call. Both end in `enterApp`, which runs only once the store's login has
 * resolved.
 */
import { onMounted, reactive } from 'vue'
import { returnAfterSignIn } from '@/package-login/returnAfterSignIn'
import { codeProblem, passwordProblem, useSignInCode, useSignInForm } from '@/package-login/signInForm'
import { triggerOneTapLogin } from '@/services/oneTapLogin'
import { useUserStore } from '@/store/modules/user'
import { envConfig } from '@/utils/envConfig'
import { phoneProblem } from '@/utils/form'
import { toast } from '@/utils/toast'

/**
 * The health page is only the fallback: an invitation to an activity takes precedence in
 * `returnAfterSignIn`.
 */
function enterApp() {
  toast('登录成功')
  returnAfterSignIn(() => uni.reLaunch({ url: '/pages/health/index' }))
}

export function usePasswordLogin() {
  const form = reactive({ phone: '', userPwd: '' })
  // Offered unasked, so a phone that can't do it is not told so.
  onMounted(() => triggerOneTapLogin(false))

  return {
    form,
    ...useSignInForm(
      () => phoneProblem(form.phone) || passwordProblem(form.userPwd),
      () => useUserStore().passwordLogin(form).then(enterApp),
    ),
  }
}

/**
 * `sms` shares the reactive form, so the code goes to the number as it stands when it is
 * requested.
 */
export function useCodeLogin() {
  const form = reactive({ phone: '', code: '' })

  return {
    form,
    sms: useSignInCode(form, '验证码发送成功'),
    ...useSignInForm(
      () => phoneProblem(form.phone) || codeProblem(form.code),
      () => useUserStore().codeLogin({ ...form, appid: envConfig.wxAppId || '' }).then(enterApp),
    ),
  }
}
