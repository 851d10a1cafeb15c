import { expect, it, vi } from 'vitest'
import { SOS_BUTTON } from '~demo/server/care/sensors'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSensorLog } from './useSensorLog'

it('keeps the log when a page fails, and asks for that page again', async () => {
  signInAs(FATHER)
  const { state, fire } = mountPage(useSensorLog, { id: `${SOS_BUTTON}` })
  await vi.waitUntil(() => state.status.value === 'loaded')

  host.intercept = () => envelope({ code: 500 })
  await Promise.all(fire('reachBottom'))
  expect([state.items.value.length, toastTexts().at(-1)]).toEqual([10, '获取设备日志失败'])

  host.intercept = undefined
  await Promise.all(fire('reachBottom'))
  expect(host.requests.map(request => request.data.pageNum)).toEqual([1, 2, 2])
  expect(state.items.value).toHaveLength(20)
})
