import type { PageLines } from '~tests/pages'

export default {
  'pages/appUpdate/index': { leadsOn: true },
  'pages/home/home': { empty: true, leadsOn: true },
  'pages/start/start': { leadsOn: true },
} satisfies PageLines
