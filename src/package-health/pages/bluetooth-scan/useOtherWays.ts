/*
 * Offers ways to add a device without scanning for Bluetooth: by a meter's code, by a serial
 * number, or through the glucose monitor's own pages. The monitor's page depends on what the back
 * end says of the user's authorisation, so it is asked for first, under a submit guard.
 */
import { ApiModel } from '@/api/model'
import { pageOfGlucoseMonitor } from '@/features/devices/devicePages'
import { scanMeterCode } from '@/features/devices/scanMeterCode'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

const addBySn = (snCode = '') => openPage('/setting/pages/bindBloodMonitor/bindBloodMonitor', { snCode })

async function nextGlucoseMonitorPage(): Promise<[path: string, query: object]> {
  const { data } = await ApiModel.main.getDynamicGlucomeAuthorStatu({ id: storage.get('userId')! })
  // Status 0 leads to the binder with the answer's `uniqueId`; another status, or an answer
  // without data, falls back to the monitor's usual page.
  return data?.status === 0
    ? ['/setting/pages/dynamicGlucometeBinderMain/dynamicGlucometeBinderMain', { uniqueId: data.uniqueId }]
    : pageOfGlucoseMonitor()
}

/** Adding the devices that no Bluetooth scan finds. An answer that comes after the page has closed opens nothing. */
export function useOtherWays() {
  const isShown = usePageShown()
  const goOn = useWayOut()

  async function addByCode() {
    const meter = await scanMeterCode({ whenRefused: '', icon: 'error' })
    if (meter)
      goOn(() => addBySn(meter.sn))
  }

  const { trigger: openGlucoseMonitor } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    // A failure gives `undefined`, so the guard is still unlocked and no page opens.
    const page = await nextGlucoseMonitorPage().catch(() => {})
    unlock()
    if (page && isShown.value)
      openPage(...page)
  })

  return { addByCode, addBySn, openGlucoseMonitor }
}
