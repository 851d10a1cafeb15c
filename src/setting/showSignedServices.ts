import { emitAppEvent } from '@/events'
import { findPageInStack } from '@/utils/functions/pages'
import { replacePage } from '@/utils/route'

const PACKAGES_PAGE = '/setting/pages/chooseSignProject/chooseSignProject'

/** After a signing: goes back to the list of packages, or opens it, with what the user has signed. */
export function showSignedServices() {
  const { page, delta } = findPageInStack(PACKAGES_PAGE)
  if (!page)
    return replacePage(PACKAGES_PAGE, { active: 'sign', payment: 2 })
  emitAppEvent('switchSignTab', { tabName: 'sign', isShowToast: false })
  uni.navigateBack({ delta })
}
