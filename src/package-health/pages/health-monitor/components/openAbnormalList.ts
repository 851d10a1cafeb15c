import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import type { BloodFatType, VitalSignType } from '@/domain/vitals/metricCodes'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

/** The list is too long for an address, so it travels in the cache. `sex` is that of the person measured. */
export function openAbnormalList(list: ExceptionPoint[], query: { navTitle: string, dataType: VitalSignType, bloodFatType?: BloodFatType, sex?: number | string, userId: number | string }) {
  // WeChat refuses more than 1 MB under a key, which a year of abnormal readings can exceed.
  let newest = list
  while (!appCache.set('health-exception-data', newest) && newest.length)
    newest = newest.slice(Math.ceil(newest.length / 2))
  openPage('/package-health-self/pages/health-exception/index', query)
  if (newest.length < list.length)
    toast(`记录较多，仅显示最近${newest.length}次`, { duration: 3000 })
}
