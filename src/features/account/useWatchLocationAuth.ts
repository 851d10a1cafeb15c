/*
 * Holds the state of the switch that lets a watch's location be used, and saves each change. A tap
 * goes through `toggle`, which either opens the warning or saves at once; the warning's own button
 * calls `switchOff`. The page set decides whether to ask and whether the switch moves before the
 * answer.
 */
import type { PageSetName } from './pageSets'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { pageSets } from './pageSets'

export function useWatchLocationAuth(setName: PageSetName) {
  const { userId, watchLocation: { save, asksBeforeOff, movesAtOnce } } = pageSets[setName]
  const isOn = ref(false)
  /** The warning before switching off. It stays until the back end has agreed, so that the user can try again. */
  const isAsking = ref(false)

  // Any value but "1", a missing one included, leaves the switch off.
  onLoad(query => isOn.value = readQuery(query).isLocation === '1')

  const goOn = useWayOut()
  const { trigger: switchTo } = useSubmitGuard(async ({ lock, unlock }, on: boolean) => {
    lock()
    if (movesAtOnce)
      isOn.value = on
    try {
      await save({ userId: userId(), isLocation: on ? 1 : 0 })
      isOn.value = on
      toast('设置成功', { icon: 'success' })
      emitAppEvent('updateInfo-health', 'updateInfo-health')
      goOn(() => isAsking.value = false)
    }
    catch (failure) {
      console.error('设置位置授权失败:', failure)
      // `toggle` asks for the opposite of what was shown, so `!on` is the earlier state, whether
      // or not the switch has moved.
      isOn.value = !on
    }
    unlock()
  })

  async function toggle() {
    if (isOn.value && asksBeforeOff)
      isAsking.value = true
    else
      await switchTo(!isOn.value)
  }

  return { isOn, isAsking, toggle, switchOff: () => switchTo(false) }
}
