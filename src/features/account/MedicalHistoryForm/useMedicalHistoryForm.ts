import type { MedicalHistory, MedicalHistoryItem, MedicalHistoryParams } from '@/domain/account/medicalHistory'
import { reactive, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { eventsOf, historyOf, MedicalEventType, NAMED_ILLNESSES } from '@/domain/account/medicalHistory'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { leavePage } from '@/utils/leavePage'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/** Where the form's two pages differ. */
export const VARIANTS = {
  profile: { noneExcludesOthers: true, needsWholeRows: true, keepsUnprefixedName: true, earliestDate: '1900-01-01' },
  archive: { noneExcludesOthers: false, needsWholeRows: false, keepsUnprefixedName: false, earliestDate: '1900-02-01' },
}

const SECTIONS = [
  { type: MedicalEventType.operation, shownBy: 'operation', title: '手术', placeholder: '请输入手术名称', complaint: '手术名称或者时间必填' },
  { type: MedicalEventType.injury, shownBy: 'trauma', title: '外伤', placeholder: '请输入外伤名称', complaint: '外伤名称或者时间必填' },
] as const

const NONE = '无'

export function useMedicalHistoryForm(params: MedicalHistoryParams, variant: keyof typeof VARIANTS, handBack: (history: MedicalHistory) => void) {
  const rules = VARIANTS[variant]
  const userId = params.userId || storage.get('user-id')
  const storedIds = String(params.medicIds ?? '').split(',').filter(Boolean)
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  const { data: dictionary, status, load } = useLoaded(async () => {
    try {
      const answer = await ApiModel.main.getMedicalHistoryData({})
      // Saving would erase the illnesses that can't be shown.
      if (!answer.data?.list || (storedIds.length && !answer.data.list.length))
        throw new Error('病史字典为空')
      return answer
    }
    catch (failure) {
      console.error('获取病史数据失败:', failure)
      throw failure
    }
  })

  const illnesses = ref<MedicalHistoryItem[]>([])
  watch(dictionary, (loaded) => {
    illnesses.value = loaded!.list.map(({ id, name, mark, status }) => ({ id, dictTypeId: id, dictName: name, mark, status, isChecked: storedIds.includes(String(id)) }))
  }, { flush: 'sync' })

  function storedName(id: string) {
    const { field, prefix } = NAMED_ILLNESSES[Number(id)]!
    const text = params[field] ?? ''
    if (text.includes(prefix))
      return text.slice(text.indexOf(prefix) + prefix.length)
    return rules.keepsUnprefixedName ? text : ''
  }
  const names = reactive<Record<number, string>>(Object.fromEntries(Object.keys(NAMED_ILLNESSES).map(id => [id, storedName(id)])))

  const sections = reactive(SECTIONS.map((section) => {
    const rows = eventsOf(params.diseaseList, section.type)
    return { ...section, rows, answer: rows.length ? '1' : '0' }
  }))
  type Section = typeof sections[number]

  function tick(illness: MedicalHistoryItem, isChecked = !illness.isChecked) {
    if (!params.isSave)
      return
    if (rules.noneExcludesOthers && illness.dictName === NONE) {
      illnesses.value.forEach(each => each.isChecked = each.id === illness.id)
      Object.keys(names).forEach(id => names[Number(id)] = '')
      return
    }
    if (rules.noneExcludesOthers)
      illnesses.value.filter(({ dictName }) => dictName === NONE).forEach(none => none.isChecked = false)
    illness.isChecked = isChecked
  }

  function answer(section: Section, choice: string) {
    if (params.isSave)
      Object.assign(section, { answer: choice, rows: choice === '1' ? section.rows : [] })
  }

  function addRow(section: Section) {
    section.rows.push({ name: '', time: '', userId, type: section.type })
  }

  function problemOf({ historyId, diseaseList }: MedicalHistory) {
    if (!historyId && !diseaseList.length)
      return '请选择病史'
    return rules.needsWholeRows && sections.find(({ rows }) => rows.some(row => !row.name || !row.time))?.complaint
  }

  // It stays locked once it has succeeded: a second tap would go back a second page.
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    if (status.value !== 'loaded')
      return
    const history = historyOf(illnesses.value, names, sections.flatMap(({ rows }) => rows))
    const complaint = problemOf(history)
    if (complaint)
      return tellProblem(complaint)

    lock()
    if (Number(params.formType) === 1) {
      const { historyId, tumour, other, diseaseList } = history
      try {
        await ApiModel.main.updateUserInfo({ id: Number(userId), historyId, tumour, other, diseaseList })
      }
      catch {
        return unlock()
      }
      await useUserStore().refreshProfile({ id: Number(userId), historyId, historyName: history.historyMedic, tumour, other, diseaseList })
      toast('保存成功', { icon: 'success' })
      emitAppEvent('updateInfo-healthRecord', 'updateInfo-healthRecord')
    }
    else {
      handBack(history)
    }
    goOn(leavePage)
  })

  load()

  return { status, load, dictionary, illnesses, names, sections, tick, answer, addRow, save }
}
