import type { HabitOption } from '@/domain/vitals/uricAcidProfile'
import { onLoad } from '@dcloudio/uni-app'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { heightProblem, weightProblem } from '@/domain/account/body'
import { drinkingOptions, smokingOptions } from '@/domain/vitals/uricAcidProfile'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { holdsNumber } from '@/utils/cleanNumber'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const figureText = (stored: unknown) => Number(stored) > 0 ? String(stored) : ''

/** A state that is null counts as "never"; one that is missing leaves the question open. */
const answerAmong = (options: HabitOption[], state: unknown) => options.find(({ value }) => value === Number(state))?.value

export function useUricAcidProfile() {
  let id = 0
  const form = reactive({ height: '', weight: '', smokeState: undefined as number | undefined, drinkState: undefined as number | undefined })
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  onLoad(async (rawQuery) => {
    const { userId, type } = readQuery(rawQuery)
    id = Number(userId) || storage.get('userId') || 0
    try {
      const stored = (await ApiModel.main.getUricAcidInfo({ id })).data ?? {}
      // The user may have been quicker than the answer.
      form.height ||= figureText(stored.height)
      form.weight ||= figureText(stored.weight)
      if (Number(type) === 1) {
        form.smokeState ??= answerAmong(smokingOptions, stored.smokeState)
        form.drinkState ??= answerAmong(drinkingOptions, stored.drinkState)
      }
    }
    catch (failure) {
      console.warn('获取尿酸信息失败', failure)
    }
  })

  function problemOf({ height, weight, smokeState, drinkState }: typeof form) {
    if (!holdsNumber(height))
      return '请输入身高'
    if (!holdsNumber(weight))
      return '请输入体重'
    const problem = heightProblem(height) || weightProblem(weight)
    if (problem)
      return problem
    if (smokeState === undefined)
      return '请选择是否吸烟'
    return drinkState === undefined ? '请选择是否饮酒' : ''
  }

  /** After a success the form stays locked: it is about to go. */
  const { trigger: submit, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = problemOf(form)
    if (problem)
      return tellProblem(problem)
    lock()
    try {
      await ApiModel.main.prefectUricAcid({ id, ...form })
      toast('提交成功')
      goOn(leavePage, 1000)
    }
    catch (failure) {
      console.warn('保存尿酸信息失败', failure)
      unlock()
    }
  })

  return { form, submit, isSaving }
}
