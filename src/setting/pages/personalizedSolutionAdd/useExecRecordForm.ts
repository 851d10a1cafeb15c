import type { ExecAttachment } from '@/domain/archive/execRecord'
import type { PageQuery } from '@/utils/route'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { openedRecord } from '@/setting/components/archiveForm/openedRecord'
import { useArchiveSave } from '@/setting/components/archiveForm/useArchiveSave'
import { useAttachments } from '@/setting/components/attachments/useAttachments'

/** A stored record, under the names by which it is handed to this page. */
interface OpenedExecRecord {
  id: number
  time?: string | null
  mealExplain?: string | null
  sleepExec?: string | null
  sportExec?: string | null
  mealList?: ExecAttachment[] | null
}

/** Adds how a plan was carried out on one occasion, or changes the record in the query's `bean`. */
export function useExecRecordForm(query: PageQuery) {
  const { record, isUnreadable } = openedRecord<OpenedExecRecord>(query)
  const fields = reactive({
    mealTime: record?.time ?? '',
    mealExplain: record?.mealExplain ?? '',
    sleepExec: record?.sleepExec ?? '',
    sportExec: record?.sportExec ?? '',
  })
  const attachments = useAttachments(record?.mealList?.map(({ url, ...file }) => ({ ...file, address: url })))

  /** The back end keeps the stored attachments, so only new ones are sent. */
  async function send() {
    const added = await attachments.upload()
    if (!added)
      return
    const entry = { ...fields, imgList: added.map(({ address, ...file }) => ({ url: address, ...file })), dietId: query.id }
    return record ? ApiModel.setting.execRecordEdit({ id: record.id, ...entry }) : ApiModel.setting.execRecordAdd(entry)
  }

  const { save, isSaving } = useArchiveSave({
    problem: () => attachments.isEmpty && !Object.values(fields).some(Boolean) ? '请填写至少一项信息' : undefined,
    send,
    removedIds: attachments.removedIds,
  })

  return { isUnreadable, fields, attachments, save, isSaving }
}
