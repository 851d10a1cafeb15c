/*
 * Takes a network's name and password and passes them to the chosen device, one run at a time.
 * `openForm` remembers the device, `confirm` checks the input and starts a run, and the run's
 * callbacks show toasts and set `isJoining`. Hiding or closing the page aborts the run, and the
 * device search is merged into what the page gets.
 */
import type { RunOutcome } from './provisioningRun'
import { onBackPress, onHide } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'
import { fitsInPackets, ProvisioningStatus } from './protocol'
import { startProvisioning } from './provisioningRun'
import { useDeviceSearch } from './useDeviceSearch'

const FINAL_TEXTS: Partial<Record<RunOutcome, string>> = {
  [ProvisioningStatus.Joined]: 'WIFI配网连接成功',
  [ProvisioningStatus.Malformed]: 'WIFI 名或密码 格式错误',
  [ProvisioningStatus.Failed]: 'WIFI配网连接失败',
  broken: 'WIFI配网连接失败',
}

export function useWifiProvisioning() {
  const form = reactive({ name: '', password: '' })
  const isFormOpen = ref(false)
  const isJoining = ref(false)
  let deviceId = ''
  let run: ReturnType<typeof startProvisioning> | undefined

  function openForm(chosenId: string) {
    deviceId = chosenId
    isFormOpen.value = true
  }

  /** A run goes on without it. */
  function closeForm() {
    isFormOpen.value = false
    form.name = form.password = ''
  }

  function onEnd(outcome: RunOutcome) {
    isJoining.value = false
    toast(FINAL_TEXTS[outcome] ?? '', { icon: outcome === ProvisioningStatus.Joined ? 'success' : 'error' })
    // After a broken run the input stays for another try; an answer from the device ends the
    // matter.
    if (outcome !== 'broken')
      closeForm()
  }

  const { trigger: confirm, locked: isRunning } = useSubmitGuard(async ({ lock, unlock }) => {
    // The sheet still takes taps while it slides away.
    if (!isFormOpen.value)
      return
    if (!form.name || !form.password)
      return toast(form.name ? '请填写WIFI密码' : '请填写WIFI名称', { icon: 'error' })
    if (!fitsInPackets(form.name, form.password))
      return toast('WIFI名称和密码过长，请检查后重试')
    lock()
    // Spreading copies the two strings, so closing the form during a run doesn't change what is
    // sent.
    run = startProvisioning({ deviceId, ...form, onSent: () => toast('开始进行WIFI配置'), onJoining: () => isJoining.value = true, onEnd })
    // Holds the lock until the link is closed too, so that no new run meets the old one's link.
    await run.closed
    unlock()
  })

  onBackPress(({ from }) => {
    const closesForm = from === 'backbutton' && isFormOpen.value
    if (closesForm)
      closeForm()
    // True keeps the page open: the back button first closes the form, then the page.
    return closesForm
  })
  // The search closes the adapter then, and not every phone tells of the links that go with it.
  onHide(() => run?.abort())
  onOwnerEnd(() => run?.abort())

  return { ...useDeviceSearch(), form, isFormOpen, isRunning, isJoining, openForm, closeForm, confirm }
}
