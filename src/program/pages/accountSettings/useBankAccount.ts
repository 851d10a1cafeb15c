/*
 * Fills, checks and saves the bank account form. On load the first saved record is read, its
 * fields are put before those from the query and the session, and only then is the form shown.
 * Saving stops at the first empty field; otherwise it locks, sends the form, shows a toast and
 * leaves the page. The SMS code has its own request, which needs the phone number alone.
 */
import type { BankAccount } from '@/domain/membership/bankAccount'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useSmsCode } from '@/features/account/useSmsCode'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

const { programNet } = ApiModel
const SHOWN_MS = 1040

type BankForm = BankAccount & { code: string }

/** In the order of the form. */
const MISSING: Record<keyof BankForm, string> = {
  userName: '请输入姓名',
  idCard: '请输入身份证号',
  bankCardNumber: '请输入银行卡号',
  bankName: '请输入开户行',
  phone: '请输入手机号码',
  code: '请输入验证码',
}
/**
 * The save looks through the fields in this order, so moving a line in MISSING changes which
 * problem is told first.
 */
const FIELDS = Object.keys(MISSING) as (keyof BankForm)[]

async function savedAccount() {
  const { data } = await programNet.findUserBankInfoPage({ pageNum: 1, pageSize: 10, phone: '', userName: '', orgId: '' })
  return data?.records?.[0]
}

/** The account that the user is paid to. Without a saved one, the form starts with what is known of him. */
export function useBankAccount() {
  const form = reactive<BankForm>({ userName: '', idCard: '', bankCardNumber: '', bankName: '', phone: '', code: '' })
  /** Until then the form is not shown: the saved account would overwrite what has been typed. */
  const isReady = ref(false)

  onLoad(async (query) => {
    const user = readUserInfoBean()?.user
    // A failed read leaves saved undefined, and the form still opens with the fallbacks.
    const saved = await savedAccount().catch(failure => console.warn('未能读取银行账户', failure))
    form.userName = saved?.userName ?? user?.name ?? ''
    // A saved number wins even against the query, while || passes over an empty query value to
    // reach the user's own.
    form.idCard = saved?.idCard ?? (readQuery(query).idCard || user?.idCard || '')
    form.bankCardNumber = saved?.bankCardNumber ?? ''
    form.bankName = saved?.bankName ?? ''
    form.phone = saved?.phone ?? user?.phone ?? ''
    isReady.value = true
  })

  const sms = useSmsCode({
    problem: () => form.phone ? '' : MISSING.phone,
    send: () => programNet.getVerificationCode({ phone: form.phone }),
    countdownText: seconds => `${seconds}秒`,
  })

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const missing = FIELDS.find(field => !form[field])
    if (missing)
      return tellProblem(MISSING[missing])
    lock()
    try {
      await programNet.saveUserBankInfoPage({ id: '', ...form })
    }
    catch {
      // Only a failure unlocks. After success the lock stays, so nothing is sent twice while the
      // toast is shown.
      return unlock()
    }
    toast('提交成功', { icon: 'success', duration: 1000 })
    goOn(leavePage, SHOWN_MS)
  })

  return { form, isReady, sms, save: () => save() }
}
