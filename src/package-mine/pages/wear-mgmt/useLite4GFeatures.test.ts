import type { Lite4GSettings } from '@/domain/watch/lite4G'
import { expect, it, vi } from 'vitest'
import { isOn4G } from '@/domain/watch/lite4G'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { subjects } from './subjects'
import { useLite4GFeatures } from './useLite4GFeatures'

const flush = () => new Promise(resolve => setTimeout(resolve))

it('shows the back end’s record, and puts back what it refuses', async () => {
  let record: Lite4GSettings | undefined
  host.intercept = () => envelope(record ? { data: record } : { code: 500 })
  const write = vi.fn(async (light: number) => void (record = { ...record, light })).mockRejectedValueOnce(new Error('refused'))

  const { state, show } = mountPage(() => useLite4GFeatures({ cards: [[
    { ...subjects.drinking, page: '/drinking', query: ({ water }) => ({ state: water?.state }), isOn: ({ water }) => isOn4G(water?.state) },
    { ...subjects.brightness, options: [{ value: 1, label: '节能' }, { value: 3, label: '高亮' }], chosen: ({ light }) => light || 1, change: { write, settings: light => ({ light }) } },
  ]] }))
  const rows = () => state.cards.value[0]
  await rows()[0].tap?.()
  expect([rows()[0].status, rows()[1].chosen, host.navigations]).toEqual(['--', undefined, []])

  record = { water: { state: '0' } }
  show()
  await flush()
  await rows()[0].tap?.()
  expect([rows()[0].status, rows()[1].chosen, host.navigations]).toEqual(['已开启', 1, ['navigateTo /drinking?state=0']])

  const refused = rows()[1].choose?.(3)
  expect(rows()[1].chosen).toBe(3)
  await refused
  expect(rows()[1].chosen).toBe(1)
  await rows()[1].choose?.(3)
  await flush()
  expect([rows()[1].chosen, record.light]).toEqual([3, 3])
})

it.each([[0, true], ['0', true], [1, false], ['', false], [null, false], [undefined, false]])('takes the state %j for on: %s', (state, isOn) => {
  expect(isOn4G(state)).toBe(isOn)
})
