import type { PageQuery } from '@/utils/route'
import { RecordSource } from '@/domain/records/records'
import { readJsonQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

/** Whose record a form of the archive was opened for, and the one that it is to change. */
export function openedRecord<Row extends { id?: number, userId?: number }>({ userId, bean }: PageQuery) {
  const record = readJsonQuery<Row>(bean)
  const ownId = storage.get('userId')!
  const ownerId = Number(userId) || record?.userId || ownId
  return {
    record,
    /** The form must not add a record in place of changing one that it can't read. */
    isUnreadable: !!bean && !record?.id,
    userId: ownerId,
    /** Of a record that is added now. */
    upType: ownerId === ownId ? RecordSource.Own : RecordSource.Family,
  }
}
