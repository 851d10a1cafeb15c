import { isOwn } from '@/features/account/personOf'
import { findPageInStack } from '@/utils/functions/pages'
import { buildUrl } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'

const CLOCK_IN_PAGE = '/health/pages/healthClockIn/healthClockIn'
export const RESULT_PAGE = '/health/pages/submitSuccess/submitSuccess'

export function getClockInSharePath(dataType: number | string) {
  return buildUrl(CLOCK_IN_PAGE, { index: dataType, sharePhone: readUserInfoBean()?.user?.phone ?? '' })
}

/** Leaves a result page for the clock-in page of the same person, without opening that a second time. */
export function returnToClockIn(dataType: number | string, userId?: string) {
  const { delta } = findPageInStack(CLOCK_IN_PAGE)
  if (delta > 0)
    uni.navigateBack({ delta })
  else
    uni.redirectTo({ url: buildUrl(CLOCK_IN_PAGE, { index: dataType, userId: isOwn(userId) ? undefined : userId }) })
}
