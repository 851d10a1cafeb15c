import { computed, reactive, ref, watch } from 'vue'
import { useLoaded } from '@/hooks/useLoaded'
import { loadFamily } from '@/services/personInTitle'
import { useUserStore } from '@/store/modules/user'
import { getStorageOr, storage } from '@/utils/storage'

export interface FamilyTab {
  label: string
  /** The person's user id. */
  value: number
  sex: number | string
}

/** The user and his family, and which of them the tab shows. */
export function useFamilyTabs() {
  const user = useUserStore()
  // The tab stays open while the profile is corrected.
  const own: FamilyTab = reactive({ label: '自己', value: getStorageOr('user-id', 0), sex: computed(() => user.userInfo.sex ?? '1') })
  const members = useLoaded(() => loadFamily(), [])
  const chosenId = ref(own.value)

  const tabs = computed(() => [own, ...members.data.value.map(({ fCall, name, userJointId, sex }): FamilyTab => ({ label: fCall || name, value: userJointId, sex }))])
  /** A member who has been unlinked gives way to the user. */
  const index = computed(() => Math.max(0, tabs.value.findIndex(tab => tab.value === chosenId.value)))
  const person = computed(() => tabs.value[index.value])
  // For good: were he linked again, the tab must not turn to him by itself.
  watch(person, ({ value }) => chosenId.value = value)

  return {
    tabs,
    index,
    person,
    isSelf: computed(() => person.value.value === storage.get('user-id')),
    choose: (tab: FamilyTab) => void (chosenId.value = tab.value),
    hasFailed: computed(() => members.status.value === 'failed' && !members.data.value.length),
    load: members.load,
  }
}
