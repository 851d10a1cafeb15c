import type { ExpressCompany } from '@/domain/shop/order'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { usePageTimer } from '@/hooks/usePageTimer'
import { shopApi } from '@/shop/shopApi'

/** Long enough for the tap on a suggestion that takes the focus from the field. */
const CLOSE_AFTER_MS = 200

/** A parcel's number and its company, which must be a known one: recognised by the number, or picked before that is typed. */
export function useExpressCompany() {
  const typedNumber = ref('')
  const name = ref('')
  const isKnown = ref(false)
  const companies = ref<ExpressCompany[]>([])
  const isListOpen = ref(false)
  const { after } = usePageTimer()
  let picked: ExpressCompany | undefined

  onLoad(async () => {
    try {
      const { data } = await shopApi.getExpressCompany({ pageNum: 1, pageSize: 10000, commanyName: '' })
      companies.value = data?.records ?? []
    }
    catch (failure) {
      console.warn('获取快递公司列表失败', failure)
      explainFailure(failure, '获取快递公司列表失败')
    }
  })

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
    const asked = typedNumber.value.trim()
    const found = await findCompany(asked)
    if (asked !== typedNumber.value.trim())
      return
    // A number that is still being typed may look like another company's for a moment.
    const company = found ?? picked
    if (company) {
      name.value = company.name
      isKnown.value = true
    }
  }

  const expressNo = computed({
    get: () => typedNumber.value,
    set(typed) {
      if (typed === typedNumber.value)
        return
      typedNumber.value = typed
      isKnown.value = !!picked && name.value === picked.name
      isListOpen.value = false
      recognise()
    },
  })

  const expressName = computed({
    get: () => name.value,
    set(typed) {
      if (typed === name.value)
        return
      name.value = typed
      picked = undefined
      isKnown.value = false
      isListOpen.value = true
    },
  })

  const suggestions = computed(() => {
    const part = name.value.trim().toLowerCase()
    if (!isListOpen.value || !part || typedNumber.value.trim())
      return []
    return companies.value.filter(company => company.name.toLowerCase().includes(part))
  })

  function pick(company: ExpressCompany) {
    picked = company
    name.value = company.name
    isKnown.value = true
    isListOpen.value = false
  }

  return {
    expressNo,
    expressName,
    isKnown,
    suggestions,
    pick,
    openList: () => void (isListOpen.value = true),
    closeList: () => after(CLOSE_AFTER_MS, () => isListOpen.value = false),
  }
}
