/*
 * Prepares what later steps of the launch rely on: the handling of failures and titles, the cache
 * tag, the Bluetooth log and the session hooks.
 */
import { ApiModel } from '@/api/model'
import { bluetoothLogger } from '@/bluetooth/logger'
import { appCache } from '@/utils/cache'
import { keepQueriesOutOfFailures } from '@/utils/route'
import { storage } from '@/utils/storage'
import { isMiniProgram, systemName } from '@/utils/tools/system'
import { getPhoneProfile } from '#phone/profile'
import { keepPersonInTitles } from './personInTitle'
import { attachSessionEffects } from './sessionEffects'

/** What must be in place before the store and the first page exist. */
export function startUp() {
  const { uniPlatform, compilerVersion, appVersion } = getPhoneProfile()
  console.log('🚀 ~ 当前环境：', 'production')
  console.log('🚀 ~ 当前平台：', uniPlatform)
  console.log('🚀 ~ 当前编译器版本：', compilerVersion)

  keepQueriesOutOfFailures()
  // Titles set before the interceptor exists are not remembered, so it has to come before the
  // first page.
  keepPersonInTitles()

  // Without a stored user the cache tag stays untouched, and the log gets '' as its user.
  const userId = storage.get('user-id') ?? ''
  if (userId)
    appCache.setCacheTag(userId)

  bluetoothLogger
    .configure({ report: ApiModel.device.ReportBluetoothLog })
    .setContext({ userId, platform: isMiniProgram() ? 'mini-program' : 'app', os: systemName(), appVersion })
  attachSessionEffects()
}
