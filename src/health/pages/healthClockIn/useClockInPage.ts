import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isRecordKind } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useAnswer } from '@/hooks/useAnswer'
import { useAppEvent } from '@/hooks/useAppEvent'
import { globalData } from '@/store/globalData'
import { readJsonQuery, readQuery } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { goToLogin } from '@/utils/tools/navigation'

const builtInViews = {
  [RecordType.Water]: 'water',
  [RecordType.Exercise]: 'exercise',
  [RecordType.Sleep]: 'sleep',
  [RecordType.Diet]: 'diet',
  [RecordType.Nutrients]: 'nutrients',
  [RecordType.BowelMovement]: 'bowelMovement',
  [RecordType.BowelCleansing]: 'bowelCleansing',
} as const

function viewOf(kind: number) {
  if (kind in builtInViews)
    return builtInViews[kind as keyof typeof builtInViews]
  return isRecordKind(kind) ? 'metric' : kind ? 'custom' : undefined
}

const wholeNumber = (text: unknown) => Number.parseInt(String(text)) || 0

export function useClockInPage() {
  const kinds = ref<HealthManageItem[]>([])
  const dataType = ref(0)
  /** Nobody until it is clear whose clock-ins are shown. */
  const person = ref<{ id: number, sex: number }>()

  const ownSex = () => wholeNumber((globalData.userInfo ?? readUserInfoBean())?.user?.sex ?? storage.get('sex')) || 1

  const { status, load } = useAnswer(() => ApiModel.main.getHealthManagerList({ id: storage.get('userId') }), (list = []) => {
    kinds.value = list
    if (list.length && !list.some(({ type }) => Number(type) === dataType.value))
      dataType.value = Number(list[0].type)
    person.value = { id: storage.get('userId')!, sex: ownSex() }
  })
  useAppEvent('bindResult', load)

  onLoad((rawQuery) => {
    const { index, bean, userId, sex } = readQuery(rawQuery)
    dataType.value = wholeNumber(index)
    if (!hasLoginSession())
      return void goToLogin()
    const handedOver = readJsonQuery<HealthManageItem[]>(bean)
    if (bean ? !Array.isArray(handedOver) : !userId)
      return void load()
    kinds.value = handedOver ?? []
    const id = wholeNumber(userId) || storage.get('userId')!
    person.value = { id, sex: wholeNumber(sex) || (id === storage.get('userId') ? ownSex() : 1) }
  })

  return {
    kinds,
    dataType,
    person,
    status,
    load,
    view: computed(() => viewOf(dataType.value)),
    /** -1 when the kind shown has no tab. */
    tabIndex: computed(() => kinds.value.findIndex(({ type }) => Number(type) === dataType.value)),
    selectTab: (index: number) => void (dataType.value = Number(kinds.value[index].type)),
  }
}
