import type { PageLines } from '~tests/pages'

export default {
  'setting/pages/chooseSystemFile/chooseSystemFile': { query: { maxCount: 2, maxSize: 10485760, types: 'doc,pdf' } },
} satisfies PageLines
