import type { BoundMeter, MeterKind } from '@/domain/devices/meters'
import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { ApiModel } from '@/api/model'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

type ShowModal = (options: ShowModalOptions) => unknown
type Wording = Pick<ShowModalOptions, 'title' | 'confirmText'>

const USUAL_WORDING: Wording = { title: '温馨提示', confirmText: '知道了' }

/** A bound meter uploads by itself, so its owner is only told to go ahead. Without one he is led to bind a meter of `kindToBind`. */
export function measureOrBind(meter: BoundMeter | undefined, kindToBind: MeterKind, showModal: ShowModal, wording = USUAL_WORDING) {
  if (meter)
    showModal({ ...wording, content: `您已绑定物联网设备，设备号：${meter.sn}，请开始测量，测量完成数据将自动上传`, showCancel: false, clickMaskClose: true })
  else
    openPage('/setting/pages/bindBloodMonitor/bindBloodMonitor', { type: kindToBind })
}

/** `measureOrBind` for the user's own first meter of a kind, which is asked for now. Never rejects. */
export async function measureWithMeter(kind: MeterKind, showModal: ShowModal, wording?: Wording) {
  const page = watchTopPage()
  try {
    const { data: meters } = await ApiModel.main.getBindDeviceList({ deviceType: kind, userId: storage.get('userId') })
    if (!meters)
      throw new Error('The answer holds no list')
    if (page.isStillThere())
      measureOrBind(meters[0], kind, showModal, wording)
  }
  catch (failure) {
    console.error('获取设备列表失败:', failure)
  }
}
