/*
 * Holds the queries for opening the health report and two guide pages, with their shape checked by
 * `satisfies`.
 */
import type { PageLines } from '~tests/pages'

export default {
  'health/pages/healthReport/healthReport': { query: { bean: [{ type: 2 }, { type: 3 }, { type: 5 }] } },
  'package-health-self/pages/acupoint/index': { query: { id: 1 } },
  'package-health-self/pages/cookbook/index': { query: { id: 1 } },
} satisfies PageLines
