import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { AssessmentStatus, isConfirmable } from '@/domain/assessments/reports'
import { assessmentReportOf } from '@/domain/assessments/reportView'
import { confirmReport } from '@/features/assessments/confirmReport'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'

export function useAssessmentReport() {
  const reportStatus = ref<number>(AssessmentStatus.unsent)
  let answerId = ''

  const { data: report, status, load } = useLoaded(async () => {
    const answer = answerId ? (await ApiModel.programNet.getHealthAssessment({ answerId })).data : null
    return { data: answer && assessmentReportOf(answer.questions ?? []) }
  })

  onLoad((options) => {
    const query = readQuery(options)
    answerId = query.answerId ?? ''
    reportStatus.value = Number.parseInt(query.status ?? '') || AssessmentStatus.unsent
    load()
  })

  const goOn = useWayOut()
  // Once confirmed it stays locked: a second tap would go back a second page.
  const { trigger: confirm } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    if (!await confirmReport(answerId))
      return unlock()
    reportStatus.value = AssessmentStatus.done
    goOn(leavePage)
  })

  return { report, status, load, canConfirm: computed(() => !!report.value && isConfirmable(reportStatus.value)), confirm }
}
