import { onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { openPendingPushPage } from '@/services/push'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { tilesOf } from './tiles'

/** Stands for the user among the user ids of his family. */
const SELF = 0

export function useHealthTab() {
  const isGuest = ref(false)
  const chosenId = ref(SELF)
  const family = useLoaded(() => ApiModel.health.GetFamilyList(), [])
  const health = useLoaded(() => ApiModel.health.GetHealthMainInfo({ id: chosenId.value || (storage.get('userId') ?? '') }))

  const people = computed(() => [{ id: SELF, name: '自己' }, ...family.data.value.map(member => ({ id: member.userJointId, name: member.fCall || member.name }))])

  async function choose(id: number) {
    if (isGuest.value)
      return
    // The former person's values must not stand under the new name, not even while the answer is on its way.
    if (id !== chosenId.value) {
      chosenId.value = id
      health.data.value = undefined
      health.status.value = 'loading'
    }
    await health.load()
  }

  async function load() {
    isGuest.value = !hasLoginSession()
    if (isGuest.value)
      return
    const familyLoaded = family.load()
    // The chosen member may have been unlinked meanwhile.
    if (chosenId.value !== SELF)
      await familyLoaded
    await choose(people.value.some(person => person.id === chosenId.value) ? chosenId.value : SELF)
  }

  function loadAndConnect(source: string) {
    emitAppEvent('watch-bluetooth-connect', { source })
    return load()
  }

  onShow(() => {
    openPendingPushPage()
    return loadAndConnect('health.onShow')
  })
  useAppEvent('reportDataSuccess', health.load)

  return {
    isGuest,
    people,
    chosenId,
    profile: computed(() => health.data.value?.user),
    tiles: computed(() => tilesOf(health.data.value)),
    status: health.status,
    choose,
    load,
    refresh: () => loadAndConnect('health.pullDownRefresh'),
  }
}
