import type { ProtocolContext } from './ScaleProtocolBase'
import { expect, it } from 'vitest'
import { encodeBase64 } from '@/utils/base64'
import { WifiReceiver } from '~demo/devices/scales/wifi'
import { listenToScale } from '~tests/unit/scales'
import { scaleSettings } from '../settings'
import { splitInto16, textToCodes } from '../vocabulary/bytes'
import { DualModeScale } from './DualModeScale'

/** The exchange alone: what is written reaches the receiver at once, and its answers come back in order. */
function talkWith(receiver: WifiReceiver, acknowledgesNumber = false) {
  const { listener, heard, events } = listenToScale()
  const refused: number[][] = []
  const answers: number[][] = []

  class Scale extends DualModeScale {
    wifiChannel = { serviceId: 'FFA0', writeId: 'FFA3', notifyId: 'FFA4', acknowledgesNumber, usesVendorConfiguration: false }
  }
  const bleNative = {
    enableNotify: async () => {},
    async writeData(_device: string, _service: string, _characteristic: string, frame: number[]) {
      const taken = receiver.take(frame)
      answers.push(...taken ?? [])
      if (!taken)
        refused.push(frame)
    },
  }
  const scale = new Scale({ bleNative, listener, operation: {}, config: { logger: console }, bleDevice: { deviceId: 'scale' } } as unknown as ProtocolContext)
  async function hearAnswers() {
    while (answers.length)
      await scale.handleWifiCmdData(answers.shift()!)
  }
  return { scale, heard, events, refused, hearAnswers }
}

it.each(['a password that fills more than one frame', ''])('gives network, servers and key, with the password "%s"', async (wifiPwd) => {
  const receiver = new WifiReceiver()
  const { scale, heard, refused, hearAnswers } = talkWith(receiver)
  await scale.doSetWifi({ wifiSsid: '家里的无线网', wifiPwd })
  await hearAnswers()
  expect(receiver.settings).toEqual({
    name: '家里的无线网',
    password: wifiPwd,
    dataServer: expect.stringMatching(/^http:.*:80\/wifi_api\/wsps\?code=$/),
    firmwareServer: scaleSettings.firmwareUrl,
    key: scaleSettings.payloadKey,
  })
  expect([heard('onGetSetWifiResult'), refused]).toEqual([[true], []])
})

it.each(['dataServerUrl', 'otaServerUrl'])('reports no success for a scale that is given an empty %s', async (address) => {
  const receiver = new WifiReceiver()
  const { scale, heard, refused, hearAnswers } = talkWith(receiver)
  await scale.doSetWifi({ wifiSsid: 'home', [address]: '' })
  await hearAnswers()
  expect([heard('onGetSetWifiResult'), receiver.settings, refused]).toEqual([[], undefined, []])
})

it.each([true, false])('lists each network once (acknowledging its number: %s)', async (wantsReportNumber) => {
  const { scale, heard, events, refused, hearAnswers } = talkWith(new WifiReceiver({ wantsReportNumber }), wantsReportNumber)
  await scale.doScanWifi()
  await hearAnswers()
  expect(heard('onGetWifiInfo')).toEqual([{ ssid: '家里的无线网', rssi: -52, level: 4 }, { ssid: 'kestova-guest', rssi: -88, level: 1 }])
  expect([events.at(-1)?.name, refused]).toEqual(['onScanWifiFinished', []])
})

it('puts a name together from its pieces, however often they come', async () => {
  const { scale, heard } = talkWith(new WifiReceiver())
  const reportsOf = (name: string) => splitInto16(textToCodes(encodeBase64(name))).map((piece, index) => [0x56, 0xB5, 0x21 + index, ...piece, 0])
  const [first, last] = reportsOf('kestova-guest-room')
  const [cutShort] = reportsOf('the neighbours network')
  for (const packet of [cutShort, first, first, last, last])
    await scale.handleWifiCmdData(packet)
  expect(heard('onGetWifiInfo')).toEqual([{ ssid: 'kestova-guest-room', rssi: -75, level: 2 }])
})

it('refuses a name that no network has, before anything is written', async () => {
  const { scale, hearAnswers } = talkWith(new WifiReceiver())
  for (const wifiSsid of ['', 'n'.repeat(33)])
    await expect(scale.doSetWifi({ wifiSsid })).rejects.toMatchObject({ detail: { code: 'WIFI_SSID_ERROR' } })
  await hearAnswers()
})
