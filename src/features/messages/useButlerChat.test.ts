import { expect, it } from 'vitest'
import { setEnterpriseChat } from '~demo/phone/enterpriseChat'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useButlerChat } from './useButlerChat'

const IN_APP = 'navigateTo /chat/pages/index/index?conversationID=C2Cman_501'
const ADDRESS = 'https://work.demo.test/kf/1'

function openWith(answers: unknown[], options?: { asksAgain: boolean }) {
  signInAs(FATHER)
  host.intercept = ({ url }) => url.includes('getWeixinUrl') ? envelope(answers.shift() as object) : undefined
  return mountPage(() => useButlerChat(options)).state
}

it.each([
  ['the word for the app', { data: 'IM' }],
  ['nothing', { data: null }],
  ['a refusal', { code: 500, msg: '服务繁忙' }],
])('opens the app\'s own chat after %s', async (_, answer) => {
  await openWith([answer]).openButlerChat(FATHER)
  expect(host.navigations).toEqual([IN_APP])
})

it('opens the firm\'s service with its own or the usual firm, and the app\'s chat when WeChat refuses', async () => {
  await openWith([{ data: { type: ADDRESS, cropId: 'ww7' } }]).openButlerChat(FATHER)
  const { openButlerChat } = openWith([{ data: { type: ADDRESS } }])
  await openButlerChat(FATHER)
  expect(host.modals.map(({ content }) => content)).toEqual([`${ADDRESS}\nww7`, `${ADDRESS}\n${import.meta.env.VITE_ENTERPRISE_CHAT_CORP_ID}`])

  setEnterpriseChat(false)
  await openButlerChat(FATHER)
  expect(host.navigations).toEqual([IN_APP])
})

it.each([[false, 1], [true, 2]])('asks again after an empty answer: %s', async (asksAgain, questions) => {
  const { openButlerChat } = openWith([{ data: '' }, { data: 'IM' }, { data: 'IM' }], { asksAgain })
  for (let tap = 0; tap < 3; tap++)
    await openButlerChat(FATHER)
  expect(host.requests.filter(({ url }) => url.includes('getWeixinUrl'))).toHaveLength(questions)
})
