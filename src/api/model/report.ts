import { envConfig } from '@/utils/envConfig'
import { createEndpoints, encoded } from '../endpoints'

const { client, post } = createEndpoints({ missingParams: {} })

// A watch reports in the background, so nothing of it shows on the screen.
const unseen = { custom: { loading: false } }
const deviceService = { baseURL: envConfig.getHost().replace(/\/mobile$/, '/'), custom: { loading: false, noShowErrorToast: true } }

export const report = {
  GetRR50Data: (date: string) => client.post(encoded`customer/watchHistory/getRR50Data?date=${date}`, {}, unseen),
  GetReportOffset: post('/btddc/bluetooth/device/offset/query', deviceService),
  ReportBluetoothData: post('/btddc/bluetooth/device/data/upload', deviceService),
  SaveLorenzData: post('customer/watchHistory/saveLorenzData', unseen),
}
