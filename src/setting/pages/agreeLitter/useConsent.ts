import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { uploadAll, uploadApi } from '@/api/uploads'
import { useFormProblem } from '@/hooks/useFormProblem'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useConsent() {
  const query = usePageQuery()
  /** The path of its picture. */
  const signature = ref('')
  const hasAgreed = ref(false)

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!signature.value)
      return tellProblem('请签名确认')
    if (!hasAgreed.value)
      return tellProblem('请同意相关协议')
    const orderNo = query.value?.orderNo ?? ''
    lock()
    try {
      const [signatureUrl] = await uploadAll([signature.value], path => uploadApi.uploadImage({}, path)).catch(toastFailure('签名上传失败'))
      await ApiModel.main.uploadSign({ orderNo, signatureUrl })
    }
    catch (failure) {
      unlock()
      throw failure
    }
    toast('提交成功', { icon: 'success' })
    goOn(() => replacePage('/setting/pages/cancerPreventionQUestionnaire/cancerPreventionQUestionnaire', { orderNo }))
  })

  return { signature, hasAgreed, submit }
}
