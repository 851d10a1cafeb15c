/*
 * Holds the queries for opening the scale's report pages, with a weight from the demo records and
 * one written out here.
 */
import type { PageLines } from '~tests/pages'
import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'

/**
 * Looked up when the module loads, which fails at once if the father has no weight with body
 * values.
 */
const pbfId = recordsOf(personById(FATHER), 'weight').find(({ body }) => body)!.id
/**
 * The BMI fits the other figures: 74.5 / 1.71² = 25.5.
 */
const byHand = { id: 1, userId: FATHER, result: '74.50', height: 171, waist: 88, time: '2026-06-16 08:30:00', bmiInfo: { bmi: 25.5, levelName: '偏胖' } }

export default {
  'health/pages/bodyFatReport/bodyFatReport': { query: { pbfId, modify: 1 }, moreQueries: [{ bean: byHand, modify: 1 }, { bean: '{' }] },
  'health/pages/weightDetailReport/weightDetailReport': { query: { bean: { label: 'BMI', labelContent: '体重除以身高的平方', labelSportsAdvice: '每天快走30分钟' } }, moreQueries: [{}] },
  'program/pages/bodyFatReportPorgam/bodyFatReportPorgam': { query: { pbfId } },
  'package-health/pages/perfect-uric-acid/index': { query: { userId: FATHER, type: 1 } },
} satisfies PageLines
