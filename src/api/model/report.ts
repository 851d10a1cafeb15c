import type { BluetoothDataUpload, LorenzRecord, OffsetEntry, WatchReportParams } from '@/domain/watch/uploads'
import { envConfig } from '@/utils/envConfig'
import { createEndpoints, encoded } from '../endpoints'

const { client, post } = createEndpoints({ missingParams: {} })

// A watch reports in the background, so nothing of it shows on the screen.
const unseen = { custom: { loading: false } }
const deviceService = { baseURL: envConfig.getHost().replace(/\/mobile$/, '/'), custom: { loading: false, silent: true } }

export const report = {
  GetRR50Data: (date: string) => client.post<(number | string)[] | null>(encoded`customer/watchHistory/getRR50Data?date=${date}`, {}, unseen),
  GetReportOffset: post<OffsetEntry[] | null, WatchReportParams>('/btddc/bluetooth/device/offset/query', deviceService),
  ReportBluetoothData: post<unknown, BluetoothDataUpload>('/btddc/bluetooth/device/data/upload', deviceService),
  SaveLorenzData: post<unknown, LorenzRecord>('customer/watchHistory/saveLorenzData', unseen),
}
