import type { WifiSettings } from './WifiStages'
import { decodeBase64 } from '@/utils/base64'
import { rssiLevel } from '../vocabulary/advertisement'
import { codesToText } from '../vocabulary/bytes'
import { deepEqualRecords } from '../vocabulary/records'
import { WifiStages } from './WifiStages'

interface WifiNetwork {
  rssi: number
  ssid: string
  level: number
}

interface WifiChannel {
  serviceId: string
  writeId: string
  notifyId: string
  /** A scale may want the report of a network acknowledged with the report's own number, or always with 1. */
  acknowledgesNumber: boolean
  /** Unless an operation names them, the data server and its key are those of the vendor's configuration. */
  usesVendorConfiguration: boolean
}

/** A scale that measures over Bluetooth and over Wi-Fi. It lists the networks that it sees, and is given one of them. */
export abstract class DualModeScale extends WifiStages {
  protected abstract readonly wifiChannel: WifiChannel
  /** The network whose report is arriving. */
  wifiInfoCache = { rssi: 0, ssid: [] as number[] }
  lastReceivedWifiIno: Partial<WifiNetwork> = {}
  lastReceivedWifiSsidPackNo = 0
  wifiNotified = false

  /** Opens the channel once, and then begins with the network that the operation holds. */
  async doNotifyWifi() {
    if (await this.openWifiChannel() && this.operation.wifiSsid)
      this.unawaited(this.doSetWifi(this.settingsOfOperation()))
    return 0
  }

  doSetWifi(settings?: WifiSettings) {
    return this.doPrepareSetWifi(settings)
  }

  async doScanWifi() {
    this.forgetReport()
    await this.doNotifyWifi()
    await this.writeWifiData(0x55, 0x04, 0x01)
  }

  /**
   * A network's name comes in pieces. The first one begins anew, since the name before may have lost its end. Any other but
   * the next one is a repetition, also of the last piece of a name that is complete.
   */
  async onReceiveWifiSsidData(packet: number[]) {
    const [count, number] = [packet[2] >> 4, packet[2] & 0x0F]
    if (number === 1)
      this.forgetReport()
    if (number === this.lastReceivedWifiSsidPackNo + 1) {
      this.lastReceivedWifiSsidPackNo = number
      this.wifiInfoCache = { rssi: packet[1] - 256, ssid: [...this.wifiInfoCache.ssid, ...packet.slice(3, -1)] }
      if (number === count)
        this.tellNetwork()
    }
    else {
      this.log('收到重复的wifi数据包', number)
    }
    await this.writeWifiData(0x57, 0x04, this.wifiChannel.acknowledgesNumber ? packet[2] : 0x01)
  }

  /** Every answer of the Wi-Fi channel. Others are ignored. */
  async handleWifiCmdData(packet: number[]) {
    const [code, , value] = packet
    switch (code) {
      case 0x56:
        return this.onReceiveWifiSsidData(packet)
      case 0x58:
        await this.writeWifiData(0x59, 0x04, 0x01)
        return this.emitEvent('onScanWifiFinished')
      case 0x73:
        return value === 0 && this.sendEncryptKey()
      case 0x74:
        this.emitEvent('onGetSetWifiResult', value === 1)
        return this.writeWifiData(0x75, 0x04, 0x01)
      default:
        return this.handleStageAnswer(code, value)
    }
  }

  protected writeWifiData(...cmdData: number[]) {
    const { serviceId, writeId } = this.wifiChannel
    return this.writeData({ cmdData, serviceId, characteristicId: writeId })
  }

  protected async beginStages() {
    await this.openWifiChannel()
    await super.beginStages()
  }

  /** Whether it was still closed. */
  private async openWifiChannel() {
    if (this.wifiNotified)
      return false
    await this.enableNotify(this.wifiChannel.notifyId, this.wifiChannel.serviceId)
    return this.wifiNotified = true
  }

  private settingsOfOperation(): WifiSettings {
    const { wifiSsid, wifiPwd, dataServerUrl, otaServerUrl, encryptKey } = this.operation
    const { dockerServerUrl, encryptKey: vendorsKey } = this.scaleBizImp.sdkObj
    return {
      wifiSsid,
      wifiPwd,
      otaServerUrl,
      ...this.wifiChannel.usesVendorConfiguration
        ? { dataServerUrl: dataServerUrl || dockerServerUrl, encryptKey: encryptKey || vendorsKey }
        : { dataServerUrl, encryptKey },
    }
  }

  private tellNetwork() {
    const { rssi, ssid } = this.wifiInfoCache
    const network = { rssi, ssid: decodeBase64(codesToText(ssid)), level: rssiLevel(rssi) }
    this.forgetReport()
    if (deepEqualRecords(network, this.lastReceivedWifiIno))
      return this.log('收到重复的wifi信息', network)
    this.lastReceivedWifiIno = network
    this.emitEvent('onGetWifiInfo', network)
  }

  private forgetReport() {
    this.wifiInfoCache = { rssi: 0, ssid: [] }
    this.lastReceivedWifiSsidPackNo = 0
  }
}
