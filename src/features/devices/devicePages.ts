// Pages that both the list of devices and the pages that add one lead to.
import { ApiModel } from '@/api/model'
import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

export function openBluetoothTips() {
  openPage('/package-other/pages/webview/index', { src: `${envConfig.getWebHost()}pages/bluetoothTips/index` })
}

/** The first report of the user's continuous glucose monitor, or its trend while there is none. */
export async function pageOfGlucoseMonitor(): Promise<[path: string, query: object]> {
  const userId = storage.get('userId')!
  const { data: reports } = await ApiModel.main.getDynamicGlucomeReport({ id: userId })
  return reports?.length
    ? ['/health/pages/dynamicGlucometeReport/dynamicGlucometeReport', { bean: reports[0], userId }]
    : ['/health/pages/dynamicGluecometeDataTrend/dynamicGluecometeDataTrend', { userId }]
}
