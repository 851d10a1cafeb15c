// The closed plug-ins that the simulated phone's app is packed with. Its modules in this folder offer theirs.
import type * as Real from '@/platform/plugin'
import { isHarmonyOS } from '@/utils/tools/system'
import { offerControls, phoneState } from './controls'
import { getPhoneProfile } from './profile'

/** How deep inside an argument a function still crosses over: the framework's own bridge for imported plug-ins looks into records. */
const BRIDGES = { native: 0, imported: 1 }
const NO_FUNCTION = -1

type Bridge = keyof typeof BRIDGES

const state = phoneState('plugins', () => ({ missing: [] as string[] }))
const plugins = new Map<string, { plugin: object, bridge?: Bridge }>()

const isPlain = (value: unknown) => value === undefined || value === null || typeof value === 'string' || typeof value === 'boolean' || Number.isFinite(value)

/** A copy of what gets through. A phone would lose the rest without a word. */
function carry(value: unknown, where: string, functionDepth: number): any {
  if (isPlain(value))
    return value
  if (Array.isArray(value))
    return value.map(item => carry(item, where, functionDepth - 1))
  if (typeof value === 'function' && functionDepth >= 0)
    return (...results: unknown[]) => void value(...results.map(result => carry(result, where, NO_FUNCTION)))
  if ((value as object).constructor === Object)
    return Object.fromEntries(Object.entries(value as object).map(([name, field]) => [name, carry(field, `${where}.${name}`, functionDepth - 1)]))
  throw new TypeError(`${where}: this ${typeof value} can't cross over to the plug-in`)
}

/** The plug-in as the app's script sees it. */
export function behindBridge<Plugin extends object>(name: string, plugin: Plugin, bridge: Bridge): Plugin {
  return new Proxy(plugin, {
    get(target, key) {
      const operation: unknown = Reflect.get(target, key)
      const where = `${name}.${String(key)}`
      return typeof operation === 'function'
        ? (...values: unknown[]) => carry(operation(...values.map(value => carry(value, where, BRIDGES[bridge]))), where, NO_FUNCTION)
        : operation
    },
  })
}

/** Without a bridge it is a script library, which runs within the app. */
export function offerPlugin(name: string, plugin: object, bridge?: Bridge) {
  plugins.set(name, { plugin, bridge })
}

const runsNativeCode = () => getPhoneProfile().uniPlatform.startsWith('app') && !isHarmonyOS()

export const findPlugin: typeof Real.findPlugin = <Plugin>(name: string) => {
  const { plugin, bridge } = state.missing.includes(name) ? {} : plugins.get(name) ?? {}
  if (!plugin || (bridge && !runsNativeCode()))
    return undefined
  return (bridge === 'native' ? behindBridge(name, plugin, bridge) : plugin) as Plugin
}

/** `demo.packWithout('td-watch')`: as in an app without the Huawei wear kit. Without a name, the app has all again. */
export function packWithout(...names: string[]) {
  state.missing = names
}

offerControls({ packWithout })
