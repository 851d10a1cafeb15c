/*
 * Checks the title and the result lines of a self-test for different types and sexes.
 */
import { expect, it } from 'vitest'
import { psychTestResults, psychTestTitle } from './psychology'

/**
 * Score and findings are the same in each case, so the differences come from `type` and `sex`
 * alone.
 */
const test = { score: 62, level: '轻度', info: '沟通,睡眠' }

it.each([
  [{ ...test, type: 1, sex: 2 }, '更年期自测(女)', ['62分 | 轻度']],
  [{ ...test, type: 5, sex: 1 }, '焦虑情绪自测', ['62分 | 轻度']],
  [{ ...test, type: 12, sex: 1 }, '性商自测(男)', ['62分 | 轻度']],
  [{ ...test, type: 12, sex: 2 }, '性商自测(女)', ['沟通', '睡眠']],
  [{ ...test, type: 12, sex: 0 }, '性商自测(女)', []],
])('describes a result %o', (record, title, results) => {
  expect([psychTestTitle(record), psychTestResults(record)]).toEqual([title, results])
})
