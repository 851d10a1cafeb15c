import type { ExceptionPoint } from '@/domain/abnormalReadings'
import type { BloodFatType, VitalSignType } from '@/domain/metricCodes'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'

/** The list is too long for an address, so it travels in the cache. `sex` is that of the person measured. */
export function openAbnormalList(list: ExceptionPoint[], query: { navTitle: string, dataType: VitalSignType, bloodFatType?: BloodFatType, sex?: number | string }) {
  appCache.set('health-exception-data', list)
  openPage('/package-health-self/pages/health-exception/index', query)
}
