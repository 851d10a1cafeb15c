import type { Plugin, Rollup } from 'vite'
import { relative } from 'node:path'
import { normalizePath } from 'vite'
import { DEEPER_TABLE, FIRST_TABLE } from './deeperPages'

/** What this share of all pages uses is one file: "app" when a first page needs it, too, and else "common", which comes with the first deeper page. */
const SHARE_OF_MANY = 0.15
/** Beside the first pages, the one that links from outside lead to most: the files of these are asked for at once. */
const MONITOR = 'package-health/pages/health-monitor/index.vue'
const CHART_LIBRARY = /\/node_modules\/(?:echarts|zrender|tslib)\//
const FRAMEWORK_STYLE = /<link rel="stylesheet" href="[^"]*\/uni\.\w+\.css">/
/** The bundler's own module, which asks for the files of an `import()`. */
const PRELOAD_HELPER = '\0vite/preload-helper.js'
/** Chromium then compiles a file on another thread while it arrives, and not function by function while the page is being built. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad\n'

/** Everything that `start` leads to, itself included. */
function reachedFrom(start: string[], next: (id: string) => readonly string[] | undefined) {
  const reached = new Set(start)
  for (const id of reached)
    next(id)?.forEach(other => reached.add(other))
  return reached
}

const routeOf = (page: string) => `/${normalizePath(relative('.', page)).replace(/^src\/|\.vue$/g, '')}`

/**
 * Left alone, the bundler makes a file for each set of pages that share a module, and a tab comes in dozens.
 * Here the start page and each tab come in three: the entry (with what two of them or many pages use),
 * "with-<name>" (what it shares with deeper pages only), and its own.
 */
function planChunks(graph: Rollup.PluginContext, firstPages: readonly string[], deeperPages: readonly string[]) {
  const importsOf = (id: string) => graph.getModuleInfo(id)?.importedIds
  const inEntry = reachedFrom([...graph.getModuleIds()].filter(id => graph.getModuleInfo(id)?.isEntry), importsOf)
  const pages = [...firstPages, ...deeperPages]

  const pagesUsing = new Map<string, string[]>()
  for (const page of pages) {
    for (const id of reachedFrom([page], importsOf))
      pagesUsing.set(id, [...pagesUsing.get(id) ?? [], page])
  }

  return (id: string) => {
    if (CHART_LIBRARY.test(id))
      return 'charts'
    const users = pagesUsing.get(id) ?? []
    const firstUsers = users.filter(page => firstPages.includes(page))
    const isCommon = users.length > pages.length * SHARE_OF_MANY
    if (inEntry.has(id) || firstUsers.length > 1 || (isCommon && firstUsers.length))
      return 'app'
    if (isCommon)
      return 'common'
    return firstUsers.length && users.length > 1 ? `with-${routeOf(firstUsers[0]).split('/').at(-2)}` : undefined
  }
}

/** For each page the files that it needs beside the entry. */
function filesOfPages(bundle: Rollup.OutputBundle, pages: readonly string[]) {
  const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
  const filesOf = (chunk: Rollup.OutputChunk) => reachedFrom([chunk.fileName], (name) => {
    const file = bundle[name]
    return file?.type === 'chunk' ? [...file.imports, ...file.viteMetadata?.importedCss ?? []] : []
  })
  const entryFiles = filesOf(chunks.find(chunk => chunk.isEntry)!)
  return new Map(pages.map(page => [page, [...filesOf(chunks.find(chunk => chunk.moduleIds.includes(page))!)].filter(name => !entryFiles.has(name))]))
}

/** A script that knows the files of every page that the app can't start with. Each name is written once. */
function deeperFilesScript(files: Map<string, string[]>) {
  const names = [...new Set([...files.values()].flat())]
  const table = Object.fromEntries([...files].map(([page, its]) => [routeOf(page), its.map(name => names.indexOf(name))]))
  return `const names = ${JSON.stringify(names)}, table = ${JSON.stringify(table)}
export const filesOf = route => (table[route] || []).map(number => names[number])`
}

/**
 * A script for index.html that asks for the addressed page's files at once. Else they wait until the entry has been fetched and run.
 * It knows those of the first pages and of the monitor. For any other it asks for the table of the deeper pages, and `deeperFiles` for the rest.
 * A deeper page's scripts are fetched as `importWithFiles` does, so that none is refused for good when it is lost.
 */
