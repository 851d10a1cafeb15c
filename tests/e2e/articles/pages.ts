/*
 * Supplies queries for the article pages: two article ids, and a rich text with its title.
 */
import type { PageLines } from '~tests/pages'

export default {
  'package-health-self/pages/healthScienceDetail/healthScienceDetail': { query: { id: 1 }, moreQueries: [{ id: 2 }] },
  'package-other/pages/webview/index': { empty: true },
  'setting/pages/richText/richText': { query: { bean: '<p>每天吃盐不超过 5 克</p>', title: '减盐' } },
} satisfies PageLines
