import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

/** A bound glucometer uploads by itself, so its owner is only told to go ahead. Anyone else is led to bind one. */
export async function measureGlucose(showModal: (options: ShowModalOptions) => unknown) {
  try {
    const { data: meters } = await ApiModel.main.getBindDeviceList({ deviceType: MeterKind.Glucometer, userId: storage.get('userId') })
    if (!meters)
      throw new Error('The answer holds no list')
    if (meters.length)
      showModal({ title: '提示', content: `您已绑定物联网设备，设备号：${meters[0].sn}，请开始测量，测量完成数据将自动上传`, showCancel: false, clickMaskClose: true })
    else
      openPage('/setting/pages/bindBloodMonitor/bindBloodMonitor', { type: MeterKind.Glucometer })
  }
  catch (failure) {
    console.error('获取设备列表失败:', failure)
  }
}