function preloadScript(firstFiles: Map<string, string[]>, monitorFiles: [page: string, its: string[]], deeperTable: string, deeperFiles: string, base: string) {
  const [startFiles] = firstFiles.values()
  const first = Object.fromEntries([['/', startFiles], ...[...firstFiles].map(([page, its]) => [routeOf(page), its])])
  const [monitor, itsFiles] = monitorFiles
  return `
    const ask = (names, script) => names.forEach((name) => {
      const hint = name.endsWith('.css') ? { rel: 'preload', as: 'style' } : { ...script, crossOrigin: '' }
      document.head.append(Object.assign(document.createElement('link'), hint, { href: '${base}' + name }))
    })
    const askDeeper = names => ask(names, { rel: 'preload', as: 'fetch' })
    const first = ${JSON.stringify(first)}
    const route = location.hash.slice(1).split('?')[0] || '/'
    if (first[route]) {
      ask(first[route], { rel: 'modulepreload' })
    } else {
      askDeeper(['${deeperTable}'])
      if (route === '${routeOf(monitor)}')
        askDeeper(${JSON.stringify(itsFiles)})
      else
        import('${base}${deeperFiles}').then(({ filesOf }) => askDeeper(filesOf(route)))
    }`
}

/** How the web build is cut into files, and how the first of them reach the browser. All of it follows from the imports. */
export function webChunks(): Plugin {
  let base: string
  /** Source files: the start page and then the tabs, and all other pages. */
  let firstPages: readonly string[]
  let deeperPages: readonly string[]
  let chunkOf: (id: string) => string | undefined

  return {
    name: 'kestova:web-chunks',
    apply: 'build',
    // A picture written into a script is loaded with it, whether it is ever shown or not.
    // The bundler leaves out the imported file itself, when it needs no other.
    config: () => ({ build: { assetsInlineLimit: 0, modulePreload: { resolveDependencies: (file, deps, { hostType }) => hostType === 'js' ? [...new Set([file, ...deps])] : deps } } }),
    configResolved: config => void (base = config.base),
    load: {
      order: 'pre',
      handler: id => id === PRELOAD_HELPER ? `export { importWithFiles as __vitePreload } from '/src/services/deeperPages/importWithFiles'` : undefined,
    },
    buildEnd(error) {
      if (error)
        return
      const pagesIn = (table: RegExp) => this.getModuleInfo([...this.getModuleIds()].find(id => table.test(id))!)!.dynamicallyImportedIds
      firstPages = pagesIn(FIRST_TABLE)
      deeperPages = pagesIn(DEEPER_TABLE)
      chunkOf = planChunks(this, firstPages, deeperPages)
    },
    outputOptions: options => ({
      ...options,
      // The framework names a chunk after its path, which for a page outside src/ is no valid address.
      chunkFileNames: 'assets/[name].[hash].js',
      manualChunks: id => chunkOf(id),
    }),
    generateBundle: {
      // After the minifier, which drops comments.
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type === 'chunk' && (file.isEntry || file.name === 'charts' || file.name.startsWith('with-') || firstPages.some(page => file.moduleIds.includes(page))))
            file.code = COMPILE_AT_ONCE + file.code
        }

        const deeperTable = Object.values(bundle).find(file => file.type === 'chunk' && file.moduleIds.some(id => DEEPER_TABLE.test(id)))!
        const filesOfDeeper = filesOfPages(bundle, deeperPages)
        const deeperFiles = this.emitFile({ type: 'asset', name: 'deeperFiles.js', source: deeperFilesScript(filesOfDeeper) })
        const monitor = deeperPages.find(page => page.endsWith(MONITOR))!
        const script = preloadScript(filesOfPages(bundle, firstPages), [monitor, filesOfDeeper.get(monitor)!], deeperTable.fileName, this.getFileName(deeperFiles), base)

        const html = bundle['index.html'] as Rollup.OutputAsset
        // A script waits for the style sheets above it, and the framework puts its own at the very top.
        const [frameworkStyle] = FRAMEWORK_STYLE.exec(String(html.source))!
        html.source = String(html.source).replace(frameworkStyle, '').replace('<!--preload-links-->', () => `<script>{${script}}</script>${frameworkStyle}`)
      },
    },
  }
}
