import type { RecordKind } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { useUserStore } from '@/store/modules/user'

/** The back end takes the user's latest weight into his profile. */
export function followWeight(kind: number) {
  if (kind === RecordType.Weight)
    useUserStore().getUserSettings({ loading: false }).catch(failure => console.warn('刷新用户信息失败', failure))
}

/** The lists, cards and clock-ins that show such records reload. */
export function announceNewRecord(kind: RecordKind) {
  followWeight(kind)
  emitAppEvent('addDataRefresh', `${kind}`)
  emitAppEvent('addDataRefresh-home', `${kind}`)
  emitAppEvent('addDataRefresh-detail', 'add-detail')
  emitAppEvent('addDataRefresh-clockin', 'add-detail')
}
