import type { CheckFileItem, CheckFileRecord } from '@/domain/archive/checkFileRecord'
import type { PaperField, PaperKind } from '@/domain/archive/kinds'
import type { ListedFile } from '@/features/files/fileInfo'
import type { PageQuery } from '@/utils/route'
import { reactive, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { paperEditors, paperProblem } from '@/domain/archive/kinds'
import { paperFieldsOf, paperFormOf } from '@/domain/archive/paperForm'
import { formatFileSize } from '@/features/files/fileInfo'
import { getOffsetTimestamp } from '@/utils/DateUtils'
import { openedRecord } from '../archiveForm/openedRecord'
import { useArchiveSave } from '../archiveForm/useArchiveSave'

/** A stored file has an id. */
type PaperFile = ListedFile & { id?: number }

function listed({ id, imageUrl, name, fileSize, remark }: CheckFileItem): PaperFile[] {
  return imageUrl ? [{ id, path: imageUrl, name: name ?? '', size: fileSize, remark }] : []
}

const toStore = ({ id, path, name, size, remark }: PaperFile): CheckFileItem => ({ id, imageUrl: path, name, remark: size ? formatFileSize(size) : remark ?? '' })

/** Adds a medical paper of one kind, or changes the one in the query's `bean`. */
export function usePaperForm(kind: PaperKind, query: PageQuery) {
  const editor = paperEditors[kind]
  const { record, isUnreadable, userId, upType } = openedRecord<CheckFileRecord>(query)
  const form = reactive(paperFormOf(kind, record))
  const files = ref((record?.[editor.attachments.field] ?? []).flatMap(listed))
  const storedIds = files.value.map(file => file.id)

  const picker = reactive({ isOpen: false, field: 'time' as PaperField | 'reminderDate', value: '', min: '' as string | number, max: 0 })
  let lastPicked = ''

  function openPicker(field: PaperField, to: 'today' | 'inFiveYears') {
    const value = editor.datesOpenOnTheirOwn ? form[field] : lastPicked
    Object.assign(picker, { isOpen: true, field, value, min: editor.firstDay, max: to === 'today' ? Date.now() : getOffsetTimestamp(0, 0, 5) })
  }

  function openReminderPicker() {
    Object.assign(picker, { isOpen: true, field: 'reminderDate', value: lastPicked, min: Date.now(), max: getOffsetTimestamp(0, 0, 5) })
  }

  function pickDate(day: string) {
    lastPicked = form[picker.field] = day
  }

  const { save, isSaving } = useArchiveSave({
    problem: () => paperProblem(kind, form, files.value),
    send() {
      const paper = { ...paperFieldsOf(kind, form), userId, upType: record?.upType ?? upType, [editor.attachments.field]: files.value.map(toStore) }
      return record ? ApiModel.setting.editeHealthData({ id: record.id, ...paper }) : ApiModel.setting.addHealthData(paper)
    },
    removedIds: () => storedIds.filter(id => id !== undefined && !files.value.some(file => file.id === id)) as number[],
    onFailure: failure => editor.failure && explainFailure(failure, editor.failure[record ? 'edit' : 'add'], { icon: 'error' }),
  })

  return { editor, isUnreadable, form, files, picker, openPicker, openReminderPicker, pickDate, save, isSaving }
}
