import type { PageLines } from '~tests/pages'

export default {
  // One picture and no text.
  'setting/pages/integralRule/integralRule': { empty: true },
} satisfies PageLines
