// The hosted questionnaires get no token, so whoever answers is the person whom their address names.
import type { Call } from '../endpoint'
import { people } from '../data/people'
import { refuse } from '../endpoint'

type Params = Call<unknown>['params']

export const personAnswering = ({ userId }: Params) => people.find(({ id }) => id === Number(userId))

/** The places of the chosen options, question by question. */
export function answersIn({ answers }: Params): number[][] {
  const isList = Array.isArray(answers) && answers.every(chosen => Array.isArray(chosen) && chosen.every(Number.isInteger))
  return isList ? answers : refuse('答案格式不正确')
}
