import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { showSignedServices } from '@/setting/showSignedServices'
import { readQuery, replacePage } from '@/utils/route'

/** The query's `type`; anything else is a tongue diagnosis. */
const SCREENING = 1
const SIGN_SERVICE = 3

export function usePaidOrder() {
  const type = ref(0)
  let orderNo = ''
  const { data: earned, load } = useLoaded(() => ApiModel.main.getLastIntegral({}))
  const wayOut = useWayOut()

  onLoad((raw) => {
    const query = readQuery(raw)
    type.value = Number(query.type)
    orderNo = query.orderNo ?? ''
    load()
  })

  const { trigger: goOn } = useSubmitGuard(({ lock }) => {
    if (type.value !== SIGN_SERVICE)
      return replacePage(type.value === SCREENING ? '/setting/pages/agreeLitter/agreeLitter' : '/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo', { orderNo })
    lock()
    wayOut(showSignedServices, 1000)
  })

  return {
    points: computed(() => earned.value?.num ?? 0),
    buttonText: computed(() => type.value === SIGN_SERVICE ? '查看签约详情' : '下一步'),
    goOn,
  }
}
