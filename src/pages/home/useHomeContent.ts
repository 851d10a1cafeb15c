import type { InvitedFriend } from '@/domain/home/home'
import type { CachedValues } from '@/utils/cache'
import { onShow } from '@dcloudio/uni-app'
import { nextTick, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { visibleTools } from '@/domain/home/home'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useUserStore } from '@/store/modules/user'
import { isAiButlerOn } from '@/store/userConfig'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { hasLoginSession, watchSession } from '@/utils/session'
import { getStorageOr, storage } from '@/utils/storage'
import { healthTiles } from './healthTiles'

const { main } = ApiModel
const visitor = () => ({ userId: getStorageOr('userId', '' as const), appId: envConfig.wxAppId })

/** One block of the tab. When `ask` brings nothing, the block stays as the last answer had it. */
function useBlock<Data>(ask: () => Promise<Data | null | undefined>, initial: Data) {
  let answered = initial
  return useLoaded(async () => ({ data: answered = await ask() ?? answered }), initial)
}

/** It opens as it was at the last start: a block that came with its answer would push the next ones away under the user's finger. */
function useRememberedBlock<Key extends 'home-butler' | 'home-menu' | 'home-services' | 'home-banners'>(key: Key, ask: () => Promise<CachedValues[Key] | null | undefined>, initial: CachedValues[Key]) {
  const block = useBlock(async () => {
    const session = watchSession()
    const answer = await ask()
    if (session.isUnchanged())
      answer ? appCache.set(key, answer) : appCache.remove(key)
    return answer
  }, initial)
  block.data.value = appCache.get(key) || initial
  return block
}

/** What the home tab shows. Every block has a request of its own, and none waits for another. */
export function useHomeContent() {
  const butler = useRememberedBlock('home-butler', async () => (await main.getStewardInfoList({ type: 0 })).data?.[0], undefined)
  const services = useRememberedBlock('home-services', async () => (await main.getSignServiceRecommendList({ userId: storage.get('userId') })).data, [])
  const banners = useRememberedBlock('home-banners', async () => (await main.getBannerList(visitor())).data ?? [], [])
  const questions = useBlock(async () => (await main.getAIQuickQuestion({})).data, ['高血压应该注意什么？', '长期久坐会有什么后果'])

  const menu = useRememberedBlock('home-menu', async () => {
    const group = (await main.getHomeMenu({ ...visitor(), isApp: false })).data?.[0]
    return group?.appMenuList && { title: group.title, tools: visibleTools(group.appMenuList, hasLoginSession()) }
  }, { title: '', tools: [] })

  const hasAiButler = ref(false)

  /** Straight after a sign-in the switch comes later than the tab's first load. */
  function followAiSwitch() {
    const wasOn = hasAiButler.value
    hasAiButler.value = isAiButlerOn()
    if (hasAiButler.value && !wasOn)
      questions.load()
  }

  const tiles = useBlock(async () => {
    const session = watchSession()
    const { data } = await main.getVersionOrLimits({ type: 1, userId: storage.get('userId') })
    if (!session.isUnchanged())
      return
    storage.set('aiButler', Number(data.aiButler) || 0)
    followAiSwitch()
    return healthTiles.filter(tile => Number(data[tile.switchName]) === 1)
  }, healthTiles)

  const invitePoints = reactive({ isShown: false, score: 0, friends: [] as InvitedFriend[] })

  async function loadInvitePoints() {
    const { data } = await main.getInviteIntegralData()
    if (!data?.list?.length)
      return
    // The popup closes itself, and opens again only on a change from false to true.
    invitePoints.isShown = false
    await nextTick()
    Object.assign(invitePoints, { isShown: true, score: data.obtainIntegral, friends: data.list })
  }

  /** What stands at the top is asked for first: a browser has only six requests under way, and pictures join them. */
  function load() {
    menu.load()
    if (hasLoginSession()) {
      for (const block of [butler, services, tiles, ...hasAiButler.value ? [questions] : []])
        block.load()
      for (const call of [loadInvitePoints(), useUserStore().getUserSettings()])
        call.catch(failure => console.warn('加载失败', failure))
    }
    banners.load()
  }

  onShow(() => {
    hasAiButler.value = isAiButlerOn()
    load()
  })
  useAppEvent('userConfigStored', followAiSwitch)
  useAppEvent('refresh-home-menu', menu.load)

  return {
    butler: reactive(butler),
    menu: menu.data,
    menuStatus: menu.status,
    services: reactive(services),
    banners: banners.data,
    hasAiButler,
    questions: questions.data,
    tiles: tiles.data,
    invitePoints,
    load,
    refresh: () => void (hasLoginSession() && load()),
  }
}
