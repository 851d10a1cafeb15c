import type { ElderlyCarePlace } from '@/domain/care/sensors'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { sensorSections } from '@/domain/care/sensors'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'

const EVERYWHERE: ElderlyCarePlace = { id: '', name: '全部' }

export function useSensorList() {
  const placeList = useLoaded(() => ApiModel.main.getPlaceList({}).catch(toastFailure('获取位置列表失败')), [])
  const places = computed(() => [EVERYWHERE, ...placeList.data.value])
  const placeIndex = ref(0)

  const { answer: sections, status: sensorStatus, choose } = usePeriodAnswer(async (place: ElderlyCarePlace) => {
    const { data } = await ApiModel.main.getDeviceList({ placeId: place.id }).catch(toastFailure('获取设备列表失败'))
    return sensorSections(data ?? [])
  })
  const status = computed(() => placeList.status.value === 'loaded' ? sensorStatus.value : placeList.status.value)

  /** The places come first, also when they have to be asked for again. */
  async function showPlace(index = placeIndex.value) {
    placeIndex.value = index
    if (placeList.status.value !== 'loaded')
      await placeList.load()
    if (placeList.status.value === 'loaded')
      await choose(places.value[index])
  }
  onLoad(() => showPlace())

  return { placeNames: computed(() => places.value.map(place => place.name)), placeIndex, sections, status, showPlace }
}
