import { ApiModel } from '@/api/model'
import { SPORTS_STATUS } from '@/domain/plans/exercisePlan'
import { lessonReport } from '@/domain/plans/lessonView'
import { emitAppEvent } from '@/events'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'

/** An exercise lesson that the user starts and, once it is done, reports. What he fills in is written into `lesson`. */
export function useLesson(id: string) {
  const { data: lesson, status, load } = useLoaded(() => ApiModel.setting.findSportsPlanDetail({ id }))
  load()

  const goOn = useWayOut()
  const { trigger: advance, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    const plan = lesson.value!
    lock()
    try {
      await (plan.status === SPORTS_STATUS.WAITING
        ? ApiModel.setting.udpateSportsStatus({ id, status: SPORTS_STATUS.RUNNING })
        : ApiModel.setting.updateSportsPlan(lessonReport(plan)))
    }
    catch (failure) {
      console.warn('运动方案保存失败', failure)
      return unlock()
    }
    emitAppEvent('refreshExerciseProgramList', '')
    goOn(leavePage, 0, '保存成功')
  })

  return { lesson, status, load, advance, isSaving }
}
