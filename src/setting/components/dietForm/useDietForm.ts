import type { DietFields, DietRecord, DietRoute } from './dietForms'
import type { PageQuery } from '@/utils/route'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { openedRecord } from '../archiveForm/openedRecord'
import { useArchiveSave } from '../archiveForm/useArchiveSave'
import { useAttachments } from '../attachments/useAttachments'
import { dietForms } from './dietForms'

/** Adds a diet record, or changes the one in the query's `bean`. */
export function useDietForm(route: DietRoute, query: PageQuery) {
  const kind = dietForms[route]
  const { record, isUnreadable, userId, upType } = openedRecord<DietRecord>(query)
  const opened = record && kind.open(record)
  const fields = reactive<DietFields>({ mealType: opened?.mealType ?? 0, time: opened?.time ?? '', mealExplain: record?.mealExplain ?? '' })
  const attachments = useAttachments(record?.mealList?.map(({ imageUrl, ...file }) => ({ ...file, address: imageUrl })))

  function problem() {
    if (!kind.mealNames[fields.mealType - 1])
      return '请选择用餐类型'
    if (!fields.time)
      return '请选择用餐时间'
    return attachments.isEmpty ? kind.texts.missingPhotos : undefined
  }

  /** The back end keeps the stored attachments, so only new ones are sent. */
  async function send() {
    const added = await attachments.upload()
    if (!added)
      return
    const entry = { ...fields, userId, upType, mealList: added.map(({ address, ...file }) => ({ imageUrl: address, ...file })) }
    return record ? ApiModel.setting.editeHealthData(kind.toChange(entry, record)) : ApiModel.setting.addHealthData(kind.toAdd(entry))
  }

  const { save, isSaving } = useArchiveSave({ problem, send, removedIds: attachments.removedIds, announce: () => kind.announce(!record) })

  return { kind, isUnreadable, fields, attachments, save, isSaving }
}
