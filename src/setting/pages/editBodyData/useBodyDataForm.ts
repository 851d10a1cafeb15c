import type { BodyValue, SomaticDataRecord } from '@/domain/archive/bodyData'
import type { PageQuery } from '@/utils/route'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { heightProblem, weightProblem } from '@/domain/account/body'
import { bodyFields, bodyValueIn } from '@/domain/archive/bodyData'
import { ArchiveKind } from '@/domain/archive/kinds'
import { openedRecord } from '@/setting/components/archiveForm/openedRecord'
import { useArchiveSave } from '@/setting/components/archiveForm/useArchiveSave'

/** Adds an entry of body data, changes the one in the query's `bean` or, when `dataType` is given too, only shows it. */
export function useBodyDataForm(query: PageQuery) {
  const { record, isUnreadable, userId, upType } = openedRecord<SomaticDataRecord>(query)
  const isReadonly = !!query.bean && Number(query.dataType) === ArchiveKind.BodyData
  const time = record?.time ?? ''
  // Texts, so that a stored 0 counts as a value.
  const values = Object.fromEntries(bodyFields.map(({ name }) => [name, String(bodyValueIn(record, name) ?? '')])) as Record<BodyValue, string>
  const form = reactive({ time, values })

  function problem() {
    if (!form.time)
      return '请选择测量时间'
    const missing = bodyFields.find(({ name }) => !form.values[name])
    return missing ? `请输入${missing.label}` : heightProblem(form.values.height) || weightProblem(form.values.weight)
  }

  const { save, isSaving } = useArchiveSave({
    problem,
    send() {
      const entry = { time: form.time, ...form.values, userId, upType }
      return record ? ApiModel.setting.editSomaticData({ id: record.id, ...entry }) : ApiModel.setting.addSomaticData(entry)
    },
  })

  return { title: isReadonly ? '身体数据详情' : query.bean ? '修改身体数据' : '添加身体数据', isUnreadable, isReadonly, form, save, isSaving }
}
