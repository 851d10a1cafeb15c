import type { BodyData } from '@/domain/account/body'
import { computed, ref, watch } from 'vue'
import { bodyDataOf } from '@/domain/account/body'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { useUserStore } from '@/store/modules/user'

/** The form of `BodyRows`. Every show fills it from the user's profile, except where he has changed it. */
export function useBodyData() {
  const userStore = useUserStore()
  const { data: settings, status, load } = useLoaded(() => userStore.getUserSettings())
  const profile = computed(() => settings.value?.user)
  const form = ref(bodyDataOf())

  watch(profile, (latest, former) => {
    const filledIn = bodyDataOf(former)
    const changes = Object.entries(form.value).filter(([field, value]) => value !== filledIn[field as keyof BodyData])
    form.value = { ...bodyDataOf(latest), ...Object.fromEntries(changes) }
  }, { flush: 'sync' })

  loadOnShow(load)

  return {
    form,
    profile,
    /** A failed reload leaves the form on the screen. */
    status: computed(() => profile.value ? 'loaded' : status.value),
    load,
  }
}
