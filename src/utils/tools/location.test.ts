import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setLocation, setLocationFailure } from '~demo/phone/location'
import { permissionLog, setLocationService, setPermission } from '~demo/phone/permissions'
import { host } from '~tests/unit/host'
import { getCurrentLocation } from './location'

const MINUTE = 60_000
const hangzhou = { latitude: 30.2741, longitude: 120.1551 }
const shanghai = { latitude: 31.23, longitude: 121.47 }

// The cache outlives a test: each starts on a day of its own.
let day = 0
beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 0, ++day) }))

describe('getCurrentLocation', () => {
  it('remembers a position for ten minutes', async () => {
    await getCurrentLocation()
    setLocation(shanghai.latitude, shanghai.longitude)
    vi.advanceTimersByTime(9 * MINUTE)
    expect(await getCurrentLocation()).toMatchObject(hangzhou)
    vi.advanceTimersByTime(MINUTE)
    expect(await getCurrentLocation()).toMatchObject(shanghai)
  })

  it('asks anew when told to, and keeps what it had if that fails', async () => {
    await getCurrentLocation()
    setLocationFailure('timeout')
    vi.advanceTimersByTime(MINUTE)
    await expect(getCurrentLocation({ useCache: false })).rejects.toMatchObject({ code: 408 })
    await expect(getCurrentLocation({ cacheTimeout: MINUTE })).rejects.toMatchObject({ code: 408 })
    expect(await getCurrentLocation()).toMatchObject(hangzhou)
  })

  it('never answers one coordinate type with the other', async () => {
    const satellite = await getCurrentLocation()
    const onMap = await getCurrentLocation({ type: 'gcj02' })
    expect(onMap.longitude).not.toBe(satellite.longitude)
    setLocationFailure('timeout')
    expect([await getCurrentLocation(), await getCurrentLocation({ type: 'gcj02' })]).toEqual([satellite, onMap])
  })

  it.each([
    ['AUTH timeout', 401, '定位权限未开启或被拒绝'],
    ['GPS timeout', 408, '获取位置超时，请检查网络或GPS信号'],
    ['gps unavailable', 400, '当前设备不支持定位或服务未开启'],
    ['weak GPS', 503, 'GPS信号弱，请移步至空旷地带'],
    ['busy', -1, 'getLocation:fail busy'],
  ])('reports "%s" as %i', async (reason, code, message) => {
    setLocationFailure(reason)
    await expect(getCurrentLocation()).rejects.toEqual({ code, message })
    expect(host.modals).toEqual([])
  })

  it('offers the settings in the caller\'s words before it reports a denial', async () => {
    setPermission('location', 'denied')
    const modalOptions = { title: '温馨提示', content: '同步天气需要定位', confirmText: '去开启' }
    await expect(getCurrentLocation({ modalOptions })).rejects.toMatchObject({ code: 401 })
    expect(host.modals).toMatchObject([modalOptions])
    expect(permissionLog().settingsOpened).toBe(1)
  })

  it('points to the location service when that is what is off', async () => {
    setLocationService(false)
    host.confirmsModals = false
    await expect(getCurrentLocation()).rejects.toMatchObject({ code: 401 })
    expect(host.modals).toMatchObject([{ content: '请在系统设置中开启定位服务' }])
  })
})
