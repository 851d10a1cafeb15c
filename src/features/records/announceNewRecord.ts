import type { RecordKind } from '@/domain/records/records'
import { emitAppEvent } from '@/events'

/** The lists, cards and clock-ins that show such records reload. */
export function announceNewRecord(kind: RecordKind) {
  emitAppEvent('addDataRefresh', `${kind}`)
  emitAppEvent('addDataRefresh-home', `${kind}`)
  emitAppEvent('addDataRefresh-detail', 'add-detail')
  emitAppEvent('addDataRefresh-clockin', 'add-detail')
}
