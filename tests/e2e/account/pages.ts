import type { PageLines } from '~tests/pages'

export default {
  'package-mine/pages/protocol/index': { query: { type: 15, title: '隐私政策', appType: 'app' } },
} satisfies PageLines
