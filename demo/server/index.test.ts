/*
 * Checks the server's common behaviour through real requests to it: who is let in, what an unknown
 * path answers, and how a path is cleaned before routing. The tests look at the `code` in the JSON
 * body, which can differ from the HTTP status.
 */
import { expect, it } from 'vitest'
import { server } from '.'
import { FATHER, loginAnswerOf, MOTHER, personById } from './data/people'

async function post(path: string, headers = {}) {
  const response = await server.request(path, { method: 'POST', headers })
  return { status: response.status, ...await response.json() }
}

it('answers only a token that comes with its own auth-id', async () => {
  const [father, mother] = [FATHER, MOTHER].map(id => loginAnswerOf(personById(id)))
  const codeFor = async (headers: object) => (await post('/mobile/customer/family/applyList', headers)).code

  expect(await codeFor({ 'Authorization': father.authorization, 'auth-id': father.authId })).toBe(0)
  // A valid token together with someone else's id is refused just like no token at all.
  expect(await codeFor({ 'Authorization': father.authorization, 'auth-id': mother.authId })).toBe(401)
  expect(await codeFor({})).toBe(401)
})

it('names an endpoint that nobody has built', async () => {
  // The HTTP status stays 200, and the message names the path without its query.
  expect(await post('/mobile/no/such?x=1')).toEqual({ status: 200, code: 404, msg: '演示后端没有这个接口：/mobile/no/such', data: null })
})

it('finds an endpoint whose path arrives with a blank at its end', async () => {
  // 401 is the proof here: the refusal comes from the endpoint's handling, so the path was found.
  // An unmatched path would give 404.
  expect(await post('/mobile/customer/family/applyList%20')).toMatchObject({ code: 401 })
})
