import type { ReservationProject } from '@/domain/membership/appointments'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { usePagedList } from '@/hooks/usePagedList'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'

export function useProjects() {
  const text = ref('')
  let projectName = ''
  const { items: projects, status, moreStatus, reload, restart, loadMore } = usePagedList<ReservationProject>(page => ApiModel.setting.getReservationProjectPageList({ ...page, projectName }))
  onLoad(reload)

  function search(typed: string) {
    projectName = typed
    restart()
  }

  // It stays locked: a second tap would close the booking too.
  const { trigger: choose } = useSubmitGuard(({ lock }, project: ReservationProject) => {
    lock()
    emitAppEvent('orderMajordomServiceSelected', { ...project })
    leavePage()
  })

  return { text, projects, status, moreStatus, reload, loadMore, search, choose }
}
