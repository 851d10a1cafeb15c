import { participationCode } from '@/domain/activities/registration'
import { openPage } from '@/utils/route'

export function openParticipationCode(registrationId: number | undefined) {
  openPage('/info/pages/signRecordDetail/index', { recordId: registrationId ?? '', code: registrationId ? participationCode(registrationId) : '' })
}
