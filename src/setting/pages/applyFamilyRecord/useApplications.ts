import type { ApplicationStatus, FamilyApplication } from '@/domain/family/family'
import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'

const ACCEPTED_EVENTS = ['refresh-family-health', 'refresh-family-home', 'refresh-family-mine'] as const
const REFUSED_EVENTS = ['refresh-family'] as const

export function useApplications() {
  const { data: applications, status, load } = useLoaded(() => ApiModel.setting.getFamilyApplyList(), [])
  onLoad(load)

  const { trigger: answer } = useSubmitGuard(async ({ lock, unlock }, id: number, status: ApplicationStatus) => {
    lock()
    await ApiModel.setting.handleFamilyApply({ id, status }).then(load).finally(unlock)
    for (const event of status === 1 ? ACCEPTED_EVENTS : REFUSED_EVENTS)
      emitAppEvent(event, '')
  })

  return {
    applications,
    status,
    load,
    accept: ({ id }: FamilyApplication) => answer(id, 1),
    refuse: ({ id }: FamilyApplication) => answer(id, 2),
  }
}
