// What the two login forms and the registration form have in common.
import { ApiModel } from '@/api/model'
import { useSmsCode } from '@/features/account/useSmsCode'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { phoneProblem } from '@/utils/form'
import { toast } from '@/utils/toast'
import { useAgreementGate } from './useAgreementGate'

export function codeProblem(code: string) {
  if (!code)
    return '请输入验证码'
  return code.length < 6 ? '请输入正确的验证码' : ''
}

export function passwordProblem(password: string) {
  if (!password)
    return '请输入密码'
  return password.length < 6 ? '密码不能少于6位' : ''
}

export function useSignInCode(form: { phone: string }, sentText: string) {
  return useSmsCode({
    problem: () => phoneProblem(form.phone),
    // The back end has no type of its own for a login.
    send: () => ApiModel.login.SendCode({ phone: form.phone, type: 'register' }),
    sentText,
    countdownText: seconds => `发送(${seconds}s)`,
  })
}

/** `submit` checks the form, then the agreement, and runs `signIn` once however often it is tapped. */
export function useSignInForm(problem: () => string, signIn: () => Promise<void>) {
  const { agreementTip, agreementPopup, hasAgreed, askToAgree } = useAgreementGate()

  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const complaint = problem()
    if (complaint)
      return toast(complaint)

    lock()
    try {
      if (hasAgreed() || await askToAgree())
        await signIn()
    }
    finally {
      unlock()
    }
  })

  return { agreementTip, agreementPopup, submit: () => submit() }
}
