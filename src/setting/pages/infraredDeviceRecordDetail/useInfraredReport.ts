import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { documentAddressOf, openDocument } from '@/features/files/documents'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { formatDateTime } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useInfraredReport() {
  const name = ref('红外报告')
  let address: string | undefined
  let keptFile: string | undefined

  onLoad((query) => {
    const { reportUrl, createTime } = readQuery(query)
    address = documentAddressOf(reportUrl)
    if (reportUrl && createTime)
      name.value += ` ${formatDateTime(createTime, 'YYYYMMDDHHmmss')}`
  })

  const { trigger: viewReport } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!address)
      return toast('文件地址无效')
    lock()
    keptFile = await openDocument(address, { fileType: 'pdf', keptFile }).catch((failure) => {
      console.warn('文件加载失败', failure)
      toast('文件加载失败')
      return undefined
    })
    unlock()
  })

  return { name, viewReport }
}
