import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { scanCode } from '@/utils/scanCode'
import { toast } from '@/utils/toast'

export const INVALID_CODE = '该码无效，请重新扫描'

/** Scans the code of a device that is bound by its serial number, which a scale is not. Nothing for any other code; never rejects. */
export async function scanMeterCode(options?: Parameters<typeof scanCode>[0] & { icon?: 'error' }) {
  const text = await scanCode(options)
  const answer = text !== undefined && await ApiModel.main.findDeviceBySn({ sn: text }).catch(() => {})
  if (!answer)
    return
  if (answer.data && Number(answer.data.deviceType) !== MeterKind.Scale)
    return { text, sn: answer.data.sn }
  toast(INVALID_CODE, { icon: options?.icon ?? 'none' })
}
