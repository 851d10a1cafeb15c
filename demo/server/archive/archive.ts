// The papers and diet records of the health archive. Their ids, and those of their attachments, share a few paths with the readings and the body photos.
import type { Person } from '../data/people'
import type { NewArchiveRecord } from './pastPapers'
import type { CheckFileItem, CheckFileRecord } from '@/domain/archive/checkFileRecord'
import { ArchiveKind, paperEditors } from '@/domain/archive/kinds'
import { personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'
import { pastArchive } from './pastPapers'

type StoredArchiveRecord = Omit<NewArchiveRecord, 'attachments'> & { id: number, attachments: (CheckFileItem & { id: number })[] }

/** Readings have nine digits, body photos few. */
const FIRST_ATTACHMENT_ID = 500_000

let lastAttachmentId: number
const withId = (file: CheckFileItem) => ({ ...file, id: ++lastAttachmentId })

const archive = table((): StoredArchiveRecord[] => {
  lastAttachmentId = FIRST_ATTACHMENT_ID
  return pastArchive().map((record, index) => ({ ...record, id: index + 1, attachments: record.attachments.map(withId) }))
})

export const archiveOf = (person: Person, kind: number) => archive.filter(({ userId, dataType }) => userId === person.id && dataType === kind)

export function addToArchive(record: NewArchiveRecord) {
  archive.push({ ...record, id: nextId(archive), attachments: record.attachments.map(withId) })
}

export function attach(record: StoredArchiveRecord, files: CheckFileItem[]) {
  record.attachments.push(...files.map(withId))
}

/** A record that the user may see and change; nothing when the id is that of something else. */
export function archiveRecordShown(user: Person, id: unknown) {
  const record = archive.find(record => record.id === Number(id))
  if (record)
    personShown(user, record.userId)
  return record
}

export function removalFromArchive(user: Person, id: unknown) {
  const record = archiveRecordShown(user, id)
  return record && (() => void archive.splice(archive.indexOf(record), 1))
}

export function removalOfAttachment(user: Person, id: unknown) {
  const owner = archive.find(({ attachments }) => attachments.some(file => file.id === Number(id)))
  if (!owner)
    return
  personShown(user, owner.userId)
  return () => void (owner.attachments = owner.attachments.filter(file => file.id !== Number(id)))
}

/** The field of a record's attachments. */
export function attachmentsFieldOf(kind: ArchiveKind) {
  return kind === ArchiveKind.Diet ? 'mealList' : kind === ArchiveKind.BodyData ? undefined : paperEditors[kind]?.attachments.field
}

export function archiveAnswer({ id, userId, dataType, upType, createdAt, fields, attachments }: StoredArchiveRecord): CheckFileRecord {
  return { ...fields, id, userId, dataType, upType, createTime: timeText(createdAt), [attachmentsFieldOf(dataType)!]: attachments }
}
