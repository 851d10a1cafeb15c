/*
 * Mounts the agreement page with three queries and checks the URL of the first request and the
 * text that comes out.
 */
import { expect, it, vi } from 'vitest'
import { envConfig } from '@/utils/envConfig'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useAgreement } from './useAgreement'

it.each([
  [{ type: '14', appType: 'app' }, 'agreement?type=14', /^<p>欢迎使用/],
  [{ type: '15', appType: 'miniProgram' }, `miniProgramAgreement?appId=${envConfig.wxAppId}&type=15`, /^<p>健康数据属于/],
  [{ type: '99' }, 'agreement?type=99', /^$/],
])('reads %j without a session, from a list, a record or an empty list', async (query, path, content) => {
  const { state } = mountPage(useAgreement, query)
  // Loading is asynchronous, so the URL and the text are compared only once the status says
  // loaded.
  await vi.waitUntil(() => state.status.value === 'loaded')
  expect(host.requests[0].url).toBe(`${envConfig.getHost()}/customer/operation/${path}`)
  expect(state.content.value).toMatch(content)
})
