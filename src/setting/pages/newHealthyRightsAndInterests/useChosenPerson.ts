import type { VolunteerApplication } from '@/domain/membership/volunteers'
import { computed, ref } from 'vue'
import { inBackground } from '@/api/background'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS, heldEquity, shownEquity } from '@/domain/membership/equity'
import { kinTabs } from '@/domain/membership/kin'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { readUserInfoBean } from '@/utils/session'

/** Whoever is older can be a volunteer only while he holds rights. */
const OLDEST_VOLUNTEER = 65

/** The user and his kin, and what one of them at a time has: his rights and his application as a volunteer. */
export function useChosenPerson() {
  const kin = useLoaded(async () => ({ data: (await ApiModel.setting.getKinshipList({})).data ?? [] }))
  const chosenId = ref(0)
  const tabs = computed(() => kin.data.value ? kinTabs(kin.data.value, readUserInfoBean()?.user?.name ?? '') : [])
  // Someone who has been deleted since gives way to the user himself.
  const tabIndex = computed(() => Math.max(0, tabs.value.findIndex(({ id }) => id === chosenId.value)))
  const person = computed(() => tabs.value[tabIndex.value])

  const rights = useLoaded(async () => {
    const { idCard } = person.value
    const record = idCard ? heldEquity((await ApiModel.setting.getHealthEquityParticulars({ idCard })).data) : undefined
    return { data: record ? shownEquity(record) : null }
  })
  const equity = rights.data

  const isOlder = computed(() => (equity.value?.age ?? person.value?.age ?? 0) > OLDEST_VOLUNTEER)
  const mayVolunteer = computed(() => !isOlder.value || (!!equity.value && equity.value.status !== EQUITY_STATUS.CLOSED))

  let rightsAsked: Promise<void>
  const volunteer = useLoaded(async (): Promise<{ data: VolunteerApplication | null }> => {
    const { idCard } = person.value
    await rightsAsked
    // Its section shows by itself that this is on its way, or has failed.
    return idCard && mayVolunteer.value ? inBackground(() => ApiModel.setting.getVolunteerLatestApplicationRecord({ idCard })) : { data: null }
  })

  let askedIdCard: string | undefined
  function ask() {
    const { idCard } = person.value
    if (idCard !== askedIdCard) {
      // The former person's answers go at once: something could be bought for him.
      for (const { data, status } of [rights, volunteer]) {
        data.value = undefined
        status.value = 'loading'
      }
    }
    askedIdCard = idCard
    rightsAsked = rights.load()
    return volunteer.load()
  }

  async function load() {
    await kin.load()
    // There is nobody once the page has been left.
    if (kin.status.value === 'loaded' && person.value)
      await ask()
  }
  loadOnShow(load)
  usePaymentNews(() => person.value && ask())

  return {
    tabs,
    tabIndex,
    person,
    choose(index: number) {
      chosenId.value = tabs.value[index].id
      return ask()
    },
    equity,
    status: computed(() => kin.status.value === 'loaded' ? rights.status.value : kin.status.value),
    load,
    volunteer: {
      application: volunteer.data,
      status: volunteer.status,
      load: volunteer.load,
      isShown: computed(() => mayVolunteer.value && (!isOlder.value || volunteer.status.value === 'failed' || volunteer.data.value?.hasEquity === 1)),
    },
  }
}
