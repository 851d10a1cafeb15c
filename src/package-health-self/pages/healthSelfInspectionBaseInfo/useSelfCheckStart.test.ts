/*
 * Checks the form before the self check, from its refusals to the link it opens. The tests mount
 * the composable on a simulated page and read toasts, requests and navigations from the shared
 * `host`, whose `intercept` makes requests fail or acts in the middle of one.
 */
import { expect, it } from 'vitest'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSelfCheckStart } from './useSelfCheckStart'

// Height is judged before weight, and a missing value before a wrong one. Heights of 50 and 260
// pass, as the complaint is then about the weight, while 49.9 does not. A lone '.' is not empty,
// so it counts as wrong and not as missing.
it.each([
  [{ height: '', weight: '' }, '请输入身高'],
  [{ height: '49.9', weight: '' }, '请输入正确身高'],
  [{ height: '.', weight: '65' }, '请输入正确身高'],
  [{ height: '260', weight: '' }, '请输入体重'],
  [{ height: '50', weight: '300.5' }, '请输入正确体重'],
])('refuses %o', async (typed, message) => {
  signInAs(FATHER)
  const { state } = mountPage(useSelfCheckStart)
  Object.assign(state.form, typed)
  await state.submit()
  expect([toastTexts(), host.navigations]).toEqual([[message], []])
})

it('stays after a failed save, and the next check begins with what was saved', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useSelfCheckStart)
  state.form.weight = '70.5'
  // Fails whatever is requested until the intercept is cleared below.
  host.intercept = () => ({ statusCode: 500 })
  await state.submit()
  expect([toastTexts().at(-1), host.navigations]).toEqual(['提交失败', []])

  host.intercept = undefined
  await state.submit()
  // The link is encoded inside the page's own query, so `userId%3D1001` stands for `userId=1001`.
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo .*answerTest.*userId%3D1001/)])
  expect(mountPage(useSelfCheckStart).state.form.weight).toBe('70.5')
})

it('writes no former user’s height into the profile of whoever has signed in meanwhile', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useSelfCheckStart)
  state.form.height = '171'
  // Returning nothing lets the update through, but by then another user has signed in. Later
  // requests fail, so no fresh profile from the server can cover up a height of 171 written to the
  // wrong person.
  host.intercept = ({ url }) => {
    if (!url.endsWith('user/update'))
      return
    signInAs(MOTHER)
    host.intercept = () => ({ statusCode: 500 })
  }
  await state.submit()
  expect(readUserInfoBean()?.user?.height).toBe(personById(MOTHER).height)
})

it('asks a guest only for his sex', async () => {
  const { state } = mountPage(useSelfCheckStart)
  state.form.sex = '2'
  await state.submit()
  expect(host.requests).toEqual([])
  // Decoded, this reads `sex=2&userId=&`: a guest's id goes out empty.
  expect(host.navigations).toEqual([expect.stringContaining('sex%3D2%26userId%3D%26')])
})

it('asks for the sex that a profile lacks, and never takes it for granted', async () => {
  signInAs(FATHER)
  expect(mountPage(useSelfCheckStart).state.asksSex).toBe(false)
  // Replaces the stored profile with one that has height and weight but no sex.
  storage.set('userInfoBean', JSON.stringify({ user: { height: 160, weight: 55, sex: null } }))
  const { state } = mountPage(useSelfCheckStart)
  expect(state.asksSex).toBe(true)
  state.form.sex = '2'
  await state.submit()
  expect(host.requests.find(({ url }) => url.endsWith('user/update'))?.data).toMatchObject({ sex: '2' })
})
