/*
 * Gives one page of this topic its query and marks another as empty by design.
 */
import type { PageLines } from '~tests/pages'

export default {
  'package-mine/pages/wear-mgmt/X3/medication-reminder': { query: { data: [{ enabled: true, time: '07:30' }] } },
  'package-watch/pages/runtime/index': { empty: true },
} satisfies PageLines
