import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useConsent } from './useConsent'

it('sends no signature that has not been stored', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useConsent, { orderNo: 'T1' })
  state.signature.value = '/tmp/signature.png'
  state.hasAgreed.value = true
  host.intercept = () => envelope({ data: {} })
  await expect(state.submit()).rejects.toBeDefined()
  expect([host.requests.length, toastTexts(), host.navigations]).toEqual([1, ['签名上传失败'], []])
})
