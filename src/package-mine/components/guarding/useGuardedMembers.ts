import type { GuardedMember } from '@/domain/safety/guarding'
import { computed, ref, watch } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { storage } from '@/utils/storage'

/**
 * What the back end says of the chosen member. There is no `answer` from the moment another one is chosen until his own
 * has come: nothing may be shown or saved as his before that.
 */
export function useMemberAnswer<Data>(memberId: () => number | undefined, request: (query: { targetUserId: number }) => Promise<{ data: Data | null }>) {
  const { data: latest, status, load: ask } = useLoaded(async () => {
    const targetUserId = memberId()!
    return { data: { targetUserId, data: (await request({ targetUserId })).data } }
  })
  const answer = computed(() => latest.value && latest.value.targetUserId === memberId() ? latest.value : undefined)

  async function load() {
    if (!memberId())
      return
    if (!answer.value)
      status.value = 'loading'
    await ask()
  }
  watch(memberId, load)

  /** For an answer that no longer holds. */
  function forget() {
    latest.value = undefined
    if (status.value === 'loaded')
      status.value = 'loading'
  }

  return { answer, status, load, forget }
}

/** The family's wearers of a ZE12, one of them chosen, and whether his alarms can reach anyone. */
export function useGuardedMembers() {
  const { data: members, status, load } = useLoaded<GuardedMember[]>(() =>
    ApiModel.main.getUserZe12({ loading: { title: '加载中', mask: true } }).catch(toastFailure('获取家人列表失败')), [])
  const index = ref(0)
  const member = computed(() => members.value[index.value])
  const memberId = () => member.value?.targetUserId
  const isSelf = computed(() => memberId() === storage.get('userId'))
  const activation = useMemberAnswer(memberId, ApiModel.main.getUserConfig)

  return { members, status, load, index, member, memberId, isSelf, activation }
}
