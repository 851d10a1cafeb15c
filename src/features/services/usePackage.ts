import type { SignService } from '@/domain/services/signService'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { isLimitReached } from '@/domain/services/signService'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { limitNotice } from './limitNotice'

const ON_SALE = 1
const NOTICE_MS = 2000

/** The package that a page's query names. `join` opens the first page of its signing. */
export function usePackage(join: (service: SignService) => void) {
  const dialog = ref<Modal>()
  const query = usePageQuery()
  const goOn = useWayOut()
  const { data: service, status, load } = useLoaded(() => ApiModel.setting.getSignServiceDetail({ id: Number.parseInt(query.value?.id ?? '') }))

  const askToSignIn = () => openPage('/package-login/pages/login/index', { formType: 1, sharePhone: query.value?.sharePhone ?? '', inviteType: 1 })

  /** Once: whoever comes back without an account goes back to where he came from. */
  let hasAsked = false
  // Also after a signing, which counts towards the limit.
  loadOnShow(() => {
    if (hasLoginSession())
      return load()
    if (hasAsked)
      return leavePage()
    hasAsked = true
    askToSignIn()
  })

  const leavesWhenOffSale = computed(() => query.value?.backOnOffline === 'true')
  const offSaleText = computed(() => {
    if (!service.value || service.value.status === ON_SALE)
      return ''
    return leavesWhenOffSale.value ? '服务包已失效，即将返回上个页面' : '该服务包已下架~'
  })
  watch(offSaleText, text => text && leavesWhenOffSale.value && goOn(leavePage, NOTICE_MS))

  function sign() {
    if (!hasLoginSession())
      return askToSignIn()
    if (isLimitReached(service.value!))
      dialog.value?.showModal(limitNotice(service.value!))
    else
      join(service.value!)
  }

  return { dialog, service, status, load, offSaleText, sign }
}
