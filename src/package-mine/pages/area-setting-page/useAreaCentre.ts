import type { Place } from '@/domain/safety/geography'
import type { Modal } from '@/hooks/useModalPromise'
import type { AddressParts } from '#phone/location'
import { reactive, ref } from 'vue'
import { DEFAULT_CENTRE, parsePlace } from '@/domain/safety/geography'
import { useAppEvent } from '@/hooks/useAppEvent'
import { isPermissionMissing, LOCATION_CONFIG } from '@/package-mine/utils/location'
import { addressOf } from '@/package-mine/utils/mapService'
import { toast } from '@/utils/toast'
import { requestPosition } from '#phone/location'
import { openAppSettings } from '#phone/permissions'

const textOf = ({ province = '', city = '', district = '', street = '', streetNum = '', poiName = '' }: AddressParts) => [province, city, district, street, streetNum, poiName].join('')
const coordinates = ({ latitude, longitude }: Place) => `${latitude.toFixed(6)},${longitude.toFixed(6)}`

/** The middle of the safe area: where the phone is, or a place of the search. */
export function useAreaCentre() {
  const dialog = ref<Modal>()
  const centre = reactive({ ...DEFAULT_CENTRE, name: '' })

  useAppEvent('changeAddress', ({ location, address }) => {
    const place = parsePlace(location)
    if (place)
      Object.assign(centre, place, { name: address })
  })

  async function explainDenial() {
    const ask = (options: Parameters<Modal['showModal']>[0]) => dialog.value?.showModal(options)
    if (!await ask({ title: '定位失败', content: '请前往手机设置开启定位服务', confirmText: '去设置' }))
      return
    if (!await ask({ title: '定位权限提示', content: '您已拒绝定位权限，为了正常使用安全区域功能，请前往设置页开启定位权限', confirmText: '去设置' }))
      return
    if (!await openAppSettings())
      await ask({ title: '提示', content: '请前往手机设置手动开启定位权限', showCancel: false })
  }

  async function findPhone() {
    uni.showLoading({ title: '获取定位中...', mask: true })
    const { locationType: type, timeout } = LOCATION_CONFIG
    return requestPosition({ type, isHighAccuracy: true, highAccuracyExpireTime: 4000, timeout }).finally(() => uni.hideLoading())
  }

  async function chooseCurrentPlace() {
    let fix: Awaited<ReturnType<typeof findPhone>>
    try {
      fix = await findPhone()
    }
    catch (failure) {
      console.error('定位失败:', failure)
      if (isPermissionMissing(failure))
        return explainDenial()
      return toast(failure instanceof Error ? '定位异常，请重试' : '定位失败，请检查定位服务')
    }

    const { latitude, longitude, address = '' } = fix
    // The former place's address goes at once: its name must not be saved with the new middle.
    Object.assign(centre, { latitude, longitude, name: typeof address === 'string' ? address : textOf(address) })
    const found = await addressOf(fix)
    if (centre.latitude === latitude && centre.longitude === longitude)
      centre.name = found || centre.name || coordinates(fix)
  }

  return { dialog, centre, chooseCurrentPlace }
}
