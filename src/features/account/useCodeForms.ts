import type { CodeFormRules, PageSet, PageSetName } from './pageSets'
import { reactive } from 'vue'
import { explainFailure } from '@/api/failure'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { leavePage } from '@/utils/leavePage'
import { passwordDigest } from '@/utils/passwordDigest'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'
import { missingPhone, pageSets } from './pageSets'
import { useSmsCode } from './useSmsCode'

interface CodeForm<Change> {
  form: { phone: string }
  /** Why no code can be sent to the typed number. */
  sendProblem: () => string
  saveProblem: () => string
  change: () => Change
  afterSave?: () => Promise<unknown>
}

const missingCode = (code: string) => code ? '' : '请输入验证码'

function newPasswordProblem(password: string) {
  if (!password)
    return '请输入新密码'
  return password.length < 6 ? '新密码不能少于6位数' : ''
}

function useCodeForm<Change>({ forms }: PageSet, rules: CodeFormRules<Change>, { form, sendProblem, saveProblem, change, afterSave }: CodeForm<Change>) {
  const goOn = useWayOut()

  const sms = useSmsCode({
    problem: sendProblem,
    send: () => rules.sendCode({ phone: form.phone }),
    onFailure: failure => explainFailure(failure, '发送失败'),
  })

  const { trigger } = useSubmitGuard(async ({ lock, unlock }) => {
    const complaint = saveProblem()
    if (complaint)
      return toast(complaint)

    lock()
    try {
      await rules.save(change())
      await afterSave?.()
      toast(rules.savedText, { icon: 'success' })
      // Still locked: the back end would refuse the same change again, and the user would think it had failed.
      goOn(leavePage, forms.goBackAfterMs)
    }
    catch (failure) {
      unlock()
      if (forms.saveFailedText)
        explainFailure(failure, forms.saveFailedText)
    }
  })

  return { sms, codeField: forms.codeField, submit: () => trigger() }
}

/** Needs no session: whoever has forgotten his password comes here from the login page. */
export function usePasswordForm(setName: PageSetName) {
  const set = pageSets[setName]
  const { phoneProblem, marksRequired } = set.password
  const form = reactive({ phone: '', code: '', password: '' })

  return {
    form,
    marksRequired,
    ...useCodeForm(set, set.password, {
      form,
      sendProblem: () => phoneProblem(form.phone),
      saveProblem: () => phoneProblem(form.phone) || missingCode(form.code) || newPasswordProblem(form.password),
      change: () => ({ phone: form.phone, code: form.code, pwd: passwordDigest(form.password) }),
    }),
  }
}

export function usePhoneForm(setName: PageSetName) {
  const set = pageSets[setName]
  const form = reactive({ phone: '', code: '' })
  const { id, phone: boundPhone = '' } = readUserInfoBean()?.user ?? {}

  return {
    form,
    boundPhone,
    ...useCodeForm(set, set.phone, {
      form,
      sendProblem: () => form.phone.length === 11 ? '' : '请输入正确的手机号',
      saveProblem: () => missingPhone(form.phone) || missingCode(form.code),
      change: () => ({ ...form }),
      // Otherwise the page behind would go on showing the old number as the bound one.
      afterSave: () => useUserStore().refreshProfile({ id, phone: form.phone }),
    }),
  }
}
