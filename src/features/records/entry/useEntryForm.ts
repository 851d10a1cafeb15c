import type { EntryPage } from './entryPages'
import type { EditedRow, EntryDraft } from '@/domain/records/entry'
import type { FieldName } from '@/domain/records/entryFields'
import type { PageQuery } from '@/utils/route'
import { reactive } from 'vue'
import { inBackground } from '@/api/background'
import { ApiModel } from '@/api/model'
import { heightProblem } from '@/domain/account/body'
import { entryOf, finishedFigures, heightText, measuringTimeOf, sourceOfEntry, startingFigures, weightChangeQuestion } from '@/domain/records/entry'
import { entryProblemOf } from '@/domain/records/entryChecks'
import { entryFieldsOf } from '@/domain/records/entryFields'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { usePresentTime } from '@/hooks/usePresentTime'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { formatNow } from '@/utils/DateUtils'
import { leavePage, leavePages } from '@/utils/leavePage'
import { readJsonQuery, replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { sleep } from '@/utils/tools/timing'
import { announceNewRecord, followWeight } from '../announceNewRecord'
import { resultPageOf } from './entryPages'
import { useRemark } from './useRemark'

export interface EntryRequest {
  kind: number
  /** Whose reading it is. */
  userId?: number
  formType: number
  edited?: EditedRow
}

/** The longest that saving waits for it. */
const LAST_WEIGHT_MS = 3000

/** Nothing when the row to correct can't be read: the form must not add a record in place of correcting one. */
export function entryRequestOf({ option, userId, formType, bean }: PageQuery): EntryRequest | undefined {
  const edited = readJsonQuery<EditedRow>(bean)
  if (bean === undefined || edited?.id)
    return { kind: Number.parseInt(option ?? ''), userId: Number.parseInt(userId ?? '') || storage.get('userId'), formType: Number(formType ?? 0), edited }
}

async function heightOf(userId?: number) {
  const own = userId === storage.get('userId') ? readUserInfoBean() : undefined
  return heightText(own?.user?.height) || heightText(own?.height)
    || heightText((await ApiModel.main.findUserBaseInfo({ userId })).data?.height)
}

export function useEntryForm({ kind, userId, formType, edited }: EntryRequest, page: EntryPage) {
  const isOwn = userId === storage.get('userId')
  const figures = reactive(startingFigures(kind, edited))
  const { time } = usePresentTime(() => formatNow('YYYY-MM-DD HH:mm:ss'))
  if (edited)
    time.value = measuringTimeOf(kind, edited)
  const remark = kind === RecordType.Glucose || kind === RecordType.BloodPressure ? reactive(useRemark(kind, edited?.remark ?? '')) : undefined

  // Of what a scale has measured only the girths can be corrected. What it lacks, or a height that is refused, stays open, or it could never be saved.
  const isMeasured = kind === RecordType.Weight && edited?.upType === RecordSource.Device
  const isTimeLocked = isMeasured && !!time.value
  const isFixed = { weight: !!figures.weight, height: !heightProblem(figures.height) } as Partial<Record<FieldName, boolean>>
  const fields = entryFieldsOf(kind, page.bodyCap).map(field => ({ ...field, isLocked: isMeasured && !!isFixed[field.name] }))

  // A late failure of it would pass for one of the saving.
  const lastWeight = useLoaded(() => inBackground(() => ApiModel.programNet.getNewestAStripOfData({ id: userId, dataType: RecordType.Weight })))
  const isNewWeight = kind === RecordType.Weight && !edited
  const weightAsked = isNewWeight && page.knowsLastWeight && lastWeight.load()
  /** The profile's comes first: it may have been corrected since the last weight. */
  async function offerHeight() {
    let height = await heightOf(userId).catch(failure => console.warn('获取身高失败', failure))
    if (!height) {
      await weightAsked
      height = heightText(lastWeight.data.value?.height)
    }
    // The user may have been quicker than the answers.
    figures.height ||= height
  }
  if (isNewWeight)
    offerHeight()

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const toSend = (draft: EntryDraft) => ({ ...entryOf(draft), userId, upType: sourceOfEntry(kind, isOwn, edited) })

  async function add(draft: EntryDraft) {
    const { data: tips } = await ApiModel.main.addHealthData(toSend(draft))
    announceNewRecord(kind)
    if (page.refreshesPoints) {
      emitAppEvent('refresh-integral', '')
      emitAppEvent('refresh-integral-mine', '')
    }

    const ending = page.endingOf(kind, formType)
    if (ending === 'result') {
      const { path, query } = resultPageOf(draft, userId, tips)
      return goOn(() => replacePage(path, query), 0, '添加成功')
    }
    toast(ending.toast, { icon: 'success' })
    goOn(leavePage, ending.backAfterMs)
  }

  async function correct(draft: EntryDraft, id: number) {
    await ApiModel.main.modifyHealthData({ id, ...toSend(draft) })
    toast('修改成功', { icon: 'success' })
    followWeight(kind)
    emitAppEvent('modifyDataRefresh', `${kind}`)
    emitAppEvent('modifyDataRefresh-detail', 'modify-detail')
    emitAppEvent('modifyDataRefresh-home', `${kind}`)
    emitAppEvent('modifyDataRefresh-clockin', 'modify-detail')
    // A weight is corrected from its report, which would still show the former figures.
    goOn(() => leavePages(kind === RecordType.Weight ? 2 : 1))
  }

  const question = reactive({ isShown: false, text: '' })
  /** Nobody is left to answer the question: what he has sent off is saved. */
  let hasLeft = false
  onOwnerEnd(() => hasLeft = true)

  /** After a success the form stays locked: it is about to go. */
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }, isConfirmed: boolean) => {
    const draft = { kind, figures: finishedFigures(figures), time: time.value, remark: remark?.text ?? '' }
    const problem = entryProblemOf(draft, page.smallestWaist)
    if (problem)
      return tellProblem(problem)

    lock()
    // Whoever is quicker than the last weight is asked too, unless it is so late that he would leave.
    await Promise.race([weightAsked, sleep(LAST_WEIGHT_MS)])
    const doubt = isConfirmed || hasLeft ? '' : weightChangeQuestion(draft.figures.weight, lastWeight.data.value?.dataValue)
    if (doubt) {
      unlock()
      return Object.assign(question, { isShown: true, text: doubt })
    }
    question.isShown = false

    try {
      await (edited ? correct(draft, edited.id) : add(draft))
    }
    catch (failure) {
      console.warn(edited ? 'modifyHealthDataSubmit error:' : 'addHealthDataSubmit error:', failure)
      unlock()
    }
  })

  return { fields, figures, time, isTimeLocked, remark, question, isSaving, submit: () => save(false), confirmWeight: () => save(true) }
}
