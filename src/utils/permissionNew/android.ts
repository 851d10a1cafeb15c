/*
 * Asks Android for one permission and turns the answer into three flags. The request's answer is
 * combined with a fresh look at the permission itself, so a failed request still reports what the
 * system has granted.
 */
import type { AndroidAnswer } from '#phone/permissions'
import { toast } from '@/utils/toast'
import { askAndroidPermissions, hasAndroidPermission } from '#phone/permissions'

export { hasAndroidPermission }

export interface PermissionRequestResult {
  granted: boolean
  /** The system will not ask the user again. */
  deniedAlways: boolean
  /** Denied this time only. */
  deniedPresent: boolean
}

/** Never rejects. */
export async function requestAndroidPermission(permission: string): Promise<PermissionRequestResult> {
  // A rejection becomes an empty answer, which leaves both denial flags false.
  const answer = await askAndroidPermissions([permission]).catch((): AndroidAnswer => ({}))
  const granted = !!answer.granted?.length || hasAndroidPermission(permission)
  const deniedAlways = !!answer.deniedAlways?.length
  const deniedPresent = !granted && !deniedAlways && !!answer.deniedPresent?.length
  if (deniedPresent)
    toast('权限未授权')
  return { granted, deniedAlways, deniedPresent }
}
