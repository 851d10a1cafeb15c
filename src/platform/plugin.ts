/** What has to be imported, each with a file of its name that isn't in this repository. */
const imported = import.meta.glob<{ default?: any }>('./plugins/*.ts', { eager: true })

/** Only plain values cross over to it, and functions that are arguments themselves: one inside a record is lost without a word. */
function nativeModule(name: string) {
  // #ifdef APP-PLUS
  return typeof plus === 'undefined' ? undefined : uni.requireNativePlugin(name)
  // #endif
}

/** A closed plug-in that this build was packed with, if it was. README.md lists them, with all that they are asked for. */
export function findPlugin<Plugin>(name: string): Plugin | undefined {
  return imported[`./plugins/${name}.ts`]?.default ?? nativeModule(name) ?? undefined
}
