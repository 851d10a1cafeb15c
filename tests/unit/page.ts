// Stands in for the framework's page lifecycle (see vitest.config.ts), so that a page's function runs without a screen.
import { createRenderer } from 'vue'

type Hook = (argument?: any) => unknown
let hooksOfOpeningPage: Record<string, Hook[]> | undefined
let isComponent = false

function lifecycle(name: string) {
  return (hook: Hook) => {
    if (hooksOfOpeningPage)
      (hooksOfOpeningPage[name] ??= []).push(hook)
    if (isComponent && name === 'show')
      hook()
  }
}

export const onLoad = lifecycle('load')
export const onShow = lifecycle('show')
export const onReady = lifecycle('ready')
export const onHide = lifecycle('hide')
export const onUnload = lifecycle('unload')
export const onBackPress = lifecycle('backPress')
export const onReachBottom = lifecycle('reachBottom')
export const onPullDownRefresh = lifecycle('pullDownRefresh')
export const onPageScroll = lifecycle('pageScroll')
export const onShareAppMessage = lifecycle('shareAppMessage')

const { createApp } = createRenderer(new Proxy({}, { get: () => () => null }) as never)

const openPages = new Set<() => void>()

/** For `afterEach`, where a page that stays open would disturb the next test. */
export const closePages = () => openPages.forEach(unload => unload())

/** Runs `setup` as a page's set-up, then loads and shows the page. `state` is what it returned. */
export function mountPage<State>(setup: () => State, query: Record<string, string> = {}) {
  const hooks: Record<string, Hook[]> = hooksOfOpeningPage = {}
  const fire = (name: string, argument?: unknown) => hooks[name]?.map(hook => hook(argument))
  let state!: State
  const app = createApp({
    setup() {
      state = setup()
      hooksOfOpeningPage = undefined
      fire('load', query)
      fire('show')
      return () => null
    },
  })
  app.mount({})
  fire('ready')

  function unload() {
    if (!openPages.delete(unload))
      return
    fire('unload')
    app.unmount()
  }
  openPages.add(unload)

  return { state, fire, show: () => fire('show'), hide: () => fire('hide'), unload }
}

/** Runs `setup` as that of a component. On the web its `onShow` runs at once, and again when its page shows. */
export function mountComponent<State>(setup: () => State) {
  isComponent = true
  const component = mountPage(setup)
  isComponent = false
  return component
}
