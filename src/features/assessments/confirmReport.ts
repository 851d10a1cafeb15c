import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { AssessmentStatus } from '@/domain/assessments/reports'
import { emitAppEvent } from '@/events'
import { toast } from '@/utils/toast'

/** Confirms an assessment report, and tells the user and the list how it went. True when it is done. */
export async function confirmReport(id: number | string) {
  try {
    await ApiModel.setting.getAssessmentReportUpdateStatus({ status: AssessmentStatus.done, id })
  }
  catch (failure) {
    console.warn('确认报告失败', failure)
    explainFailure(failure, '确认报告失败', { icon: 'error' })
    return false
  }
  toast('确认完成', { icon: 'success' })
  emitAppEvent('assessmentConfirmed')
  return true
}
