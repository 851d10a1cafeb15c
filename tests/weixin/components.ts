import type * as Easel from 'glass-easel'
import type * as Adapter from 'glass-easel-miniprogram-adapter/dist/glass_easel_miniprogram_adapter'
import type { Realm } from './Realm'
import vm from 'node:vm'
import { TmplGroup } from 'glass-easel-template-compiler'
import { targetOf } from '../../scripts/weixin/links'
import { assertAtHand, oncePerFile, read } from './build'
import { createSelectorQuery } from './screen'

interface Config {
  usingComponents?: Record<string, string>
  componentPlaceholder?: Record<string, string>
}

/** The framework that builds the app writes such templates everywhere, and WeChat runs them. */
const HARMLESS_WARNING = /not a valid property|for-list data/

const configOf = oncePerFile((unit): Config => JSON.parse(read(`${unit}.json`)))

const templateOf = oncePerFile((unit) => {
  const group = new TmplGroup()
  group.addTmpl(unit, read(`${unit}.wxml`))
  for (const script of group.getScriptDependencies(unit))
    group.addScript(script, read(`${script}.wxs`))
  const code = group.getTmplGenObjectGroups()
  group.free()
  return new vm.Script(`(${code})`, { filename: `${unit}.wxml` })
})

/** Starts WeChat's component framework in the realm, and returns the function that makes a page of the build. */
export function startComponents(realm: Realm) {
  const easel = realm.library('glass-easel') as typeof Easel
  const { MiniProgramEnv } = realm.library('glass-easel-miniprogram-adapter') as typeof Adapter
  const environment = new MiniProgramEnv()
  const space = environment.createCodeSpace('', true)
  const backend = environment.associateBackend(new easel.EmptyComposedBackendContext())

  easel.addGlobalErrorListener((error) => {
    realm.fault(error)
    return false
  })
  easel.addGlobalWarningListener((warning) => {
    if (!HARMLESS_WARNING.test(warning))
      realm.fault(warning)
    return false
  })

  // The app's event handlers lie on the instance, where WeChat finds them and gives them plain objects.
  easel.Component.getMethod = (component, name) => ({ type, detail }: Easel.ShadowedEvent<unknown>) => {
    const instance = component.getMethodCaller() as unknown as Record<string, ((event: object) => unknown) | undefined>
    return instance[name]?.({ type, detail, target: { dataset: {} }, currentTarget: { dataset: {} } })
  }

  // What WeChat adds to the bare framework.
  space.setOverallBehavior(space.getComponentSpace().define().lifetime('attached', function () {
    const { _$: component } = this as unknown as { _$: Easel.GeneralComponent }
    Object.assign(this, { createSelectorQuery: () => createSelectorQuery(realm.schedule, component) })
    easel.triggerRender(component, () => component.triggerLifetime('ready', []))
  }).registerBehavior())

  const defined = new Set<string>()
  function define(unit: string) {
    if (defined.has(unit))
      return
    defined.add(unit)
    const config = configOf(unit)
    for (const [tag, link] of Object.entries(config.usingComponents ?? {})) {
      if (!config.componentPlaceholder?.[tag]) {
        assertAtHand(unit, targetOf(unit, link))
        define(targetOf(unit, link))
      }
    }
    const groupList = realm.run(templateOf(unit))
    space.addComponentStaticConfig(unit, config)
    space.addCompiledTemplate(unit, { groupList, content: groupList[unit], fallbackListenerOnNativeNode: true } as Easel.template.ComponentTemplate)
    space.globalComponentEnv(realm.globals, unit, () => realm.load(`${unit}.js`))
  }

  // As in WeChat, a placeholder is shown first, and only then is its component fetched.
  space.getComponentSpace().setComponentWaitingListener((_, unit) => realm.schedule.setTimeout(() => define(unit)))

  return (route: string) => {
    define(route)
    const root = backend.createRoot('page', space, route)
    return { root, attach: () => easel.Element.pretendAttached(root.getComponent()) }
  }
}
