import type { WeightPlanDetail } from '@/domain/plans/planDetail'
import type { SignOutcome } from '@/domain/services/signOrder'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { IN_REVIEW } from '@/domain/services/signOrder'
import { isFree } from '@/domain/services/signService'
import { emitAppEvent } from '@/events'
import { useSignOrder } from '@/features/services/useSignOrder'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePages } from '@/utils/leavePage'
import { replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'

/** The package's list, its page and the wizard's place, which this page has taken. */
const PAGES_OF_THE_CHOICE = 3

export function useWeightScheme() {
  const query = usePageQuery()
  const goOn = useWayOut()
  const planId = computed(() => query.value?.planId ?? '')
  const userId = computed(() => query.value?.userId ?? '')

  const { data: scheme, status, load } = useLoaded<WeightPlanDetail>(() => ApiModel.programNet.weightSchemeDetails({ planId: planId.value, dayIndex: query.value?.dayIndex ?? '1' }))
  const service = computed(() => scheme.value?.signServiceInfo)
  const needsAgreement = computed(() => service.value?.agreement !== 0)
  const { data: agreement, load: loadAgreement } = useLoaded(() => ApiModel.programNet.getSignAgreeMent({ type: 1 }))
  async function loadAll() {
    await load()
    if (service.value && needsAgreement.value)
      await loadAgreement()
  }
  onLoad(loadAll)

  const hasAgreed = ref(false)
  useAppEvent('changeWeightPlanSign', () => hasAgreed.value = true)

  function leave({ status, way }: SignOutcome) {
    emitAppEvent('refresh-home-guanjia', '')
    if (way === 'free' && status === IN_REVIEW) {
      toast('签约服务已提交，请您耐心等待审核', { icon: 'success' })
      return goOn(() => leavePages(PAGES_OF_THE_CHOICE), 1500)
    }
    toast('购买成功', { icon: 'success' })
    goOn(() => replacePage('/program/pages/weightManagementProgramDetails/weightManagementProgramDetails', { planId: planId.value }), 1000)
  }

  const { dialog, sign } = useSignOrder()
  function buy() {
    if (needsAgreement.value && !hasAgreed.value)
      return toast('请阅读并同意协议')
    const { id: serviceId } = service.value!
    const { userName, phone } = scheme.value!.programmeInfo
    return sign({ serviceId, isFree: isFree(service.value!), prepare: () => ({ userId: userId.value, serviceId, userName, phone, planId: planId.value }), onSigned: leave })
  }

  return { dialog, userId, scheme, service, status, load: loadAll, needsAgreement, agreement, hasAgreed, buy }
}
