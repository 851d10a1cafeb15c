import type { ExpressCompany } from '@/domain/shop/order'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'
import { shopApi } from '@/shop/shopApi'

/** Long enough for the tap on a suggestion that takes the focus from the field. */
const CLOSE_AFTER_MS = 200

/** A parcel's number and its company, which must be a known one: recognised by the number, picked, or typed in full. */
export function useExpressCompany() {
  const typedNumber = ref('')
  const name = ref('')
  /** By its number. */
  const recognised = ref<ExpressCompany>()
  const isListOpen = ref(false)
  const { after } = usePageTimer()
  /** What the user has chosen himself, picked or typed. */
  let chosenName = ''

  const { data: companies, status, load } = useLoaded<ExpressCompany[]>(async () => {
    const { data } = await shopApi.getExpressCompany({ pageNum: 1, pageSize: 10000, commanyName: '' }).catch(toastFailure('获取快递公司列表失败'))
    return { data: data?.records ?? [] }
  }, [])
  onLoad(load)

  async function findCompany(expressNo: string) {
    if (!expressNo)
      return
    try {
      return (await shopApi.identifyTrackingNumber({ expressNo })).data?.[0]
    }
    catch (failure) {
      console.warn('识别物流单号失败', failure)
    }
  }

  async function recognise() {
    const [asked, former] = [typedNumber.value.trim(), name.value]
    const found = await findCompany(asked)
    // What he has entered meanwhile is newer.
    if (asked !== typedNumber.value.trim() || former !== name.value)
      return
    recognised.value = found
    // A number that is still being typed may look like another company's for a moment.
    name.value = found?.name ?? chosenName
  }

  const expressNo = computed({
    get: () => typedNumber.value,
    set(typed) {
      if (typed === typedNumber.value)
        return
      typedNumber.value = typed
      isListOpen.value = false
      recognise()
    },
  })

  const expressName = computed({
    get: () => name.value,
    set(typed) {
      if (typed === name.value)
        return
      name.value = chosenName = typed
      isListOpen.value = true
    },
  })

  const isKnown = computed(() => [...companies.value, ...recognised.value ? [recognised.value] : []].some(company => company.name === name.value.trim()))

  const suggestions = computed(() => {
    const part = name.value.trim().toLowerCase()
    if (!isListOpen.value || !part || isKnown.value)
      return []
    return companies.value.filter(company => company.name.toLowerCase().includes(part))
  })

  function pick(company: ExpressCompany) {
    name.value = chosenName = company.name
    isListOpen.value = false
  }

  function openList() {
    isListOpen.value = true
    // Without them no company could be chosen.
    if (status.value === 'failed')
      load()
  }

  return {
    expressNo,
    expressName,
    isKnown,
    suggestions,
    pick,
    openList,
    closeList: () => after(CLOSE_AFTER_MS, () => isListOpen.value = false),
  }
}
