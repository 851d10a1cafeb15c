import type { FoundPlace } from '@/domain/safety/places'
import type { LocationEventType, LocationMessage } from '@/package-mine/utils/location'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { placeText } from '@/domain/safety/geography'
import { addressChoiceOf } from '@/domain/safety/places'
import { emitAppEvent } from '@/events'
import { LOCATION_MESSAGES, LocationHelper } from '@/package-mine/utils/location'
import { findPlaces } from '@/package-mine/utils/mapService'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { openAppSettings } from '#phone/permissions'

interface Obstacle extends LocationMessage {
  type?: LocationEventType
}

const SEARCH_FAILED: Obstacle = { title: '搜索失败', content: '搜索失败，请重试', buttonText: '重试' }
const TOAST = { duration: 2000 }

export function useAreaSearch() {
  const words = ref('')
  const places = shallowRef<FoundPlace[]>([])
  const chosen = shallowRef<FoundPlace>()
  const obstacle = shallowRef<Obstacle>()
  const work = ref(0)
  const isBusy = computed(() => work.value > 0)
  const helper = new LocationHelper()
  /** The safe area's middle, until the phone has been located. */
  let centre = ''
  let latestLocating = 0
  let latestSearch = 0

  async function busily(run: () => Promise<unknown>) {
    work.value++
    await run().finally(() => work.value--)
  }

  async function search() {
    const call = ++latestSearch
    if (!words.value.trim()) {
      places.value = []
      return
    }
    if (!centre)
      return locate()
    await busily(async () => {
      try {
        const found = await findPlaces(words.value, centre)
        if (call !== latestSearch)
          return
        places.value = found
        obstacle.value = undefined
      }
      catch (failure) {
        console.warn('搜索失败', failure)
        if (call !== latestSearch)
          return
        places.value = []
        obstacle.value = SEARCH_FAILED
      }
    })
  }

  async function locate() {
    const call = ++latestLocating
    latestSearch++
    places.value = []
    obstacle.value = undefined
    await busily(async () => {
      try {
        const fix = await helper.init()
        if (call === latestLocating)
          centre = placeText(fix)
      }
      catch {
        if (call === latestLocating)
          obstacle.value = { ...helper.getCurrentMessage(), type: helper.lastStatus?.type }
      }
    })
    if (call === latestLocating && !obstacle.value)
      await search()
  }

  onLoad(query => centre = readQuery(query).location ?? '')
  onShow(locate)

  async function overcome({ type, content }: Obstacle) {
    if (type === 'system_location_off') {
      toast('请前往系统设置开启定位', TOAST)
      await openAppSettings()
    }
    else if (type === 'wechat_location_denied') {
      toast('请为微信开启定位权限', TOAST)
    }
    else if (content !== LOCATION_MESSAGES.APP_LOCATION_DENIED.content) {
      await locate()
    }
    else {
      let isGranted = false
      await busily(async () => isGranted = (await helper.openSetting()).success)
      if (isGranted)
        await locate()
    }
  }

  function choose(place: FoundPlace) {
    chosen.value = place
    emitAppEvent('changeAddress', addressChoiceOf(place))
    leavePage()
  }

  return { words, places, chosen, obstacle, isBusy, search, overcome, choose }
}
