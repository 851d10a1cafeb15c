import type { MealEntry, MealRecord } from '@/domain/clockIn/meals'
import type { Modal } from '@/hooks/useModalPromise'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { clockInSource, isToday, presentTimeOn } from '@/domain/clockIn/entries'
import { findMeal, findRating } from '@/domain/clockIn/meals'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { usePresentTime } from '@/hooks/usePresentTime'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { numberOrZero } from '@/utils/numbers'
import { readJsonQuery, readQuery } from '@/utils/route'
import { firstCharacters } from '@/utils/shorten'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export const REMARK_LENGTH = 100
const TOAST_READ_MS = 1500

type Content = Pick<MealEntry, 'list' | 'imageList'>

/** What the form of foods and the form of photos each do their own way. */
interface MealKind {
  /** Takes its foods or photos from the record being edited, else from the query. Meal 0 is none. */
  open: (query: PageQuery, record: MealRecord | undefined) => { mealType: number, time: string }
  /** What is missing, as the user is told before and after the common checks. */
  firstComplaint?: () => string | false
  lastComplaint?: () => string | false
  /** Nothing when it could not be had, of which the user has been told. */
  content: () => Content | Promise<Content | undefined>
  /** `result` is the result page's query without the foods or photos. */
  leave: (saved: { isEdit: boolean, result: object, content: Content }) => void
}

export function useMealForm(kind: MealKind) {
  let userId = 0
  const { time } = usePresentTime(() => presentTimeOn())
  const recordId = ref<number>()
  const fields = ref({ mealType: 0, score: 0, remark: '' })
  const dialog = ref<Modal>()
  const goOn = useWayOut()

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    const record = readJsonQuery<MealRecord>(query.bean)
    const opened = kind.open(query, record)
    userId = Number.parseInt(query.userId ?? '') || storage.get('userId')!
    // A time of today was only the present one.
    if (record || (opened.time && !isToday(opened.time.slice(0, 10))))
      time.value = opened.time
    recordId.value = record?.id
    fields.value = { mealType: opened.mealType, score: numberOrZero(record?.score), remark: firstCharacters(record?.mealExplain ?? '', REMARK_LENGTH) }
  })

  function complaint() {
    return kind.firstComplaint?.()
      || (!findMeal(fields.value.mealType) && '请选择餐次')
      || (!findRating(fields.value.score) && '请选择饮食健康评价')
      || kind.lastComplaint?.()
  }

  function announceChange() {
    emitAppEvent('addDataRefresh-home')
    emitAppEvent('addDataRefresh-diet')
  }

  function goBackWith(message: string) {
    toast(message, { icon: 'success' })
    goOn(leavePage, TOAST_READ_MS)
  }

  // One lock for saving and deleting. Work that succeeds keeps it, until the page has left.
  const { trigger: runLocked, locked: isBusy } = useSubmitGuard(async ({ lock, unlock }, work: () => Promise<boolean>) => {
    lock()
    if (!await work().catch(failure => console.warn('饮食记录未能更改', failure)))
      unlock()
  })

  async function save() {
    const missing = complaint()
    if (missing) {
      toast(missing)
      return false
    }
    const { mealType, score, remark } = fields.value
    const mealExplain = firstCharacters(remark, REMARK_LENGTH)
    const content = await kind.content()
    if (!content)
      return false
    const entry = { userId, upType: clockInSource(userId, storage.get('userId')), mealType, mealExplain, score, time: time.value, ...content }
    const id = recordId.value
    await (id ? ApiModel.main.updateFoodTakePhoto({ id, ...entry }) : ApiModel.main.addHealthFood(entry))
    announceChange()
    kind.leave({ isEdit: !!id, result: { type: RecordType.Diet, time: entry.time, userId, mealType, mealExplain }, content })
    return true
  }

  async function remove() {
    if (!await dialog.value?.showModal({ title: '提示', content: '删除后该饮食记录将无法恢复，请确认是否删除？' }))
      return false
    await ApiModel.main.deleteHealthFood({ id: recordId.value! })
    announceChange()
    goBackWith('删除成功')
    return true
  }

  const form = reactive({
    recordId,
    fields,
    isBusy,
    change: (changes: Partial<typeof fields.value>) => void Object.assign(fields.value, changes),
    save: () => runLocked(save),
    remove: () => runLocked(remove),
  })

  return { form, dialog, goBackWith }
}

export type MealFormState = ReturnType<typeof useMealForm>['form']
