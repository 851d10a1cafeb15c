import type { Plugin } from 'vite'

const PAGE_TABLE = /\/pages-json-js$/
const PAGE_WITH_QUERY = 'extend({},props,{ref: "page"})'

/**
 * On the web the framework hands a page its query as attributes, which land on its root element: a link with
 * `?innerHTML=…` would run any script. `inheritAttrs: false` is no cure, as it fails when the page's code arrives late.
 * So a page gets no attributes and no properties at all, and reads its query in `onLoad`.
 */
export function queryIsNoAttribute(): Plugin {
  return {
    name: 'kestova:query-is-no-attribute',
    transform(code, id) {
      if (!PAGE_TABLE.test(id))
        return
      if (!code.includes(PAGE_WITH_QUERY))
        this.error('The framework renders its pages differently now: see whether a query still becomes attributes.')
      return code.replace(PAGE_WITH_QUERY, '{ref: "page"}')
    },
  }
}
