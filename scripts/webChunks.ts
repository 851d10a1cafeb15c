import type { Plugin, Rollup } from 'vite'
import { relative } from 'node:path'
import { normalizePath } from 'vite'
import { tabs } from '../src/domain/home/tabs'

/** What this share of all pages uses is worth loading for every page. */
const SHARE_OF_MANY = 0.15
const CHART_LIBRARY = /\/node_modules\/(?:echarts|zrender|tslib)\//
const FRAMEWORK_STYLE = /<link rel="stylesheet" href="[^"]*\/uni\.\w+\.css">/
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

/** Where the app can open: the start page and the tabs. */
const firstOf = (pages: readonly string[]) => pages.filter((page, index) => index === 0 || tabs.some(tab => `/${tab.pagePath}` === routeOf(page)))

/**
 * Left alone, the bundler makes a file for each set of pages that share a module, and a tab comes in dozens.
 * Here the start page and each tab come in three: the entry (with what two of them or many pages use),
 * "with-<name>" (what it shares with deeper pages only), and its own.
 */
function planChunks(graph: Rollup.PluginContext, pages: readonly string[]) {
  const importsOf = (id: string) => graph.getModuleInfo(id)?.importedIds
  const inEntry = reachedFrom([...graph.getModuleIds()].filter(id => graph.getModuleInfo(id)?.isEntry), importsOf)
  const firstPages = firstOf(pages)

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
    if (inEntry.has(id) || firstUsers.length > 1 || users.length > pages.length * SHARE_OF_MANY)
      return 'app'
    return firstUsers.length && users.length > 1 ? `with-${routeOf(firstUsers[0]).split('/').at(-2)}` : undefined
  }
}

/** A script for index.html that asks for the addressed page's files at once. Else they wait until the entry has been fetched and run. */
function preloadScript(bundle: Rollup.OutputBundle, pages: readonly string[], base: string) {
  const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
  const filesOf = (chunk: Rollup.OutputChunk) => reachedFrom([chunk.fileName], (name) => {
    const file = bundle[name]
    return file?.type === 'chunk' ? [...file.imports, ...file.viteMetadata?.importedCss ?? []] : []
  })
  const entryFiles = filesOf(chunks.find(chunk => chunk.isEntry)!)
  const pageFiles = pages.map(page => [...filesOf(chunks.find(chunk => chunk.moduleIds.includes(page))!)].filter(name => !entryFiles.has(name)))

  // Each name is written once: the table holds a line for every page.
  const names = [...new Set(pageFiles.flat())]
  const numbers = pageFiles.map(files => files.map(name => names.indexOf(name)))
  const table = Object.fromEntries([['/', numbers[0]], ...pages.map((page, index) => [routeOf(page), numbers[index]])])
  return `
    const names = ${JSON.stringify(names)}
    const table = ${JSON.stringify(table)}
    for (const number of table[location.hash.slice(1).split('?')[0] || '/'] || []) {
      const hint = names[number].endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload', crossOrigin: '' }
      document.head.append(Object.assign(document.createElement('link'), hint, { href: '${base}' + names[number] }))
    }`
}

/** How the web build is cut into files, and how the first of them reach the browser. All of it follows from the imports. */
export function webChunks(): Plugin {
  let base: string
  /** Their source files, the start page first. */
  let pages: readonly string[]
  let chunkOf: (id: string) => string | undefined

  return {
    name: 'kestova:web-chunks',
    apply: 'build',
    // A picture written into a script is loaded with it, whether it is ever shown or not.
    config: () => ({ build: { assetsInlineLimit: 0 } }),
    configResolved: config => void (base = config.base),
    buildEnd(error) {
      if (error)
        return
      const pageTable = [...this.getModuleIds()].find(id => id.endsWith('/pages-json-js'))!
      pages = this.getModuleInfo(pageTable)!.dynamicallyImportedIds
      chunkOf = planChunks(this, pages)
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
          if (file.type === 'chunk' && (file.isEntry || file.name.startsWith('with-') || firstOf(pages).some(page => file.moduleIds.includes(page))))
            file.code = COMPILE_AT_ONCE + file.code
        }
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle }) {
        // A script waits for the style sheets above it, and the framework puts its own at the very top.
        const [frameworkStyle] = FRAMEWORK_STYLE.exec(html)!
        return html.replace(frameworkStyle, '').replace('<!--preload-links-->', () => `<script>{${preloadScript(bundle!, pages, base)}}</script>${frameworkStyle}`)
      },
    },
  }
}
