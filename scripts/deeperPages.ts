import type { Plugin } from 'vite'
import { resolve } from 'node:path'
import process from 'node:process'
import { normalizePagesRoute, parsePagesJson } from '@dcloudio/uni-cli-shared'
import { normalizePath } from 'vite'
import { tabs } from '../src/domain/home/tabs'

export const FIRST_TABLE = /\/pages-json-js$/
export const DEEPER_TABLE = /\/services\/deeperPages\/table\.ts$/

/**
 * The framework puts a table of all pages into the entry, which every start then has to fetch and to run.
 * Here its table holds the start page and the tabs, and the others get one of their own, which `services/deeperPages` fetches.
 */
export function deeperPages(): Plugin {
  const sources = process.env.UNI_INPUT_DIR!

  function firstTable() {
    const { pages, ...rest } = parsePagesJson(sources, 'h5', false)
    const isFirst = ({ path }: { path: string }, index: number) => index === 0 || tabs.some(tab => tab.pagePath === path)
    return JSON.stringify({ ...rest, pages: pages.filter(isFirst), subPackages: [] })
  }

  function deeperTable() {
    const deeper = normalizePagesRoute(parsePagesJson(sources, 'h5')).filter(({ meta }) => !meta.isEntry && !meta.isTabBar)
    const lines = deeper.map(({ path, meta }) => `page('/${path}', ${JSON.stringify(meta)}, () => import('${normalizePath(resolve(sources, path))}.vue')),`)
    return `
      import { setupPage } from '@dcloudio/uni-h5'
      import { defineAsyncComponent } from 'vue'
      import { AsyncComponentOptions, renderPage } from '/pages-json-js'

      function page(path, meta, load) {
        const loader = () => load().then(module => setupPage(module.default))
        const component = defineAsyncComponent({ ...AsyncComponentOptions, loader })
        return { path, loader, meta: { ...meta, route: path.slice(1) }, component: { setup: () => () => renderPage(component) } }
      }

      export const deeperPages = [
        ${lines.join('\n')}
      ]`
  }

  return {
    name: 'kestova:deeper-pages',
    apply: 'build',
    load: {
      order: 'pre',
      handler: id => FIRST_TABLE.test(id) ? firstTable() : DEEPER_TABLE.test(id) ? deeperTable() : undefined,
    },
    // By now the framework has made code of its table.
    transform: (code, id) => FIRST_TABLE.test(id) ? `${code}\nexport { AsyncComponentOptions, renderPage }` : undefined,
  }
}
