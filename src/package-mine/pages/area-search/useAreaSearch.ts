import type { FoundPlace } from '@/domain/safety/places'
import type { LocationEventType, LocationMessage } from '@/package-mine/utils/location'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef } from 'vue'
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
  const running = reactive({ searches: 0, locatings: 0 })
  const busyText = computed(() => running.searches ? '正在搜索...' : running.locatings ? '正在获取定位...' : '')
  const helper = new LocationHelper()
  /** The safe area's middle, until the phone has been located. */
  let centre = ''
  let latestLocating = 0
  let latestSearch = 0
  /** Of the places on the screen. */
  let soughtWords = ''

  async function during(work: keyof typeof running, run: () => Promise<unknown>) {
    running[work]++
    await run().finally(() => running[work]--)
  }

  async function search() {
    const call = ++latestSearch
    if (words.value !== soughtWords)
      places.value = []
    soughtWords = words.value
    if (!words.value.trim())
      return
    if (!centre)
      return locate()
    await during('searches', async () => {
      try {
        const found = await findPlaces(words.value, centre)
        if (call !== latestSearch)
          return
        places.value = found
        obstacle.value = undefined
      }
      catch (failure) {
        console.warn('搜索失败', failure)
        if (call === latestSearch)
          obstacle.value = SEARCH_FAILED
      }
    })
  }

  /** That may take half a minute, so what has been found around the former middle stays in reach. */
  async function locate() {
    const call = ++latestLocating
    obstacle.value = undefined
    await during('locatings', async () => {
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
    if (call === latestLocating && centre && !(obstacle.value && places.value.length))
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
      await during('locatings', async () => isGranted = (await helper.openSetting()).success)
      if (isGranted)
        await locate()
    }
  }

  function choose(place: FoundPlace) {
    chosen.value = place
    emitAppEvent('changeAddress', addressChoiceOf(place))
    leavePage()
  }

  return { words, places, chosen, obstacle, busyText, search, overcome, choose }
}
