import { findPageInStack } from '@/utils/functions/pages'
import { toast } from '@/utils/toast'

const DEVICE_LIST = '/package-health-self/pages/device-list/index'
const HEALTH_TAB = '/pages/health/index'
/** A toast shown any sooner would go with the page that is left. */
const TOAST_DELAY_MS = 600

/** Returns to where the user began with his devices, after one was bound, unbound or deleted, and says `message` there. */
export function backAfterBind(message: string, { isBindedFourG = false, defaultDelta = 1 } = {}) {
  const list = findPageInStack(DEVICE_LIST)
  const target = list.page ?? findPageInStack(HEALTH_TAB).page

  function success() {
    if (target && isBindedFourG)
      target.$vm?.handleFourGDeviceBindSuccess?.()
    else if (message)
      setTimeout(() => toast(message, { icon: 'success', duration: 2000 }), TOAST_DELAY_MS)
  }

  if (target && !list.page)
    uni.switchTab({ url: HEALTH_TAB, success })
  else
    uni.navigateBack({ delta: list.page ? list.delta : defaultDelta, success })
}
