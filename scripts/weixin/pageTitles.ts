import type { PageContext } from '@uni-helper/vite-plugin-uni-pages'

/** By route. In WeChat a running page can't read its own title. */
export function pageTitles({ pageMetaData, subPageMetaData }: PageContext) {
  const pages = [...pageMetaData, ...subPageMetaData.flatMap(({ root, pages }) => pages.map(page => ({ ...page, path: `${root}/${page.path}` })))]
  return Object.fromEntries(pages.map(({ path, style }) => [path, style?.navigationBarTitleText]))
}
