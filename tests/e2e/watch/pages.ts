import type { PageLines } from '~tests/pages'

export default {
  'package-watch/pages/runtime/index': { empty: true },
} satisfies PageLines
