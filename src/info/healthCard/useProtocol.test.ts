import { expect, it, vi } from 'vitest'
import { PROTOCOL } from '@/domain/membership/serviceCards'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useProtocol } from './useProtocol'

it('asks for texts that were not handed over, and hands them on', async () => {
  signInAs(FATHER)
  const { content, goOn } = mountPage(() => useProtocol(PROTOCOL.ORDER_NOTICE), { type: 'code', code: 'VANT', goodsId: '8801', price: '365', protocolList: '[]' }).state
  await vi.waitUntil(() => content.value)
  goOn('/next')
  const { protocolList, ...flow } = Object.fromEntries(new URL(host.navigations[0].split(' ')[1], 'http://app').searchParams)
  expect(flow).toEqual({ type: 'code', code: 'VANT', goodsId: '8801', price: '365' })
  expect(JSON.parse(protocolList)).toHaveLength(Object.keys(PROTOCOL).length)
})
