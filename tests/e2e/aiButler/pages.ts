/*
 * Opens the butler page once more with the blood-pressure question as its message.
 */
import type { PageLines } from '~tests/pages'
import { BLOOD_PRESSURE_QUESTION } from '~demo/server/aiButler/answers'

export default {
  'package-health-self/pages/ai-butler-agent/index': { moreQueries: [{ msg: BLOOD_PRESSURE_QUESTION }] },
} satisfies PageLines
