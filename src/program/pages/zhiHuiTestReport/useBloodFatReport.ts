import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { openDocument } from '@/features/files/documents'
import { safeFileName } from '@/features/files/fileInfo'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

const isAbnormal = ({ status }: { status?: number | null }) => Number(status) === 1

export function useBloodFatReport() {
  const query = usePageQuery()
  const { data: report, status, load } = useLoaded(() => ApiModel.programNet.getDiseaseReportDetail({ id: query.value?.id ?? '' }))
  onLoad(load)

  const { trigger: download } = useSubmitGuard(async ({ lock, unlock }) => {
    const { id, reportUrl } = report.value!
    if (!reportUrl)
      return
    const address = reportUrl.replace(/^http:/, 'https:')
    lock()
    await openDocument(address, { fileType: 'pdf', saveAs: safeFileName(address, String(id)) })
      .catch((failure) => {
        console.warn('报告打开失败', failure)
        toast('报告打开失败，请稍后重试')
      })
      .finally(unlock)
  })

  return {
    report,
    status,
    load,
    isAbnormal,
    abnormal: computed(() => (report.value?.statusList ?? []).filter(isAbnormal)),
    hasNoRisk: computed(() => String(report.value?.result) === '0'),
    download,
  }
}
