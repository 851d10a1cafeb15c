import { afterEach, expect, it, vi } from 'vitest'
import { connect, getMtu, isAdapterOpen, onLinkChange, openAdapter, setMtu, write } from './ble'

afterEach(() => void vi.unstubAllGlobals())

it('fails with an errCode on every target', async () => {
  await expect(openAdapter()).rejects.toMatchObject({ errCode: 10009 })
  expect(isAdapterOpen()).toBe(false)
  vi.stubGlobal('uni', { createBLEConnection: ({ fail }: any) => fail({ code: 10003, errMsg: 'fail' }) })
  await expect(connect('id', 1000)).rejects.toMatchObject({ errCode: 10003 })
  vi.stubGlobal('uni', { createBLEConnection: ({ fail }: any) => fail({ code: 0, errMsg: 'fail' }) })
  await expect(connect('id', 1000)).rejects.toMatchObject({ errCode: 10008 })
})

it('shares one callback of the system between removable listeners', () => {
  const callbacks: ((change: unknown) => void)[] = []
  vi.stubGlobal('uni', { onBLEConnectionStateChange: (callback: any) => callbacks.push(callback) })
  const [removed, kept] = [vi.fn(), vi.fn()]
  onLinkChange(removed)()
  onLinkChange(() => JSON.parse('broken'))
  onLinkChange(kept)
  callbacks.forEach(callback => callback({ deviceId: 'id', connected: false }))
  expect([removed.mock.calls.length, kept.mock.calls.length]).toEqual([0, 1])
})

it('writes only the bytes of a view', async () => {
  let sent: number[] = []
  vi.stubGlobal('uni', { writeBLECharacteristicValue: ({ value, success }: any) => success(sent = [...new Uint8Array(value)]) })
  await write({ deviceId: 'id', serviceId: 's', characteristicId: 'c' }, Uint8Array.of(1, 2, 3).subarray(1, 2))
  expect(sent).toEqual([2])
})

it('says which size of packets was granted, as far as the system does', async () => {
  vi.stubGlobal('uni', { setBLEMTU: ({ success }: any) => success() })
  expect([await setMtu('id', 512), await getMtu('id')]).toEqual([undefined, 512])
  vi.stubGlobal('uni', { setBLEMTU: ({ mtu, success }: any) => success({ mtu: mtu - 1 }), getBLEMTU: ({ writeType, success }: any) => success({ mtu: writeType ? 247 : 23 }) })
  expect([await setMtu('id', 512), await getMtu('id', 'writeNoResponse'), await getMtu('id')]).toEqual([511, 247, 23])
})
