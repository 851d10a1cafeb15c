import type { ScaleSdkConfig } from '../api/config'
import { expect, it } from 'vitest'
import { FourElectrodesScale } from '~demo/devices/scales/dual/fourElectrodes'
import { weighPerson } from '~demo/devices/scales/person'
import { host } from '~tests/unit/host'
import { connectScale } from '~tests/unit/scales'
import { runFor, runUntil, START } from '~tests/unit/virtualTime'
import { WspDualScale } from './WspDualScale'

const connect = (scale: FourElectrodesScale, operation = {}, config: Partial<ScaleSdkConfig> = {}) => connectScale(scale, operation, { protocols: [WspDualScale], ...config })

it('keeps to the scale\'s own indices while the newer algorithms are off, and uploads the stored ones', async () => {
  const scale = new FourElectrodesScale('E4:15:F6:70:2C:8D')
  scale.stored.push({ ...weighPerson(), time: START })
  const { heard } = await connect(scale, {}, { useNewAlgorithm: false, useUploadStoredData: true })
  const { measure, scaleData } = await runUntil(() => heard('onGetScaleData')[0])
  expect([measure.bodyfat, scaleData.resistance50, scaleData.resistance500]).toEqual([scale.lastIndices!.bodyFat, 0, 0])
  await runUntil(() => heard('uploadStoredDataResult')[0])
  expect(host.requests.filter(({ url }) => url.includes('calc_')).map(({ url }) => url.split('/').pop())).toEqual(['stored'])
})

it('calls a scale that stays silent three times', async () => {
  const scale = new FourElectrodesScale('E4:15:F6:70:2C:8D')
  const { api, device, heard } = await connect(scale, { action: 'set_wifi' })
  await runFor(8000)
  const calls: number[] = []
  const begun = Date.now()
  scale.onWrite = (_, [code]) => code === 0x60 && calls.push(Date.now() - begun)
  await api.callProtocolMethodAsync(device.deviceId, 'doSetWifi', [{ wifiSsid: 'home' }])
  await runFor(5000)
  expect([calls, heard('onGetSetWifiResult')]).toEqual([[500, 1000, 1500], []])
})
