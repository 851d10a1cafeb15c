import { utf8Bytes } from '@/utils/utf8'
import { ScaleProtocol } from '../protocol/ScaleProtocol'
import { scaleSettings } from '../settings'
import { splitInto16 } from '../vocabulary/bytes'
import { ScaleSdkError } from '../vocabulary/errors'
import { decryptPayload, encryptPayload } from '../vocabulary/payloadCipher'

const LONGEST_SSID = 32
const LONGEST_PASSWORD = 64

interface WifiSettings {
  wifiSsid?: string
  wifiPwd?: string
}

/** An ordinary scale takes name and password in an exchange of its own, which the scale drives. */
export class NormalScaleWifi extends ScaleProtocol {
  /** The chunks of the name or the password that have been sent. */
  currentCmdNo = 0
  ssidCmdData: number[][] = []
  pwdCmdData: number[][] = []

  doSetWifi(settings?: WifiSettings) {
    return this.doPrepareSetWifi(settings)
  }

  async doPrepareSetWifi(settings: WifiSettings = {}) {
    const { wifiSsid, wifiPwd } = { ...this.operation, ...settings }
    this.log('准备配网', wifiSsid)
    if (!wifiSsid || wifiSsid.length > LONGEST_SSID)
      throw new ScaleSdkError('WIFI_SSID_ERROR')
    if (wifiPwd.length > LONGEST_PASSWORD)
      throw new ScaleSdkError('WIFI_PASSWORD_ERROR')
    await this.registerDevice()
    this.ssidCmdData = splitInto16([...utf8Bytes(wifiSsid)])
    this.pwdCmdData = splitInto16([...utf8Bytes(wifiPwd || scaleSettings.wifiPassword)])
    this.currentCmdNo = 0
    this.log('开始写入wifi 发送启动设置 SSID 命令')
    await this.writeData({ cmdData: [0x60, 0x04, this.ssidCmdData.length] })
  }

  /** The vendor's cloud takes measurements only from a scale that it knows. */
  async registerDevice() {
    const { mac, modelId } = this.bleDevice
    const device = { appid: this.config.appId, mac, internal_model: modelId }
    this.log('配网前向服务器注册设备', device)
    try {
      const text = await this.bleNative.sendHttpRequest({ url: this.config.registerDeviceUrl, method: 'POST', data: encryptPayload(device), dataType: 'text', header: { 'content-type': 'text/plain' } })
      const answer = JSON.parse(decryptPayload(text))
      if (String(answer.code) !== '20000')
        throw answer
      this.log('向服务器注册设备成功')
    }
    catch (error) {
      this.log('向服务器注册设备失败', error)
      throw error
    }
  }

  sendWifiSsid() {
    return this.sendNext(0x62, this.ssidCmdData, 'SSID')
  }

  sendWifiPwd() {
    return this.sendNext(0x66, this.pwdCmdData, 'PWD')
  }

  /** In each answer the scale says whether it is content. */
  protected async handleWifiAnswer(code: number, isContent: boolean) {
    switch (code) {
      case 0x61:
        return isContent && this.sendFirst(() => this.sendWifiSsid())
      case 0x63:
        if (this.currentCmdNo < this.ssidCmdData.length)
          return this.sendWifiSsid()
        this.currentCmdNo = 0
        this.log('发送启动设置 WIFI密码 命令')
        return this.writeData({ cmdData: [0x64, 0x06, this.pwdCmdData.length, 0x03, 0x04] })
      case 0x65:
        return isContent && this.sendFirst(() => this.sendWifiPwd())
      case 0x67:
        if (this.currentCmdNo < this.pwdCmdData.length)
          return this.sendWifiPwd()
        this.currentCmdNo = 0
        return
      case 0x68:
        this.log('配网结果', isContent)
        this.emitEvent('onGetSetWifiResult', isContent)
        return this.writeData({ cmdData: [0x69, 0x04, 0x01] })
      case 0x6A:
        this.log('连接服务器结果', isContent)
        this.emitEvent('onGetServerConnectResult', isContent)
        return this.writeData({ cmdData: [0x6B, 0x04, 0x01] })
    }
  }

  private sendFirst(send: () => Promise<unknown>) {
    this.currentCmdNo = 0
    return send()
  }

  private async sendNext(code: number, chunks: number[][], name: string) {
    const chunk = chunks[this.currentCmdNo]
    if (!chunk)
      return
    const number = ++this.currentCmdNo
    this.log(`发送第 ${number} 包 ${name} 数据`)
    await this.writeData({ cmdData: [code, chunk.length + 4, number, ...chunk] })
  }
}
