import type { CheckinFieldState } from '@/domain/clockIn/customFields'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref, toRef } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { answerOf, fieldsOf, problemOf } from '@/domain/clockIn/customFields'
import { presentTimeOn } from '@/domain/clockIn/entries'
import { emitAppEvent } from '@/events'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { keepCurrent } from '@/hooks/keepCurrent'
import { useAnswer } from '@/hooks/useAnswer'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { today } from '@/utils/DateUtils'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const leadingNumber = (text = '') => Number.parseInt(text, 10) || 0

function tellOfChange() {
  emitAppEvent('addDataRefresh-home', undefined)
  emitAppEvent('addDataRefresh-diet')
  emitAppEvent('clockin-initData')
}

export function useCustomForm() {
  /** `id` is 0 for a new record. */
  const record = reactive({ id: 0, dataType: 0, day: '', userId: storage.get('userId') })
  keepCurrent(toRef(record, 'day'), () => today.value, day => record.id || (record.day = day))
  const fields = ref<CheckinFieldState[]>([])
  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { popup: pointsPopup, announce } = useEarnedPoints()

  function request() {
    const { id, dataType, userId } = record
    return id ? ApiModel.health.findCustomerCheckinInfo({ id }) : ApiModel.health.getCheckinTypeInfo({ dataType, userId })
  }
  const { status, load } = useAnswer(() => request().catch(toastFailure('加载失败')), (info = {}) => {
    if (record.id)
      Object.assign(record, { id: info.id || record.id, day: info.clockDate || record.day, dataType: info.dataType || info.type || record.dataType })
    fields.value = fieldsOf(info)
  })

  onLoad((rawQuery) => {
    const { userId, type, date, id } = readQuery(rawQuery)
    Object.assign(record, { id: leadingNumber(id), dataType: leadingNumber(type), day: date || today.value, userId: leadingNumber(userId) || record.userId })
    if (record.id || record.dataType)
      load()
    else
      status.value = 'loaded'
  })

  // A kind may ask nothing. But a record whose fields didn't come, or can't be read, would lose its answers.
  const canSave = computed(() => status.value === 'loaded' && (record.id ? fields.value.length > 0 : record.dataType !== 0))

  async function send() {
    const { id, dataType, userId, day } = record
    const body = { dataType, userId, answerList: fields.value.map(answerOf) }
    await (id
      ? ApiModel.health.updateCustomerCheckin({ ...body, id, uploadTime: day })
      : ApiModel.health.addCustomerCheckin({ ...body, uploadTime: presentTimeOn(day.split(' ')[0]) }))
    tellOfChange()
    emitAppEvent('refresh-integral')
    toast(id ? '修改成功' : '打卡成功', { icon: 'success' })
    if (!id && !await announce('plain'))
      toast('打卡成功', { icon: 'success' })
    goOn(leavePage, id ? 1500 : 2000)
  }

  async function erase() {
    await ApiModel.main.deleteHealthData({ ids: String(record.id) }).catch(toastFailure('删除失败'))
    tellOfChange()
    toast('删除成功', { icon: 'success' })
    goOn(leavePage, 1500)
  }

  /** One lock for both buttons. After a success it stays: the form is about to go. */
  const { trigger: write, locked: isBusy } = useSubmitGuard(async ({ lock, unlock }, action: () => Promise<void>) => {
    lock()
    await action().catch((failure) => {
      console.warn('打卡记录未能写入', failure)
      unlock()
    })
  })

  async function save() {
    const problem = problemOf(fields.value)
    if (problem)
      tellProblem(problem)
    else if (canSave.value)
      await write(send)
  }

  async function remove() {
    if (!isBusy.value && (await uni.showModal({ title: '提示', content: '删除后该打卡记录将无法恢复，请确认是否删除？' })).confirm)
      await write(erase)
  }

  return { fields, status, load, isEdit: computed(() => record.id !== 0), canSave, isBusy, save, remove, pointsPopup }
}
