import type { GeneralComponent, Node } from 'glass-easel'
import type { PageToOpen } from '../pages'
import type { Launch } from './wx'
import process from 'node:process'
import { FATHER } from '~demo/server/data/people'
import { resetWorld } from '~demo/server/state'
import { storedSession } from '~demo/storedSession'
import { startComponents } from './components'
import { Realm } from './Realm'
import { inert } from './screen'
import { createWx } from './wx'

/** The timers that a page sets for this long are run. They take no real time. */
const STAY_MS = 3000

interface App {
  onLaunch: (launch: Launch) => void
  onShow: (launch: Launch) => void
}

type Page = Partial<Record<'onLoad' | 'onShow' | 'onUnload', (query?: Launch['query']) => void>>

/** The page's texts, and a mark for each element that shows texts of its own. */
function contentOf(node: Node): string {
  const element = node.asElement()
  if (!element)
    return node.asTextNode()!.textContent
  const native = element.asNativeNode()
  if (native?.is === 'web-view' || (native?.is === 'rich-text' && String(native.getAttribute('nodes') ?? '')))
    return `<${native.is}>`
  return element.getComposedChildren().map(contentOf).join(' ')
}

async function visit(realm: Realm, { route, query }: PageToOpen) {
  // WeChat hands a query over as it stands in the address.
  const launch = { path: route, query: realm.parse(JSON.stringify(Object.fromEntries(query ? query.split('&').map(pair => pair.split('=')) : []))) } as Launch
  const stack: (Page & { _$: GeneralComponent })[] = []
  let app: App | undefined
  Object.assign(realm.globals, {
    wx: createWx(realm, launch, storedSession(FATHER), () => stack[0]._$),
    App: (options: App) => app = options,
    getApp: () => app,
    getCurrentPages: () => stack,
    Page() {},
    Component() {},
  })
  const createPage = startComponents(realm)

  realm.load('app.js')
  app!.onLaunch(launch)
  app!.onShow(launch)

  const { root, attach } = createPage(route)
  const page = stack[0] = Object.assign(root.get(), { route, options: launch.query, getTabBar() {}, getOpenerEventChannel: () => inert() }) as typeof stack[0]
  attach()
  page.onLoad?.(launch.query)
  page.onShow?.()
  await realm.schedule.pass(STAY_MS)
  const content = contentOf(root.getComponent()).replace(/\s+/g, ' ').trim()

  page.onUnload?.()
  root.release()
  await realm.schedule.pass(0)
  return content
}

/** Starts the mini-programme at a page, as a shared card does, for a signed-in user and in a fresh demo world. */
export async function openPage(page: PageToOpen) {
  resetWorld()
  const realm = new Realm()
  const onRejection = (reason: unknown) => realm.fault('Unhandled rejection:', reason)
  process.on('unhandledRejection', onRejection)
  const content = await visit(realm, page).catch(realm.fault)
  process.off('unhandledRejection', onRejection)

  if (content === '' && !page.empty && !page.leadsOn)
    realm.fault('The page shows neither text nor a web-view.')
  return { content: content ?? '', faults: [...realm.faults], remarks: [...realm.remarks] }
}
