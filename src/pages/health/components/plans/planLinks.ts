// Where the plan cards lead. They show the signed-in user's own plans only.
import type { DefaultPlanRecord } from '@/domain/plans/plans'
import { RecordType } from '@/domain/vitals/metricCodes'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

const ENTRY_PAGE = '/health/pages/addBloodManagerNew/addBloodManagerNew'

/**
 * The id is read at each call, so it is that of whoever is signed in by then. The query is spread
 * last, and a userId in it would win.
 */
const openOwn = (path: string, query: object) => openPage(path, { userId: storage.get('userId'), ...query })

export function openPlanDetails({ id }: DefaultPlanRecord) {
  // A plan without an id has no details to show, so the tap does nothing.
  if (id)
    openPage('/program/pages/weightManagementProgramDetails/weightManagementProgramDetails', { planId: id, dayIndex: 1 })
}

/**
 * The record type travels as `dataType` to this page and to glucose management, but as `option` to
 * the entry page that weight and glucose share.
 */
export const openWeightClockIn = () => openOwn('/health/pages/weightCheckIn/weightCheckInPage', { dataType: RecordType.Weight })
export const openWeightEntry = () => openOwn(ENTRY_PAGE, { option: RecordType.Weight })
export const openGlucoseManagement = () => openOwn('/program/pages/bloodSugarPlanManage/bloodSugarPlanManagePage', { dataType: RecordType.Glucose })
export const openGlucoseEntry = () => openOwn(ENTRY_PAGE, { option: RecordType.Glucose })

export function openSleepView() {
  // An empty profile counts as none; then, as with a profile that lacks a sex, '1' is sent.
  const profile = appCache.get('user-info') || undefined
  openPage('/package-health/pages/health-monitor/index', { userId: storage.get('user-id') ?? '', tabType: 'sleep', sex: profile?.sex || '1' })
}
