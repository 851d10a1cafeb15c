import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { parseJoinCode } from '@/features/account/inviteLink'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import { scanCode } from '@/utils/scanCode'
import { watchSession } from '@/utils/session'
import { toast } from '@/utils/toast'

const SIGN_OUT_AFTER_MS = 2000

export function useJoinOrganization() {
  const userStore = useUserStore()
  const authCode = ref('')

  async function scan() {
    const text = await scanCode()
    if (text === undefined)
      return
    const code = parseJoinCode(text)
    if (code)
      authCode.value = code
    else
      toast('扫码错误，请扫描门店用户授权码')
  }

  const { trigger: join } = useSubmitGuard(async ({ lock, unlock }) => {
    const code = authCode.value.trim()
    if (!code)
      return toast('请输入机构授权码')

    lock()
    const session = watchSession()
    try {
      await ApiModel.main.bindAuthCode({ authCode: code })
    }
    catch (failure) {
      unlock()
      throw failure
    }
    toast('关联机构成功！', { icon: 'success', duration: SIGN_OUT_AFTER_MS })
    // Not a page timer: the session belongs to the former organisation and must end even if the user leaves this page.
    setTimeout(() => session.isUnchanged() && userStore.logout(), SIGN_OUT_AFTER_MS)
  })

  return { authCode, scan, join }
}
