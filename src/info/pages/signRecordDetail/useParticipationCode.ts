import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RegistrationStatus } from '@/domain/activities/registration'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'
import { readQuery } from '@/utils/route'

const REFRESH_MS = 2000

/** Asks again and again until the store has written the code off. */
export function useParticipationCode() {
  const code = ref('')
  let recordId = ''
  const { after, cancelAll } = usePageTimer()
  const { data: registration, status, load: ask } = useLoaded(async () =>
    recordId ? ApiModel.main.getActivityRecordDetail({ id: recordId }) : { data: null })

  async function load() {
    cancelAll()
    await ask()
    if (registration.value?.status === RegistrationStatus.pending)
      after(REFRESH_MS, load)
  }

  onLoad((raw) => {
    const query = readQuery(raw)
    recordId = query.recordId ?? ''
    code.value = query.code ?? ''
    load()
  })

  return { code, registration, status, load }
}
