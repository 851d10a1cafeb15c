import { relinked, targetOf, targetsIn } from './links'

/** A build's code: the text of each file, by its path. */
export type Files = Map<string, string>

export interface AppConfig {
  pages: string[]
  subPackages: { root: string, pages: string[] }[]
}

/** A unit is a module, or the files of one page or component. */
const unitOf = (file: string) => file.replace(/\.(?:js|json|wxml|wxss)$/, '')

/** Of a module's copies only the first that is asked for runs, so its state exists once, as on every other target. */
function runningOnce(unit: string, code: string) {
  const first = `wx.$copiedModules[${JSON.stringify(unit)}]`
  return `"use strict";wx.$copiedModules=wx.$copiedModules||{};if(${first})module.exports=${first}.exports;else{${first}=module;${code}\n}`
}

/** WeChat takes a component from another package only when it is told what to show until then. */
function withPlaceholders(file: string, text: string, isLate: (unit: string) => boolean) {
  const config = JSON.parse(text)
  for (const [tag, link] of Object.entries<string>(config.usingComponents ?? {})) {
    if (isLate(targetOf(file, link)))
      config.componentPlaceholder = { ...config.componentPlaceholder, [tag]: 'view' }
  }
  return JSON.stringify(config)
}

/** Moves what the main package's pages can't reach into the folder `_` of each package that uses it. */
export function splitPackages(files: Files, latePackages: Record<string, string[]>): Files {
  const filesOf = (unit: string) => ['', '.js', '.json', '.wxml', '.wxss'].map(ending => unit + ending).filter(file => files.has(file))
  const lateRoots = new Map(Object.entries(latePackages).flatMap(([root, units]) => units.map(unit => [unit, root])))
  for (const unit of lateRoots.keys()) {
    if (!filesOf(unit).length)
      throw new Error(`latePackages names ${unit}, which is not in the build`)
  }

  function reach(starts: string[]) {
    const units = new Set(starts)
    for (const unit of units) {
      const used = filesOf(unit).flatMap(file => targetsIn(file, files.get(file)!)).map(unitOf)
      used.filter(other => !lateRoots.has(other)).forEach(other => units.add(other))
    }
    return [...units]
  }

  const app: AppConfig = JSON.parse(files.get('app.json')!)
  const newRoots = Object.keys(latePackages).filter(root => !app.subPackages.some(known => known.root === root))
  app.subPackages.push(...newRoots.map(root => ({ root, pages: [] })))

  const main = new Set(reach(['app', 'custom-tab-bar/index', ...app.pages]))
  const packages = app.subPackages.map(({ root, pages }) => ({
    root,
    units: new Set(reach([...pages.map(page => `${root}/${page}`), ...latePackages[root] ?? []]).filter(unit => !main.has(unit))),
  }))
  const usersOf = (unit: string) => packages.filter(({ units }) => units.has(unit)).map(({ root }) => root)

  /** Where the package `user` finds a file. */
  function placeOf(file: string, user: string | undefined) {
    const root = lateRoots.get(unitOf(file)) ?? user
    return !root || main.has(unitOf(file)) || file.startsWith(`${root}/`) ? file : `${root}/_/${file}`
  }

  const split: Files = new Map()
  for (const [file, source] of files) {
    const unit = unitOf(file)
    const users = usersOf(unit)
    const isCopiedModule = users.length > 1 && file.endsWith('.js') && !files.has(`${unit}.wxml`)
    const text = file.endsWith('.json') ? withPlaceholders(file, source, other => lateRoots.has(other)) : source
    for (const user of users.length ? users : [undefined]) {
      const moved = relinked(file, text, other => placeOf(other, user))
      split.set(placeOf(file, user), isCopiedModule ? runningOnce(unit, moved) : moved)
    }
  }
  return split.set('app.json', JSON.stringify(app))
}
