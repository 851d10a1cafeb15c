import type { PageLines } from '~tests/pages'

export default {
  'pages/appUpdate/index': { leadsOn: true },
  'pages/empty/empty': { query: { title: '无效链接页', desc: '无效链接页，即将返回上个页面' } },
  'pages/home/home': { empty: true, leadsOn: true },
  'pages/start/start': { leadsOn: true },
} satisfies PageLines
